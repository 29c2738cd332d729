import type { AllergenEntry, Contamination } from '../../../src/catalogue/records/nutrition'

/** The allergens that a menu must name, by their ids. */
export const allergenIds = {
  celery: 1,
  gluten: 2,
  crustaceans: 3,
  eggs: 4,
  fish: 5,
  lupin: 6,
  milk: 7,
  molluscs: 8,
  mustard: 9,
  nuts: 10,
  peanuts: 11,
  sesame: 12,
  soya: 13,
  sulphites: 14,
  /** Kinds of nuts. */
  almonds: 15,
  walnuts: 16,
}

export type AllergenName = keyof typeof allergenIds

export const allergens = (names: AllergenName[] = [], contamination: Contamination): AllergenEntry[] =>
  names.map((name) => ({ id: allergenIds[name], contamination }))

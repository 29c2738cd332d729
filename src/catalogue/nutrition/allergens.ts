import type { ChosenModifier } from '../items/chosenModifiers'
import type { MenuItem } from '../records/menu'
import {
  CONTAMINATION,
  type AllergenDisplay,
  type AllergenEntry,
  type MergedAllergen,
} from '../records/nutrition'
import { mergeParentChildAllergens, type AllergenIndex } from './mergeAllergens'

/** Id of the parent when both are known, else that of the allergen itself. */
export function getParentAllergenId(index: AllergenIndex, id: number): number {
  const parent = index.get(id)?.parentAllergenId
  return parent && index.has(parent) ? parent : id
}

/** Whether the list names the allergen, its parent, or another kind of that parent. */
export function isAllergenOrParentMatch(index: AllergenIndex, list: readonly number[], id: number): boolean {
  const parent = getParentAllergenId(index, id)
  return list.some((entry) => {
    const parentOfEntry = getParentAllergenId(index, entry)
    return entry === id || entry === parent || parentOfEntry === id || parentOfEntry === parent
  })
}

/** Allergens to show of a list of entries. */
export function allergenDisplay(index: AllergenIndex, entries: readonly AllergenEntry[]): AllergenDisplay {
  const idsOf = (contamination: number) =>
    new Set(entries.filter((entry) => entry.contamination === contamination).map((entry) => entry.id))
  const contained = idsOf(CONTAMINATION.contains)
  const maybe = [...idsOf(CONTAMINATION.mayContain)].filter((id) => !contained.has(id))
  return {
    allergensToShow: [...contained],
    allergensToShowMaybe: maybe,
    allergenToShowOnStore: mergeParentChildAllergens(index, [...contained], true),
  }
}

/** What the pictures of a card stand for. */
export const namesOf = ({ allergenToShowOnStore }: Pick<AllergenDisplay, 'allergenToShowOnStore'>): string =>
  allergenToShowOnStore.map(({ name }) => name).join(', ')

/** Allergens on a card: those of the last level and of the modifiers that come with it. */
export function cardAllergens(
  { menuItemLevels }: Pick<MenuItem, 'menuItemLevels'>,
  chosen: readonly ChosenModifier[],
): AllergenEntry[] {
  const level = menuItemLevels.at(-1)
  return level ? [...level.allergens, ...chosen.flatMap(({ modifier }) => modifier.allergens ?? [])] : []
}

/** The two lists of the allergen breakdown. `filter`: only the allergens that are its keys. */
export function processAllergenArraysForPopup(
  index: AllergenIndex,
  contained: readonly (AllergenEntry | number)[] | undefined,
  maybe: readonly (AllergenEntry | number)[] | undefined,
  filter?: Readonly<Record<number, unknown>> | null,
): { activeAllergens: MergedAllergen[]; activeAllergensMaybe: MergedAllergen[] } {
  const merged = (list: readonly (AllergenEntry | number)[] = [], contamination: number) => {
    const ids = list
      .filter((entry) => typeof entry === 'number' || entry.contamination === contamination)
      .map((entry) => (typeof entry === 'number' ? entry : entry.id))
    return mergeParentChildAllergens(index, filter ? ids.filter((id) => id in filter) : ids, false)
  }
  return {
    activeAllergens: merged(contained, CONTAMINATION.contains),
    activeAllergensMaybe: merged(maybe, CONTAMINATION.mayContain),
  }
}

import { allergenIds } from './menus/allergens'
import { letters, picture, type PictureName } from './pictures'

const allergen = (
  name: keyof typeof allergenIds,
  label: string,
  french: string,
  icon: PictureName | keyof typeof letters,
) => ({
  id: allergenIds[name],
  name: label,
  photoFilename: picture(icon),
  fr: { name: french },
})

const nut = (name: 'almonds' | 'walnuts', label: string, french: string) => ({
  ...allergen(name, `Nuts (${label})`, `Fruits à coque (${french})`, 'nuts'),
  parentAllergenId: allergenIds.nuts,
})

/** What menus refer to by number. */
export const nutrition = () => ({
  allergens: [
    allergen('celery', 'Celery', 'Céleri', 'celery'),
    allergen('gluten', 'Cereals containing gluten', 'Céréales contenant du gluten', 'wheat'),
    allergen('crustaceans', 'Crustaceans', 'Crustacés', 'prawn'),
    allergen('eggs', 'Eggs', 'Œufs', 'egg'),
    allergen('fish', 'Fish', 'Poisson', 'fish'),
    allergen('lupin', 'Lupin', 'Lupin', 'lupin'),
    allergen('milk', 'Milk', 'Lait', 'milk'),
    allergen('molluscs', 'Molluscs', 'Mollusques', 'oyster'),
    allergen('mustard', 'Mustard', 'Moutarde', 'mustardSeeds'),
    allergen('nuts', 'Nuts', 'Fruits à coque', 'nuts'),
    nut('almonds', 'Almonds', 'amandes'),
    nut('walnuts', 'Walnuts', 'noix'),
    allergen('peanuts', 'Peanuts', 'Arachides', 'peanuts'),
    allergen('sesame', 'Sesame', 'Sésame', 'seeds'),
    allergen('soya', 'Soya', 'Soja', 'soya'),
    allergen('sulphites', 'Sulphites', 'Sulfites', 'sulphites'),
  ],
  dietaryLabels: [
    { id: 1, name: 'Vegetarian', fr: { name: 'Végétarien' } },
    { id: 2, name: 'Vegan', fr: { name: 'Végan' } },
  ],
  cuisines: [
    { id: 1, name: 'Salad', fr: { name: 'Salades' } },
    { id: 2, name: 'Sandwich', fr: { name: 'Sandwichs' } },
    { id: 3, name: 'Coffee', fr: { name: 'Café' } },
    { id: 4, name: 'Burger', fr: { name: 'Burgers' } },
    { id: 5, name: 'Noodles', fr: { name: 'Nouilles' } },
    { id: 6, name: 'Curry', fr: { name: 'Currys' } },
    { id: 7, name: 'Soup', fr: { name: 'Soupes' } },
  ],
  additives: [{ id: 1, name: 'Preservatives', fr: { name: 'Conservateurs' } }],
})

/*
 * Builds the lists of allergens, dietary labels, cuisines and additives, with their translations.
 * Allergen ids come from the same table that gives the names used in menus, so a number on a dish
 * and a number in this list mean the same. Every call returns new lists. French is given
 * throughout, while Urdu is given for allergens and dietary labels.
 */
import { allergenIds } from './menus/allergens'
import { letters, picture, type PictureName } from './pictures'

/**
 * The name must be a key of allergenIds, so a misspelt one fails to compile. The icon may be a
 * picture or one of the letters, and picture turns either into a file name.
 */
const allergen = (
  name: keyof typeof allergenIds,
  label: string,
  french: string,
  urdu: string,
  icon: PictureName | keyof typeof letters,
) => ({
  id: allergenIds[name],
  name: label,
  photoFilename: picture(icon),
  fr: { name: french },
  ur: { name: urdu },
})

/**
 * Starts from a full allergen and adds the id of the general nuts entry as its parent. Almonds
 * thus become "Nuts (Almonds)", in French "Fruits à coque (amandes)", and share the picture of
 * nuts.
 */
const nut = (name: 'almonds' | 'walnuts', label: string, french: string, urdu: string) => ({
  ...allergen(name, `Nuts (${label})`, `Fruits à coque (${french})`, `گری دار میوے (${urdu})`, 'nuts'),
  parentAllergenId: allergenIds.nuts,
})

/** Lists to which menus refer by number. */
export const nutrition = () => ({
  allergens: [
    allergen('celery', 'Celery', 'Céleri', 'سیلری', 'celery'),
    allergen(
      'gluten',
      'Cereals containing gluten',
      'Céréales contenant du gluten',
      'گلوٹن والے اناج',
      'wheat',
    ),
    allergen('crustaceans', 'Crustaceans', 'Crustacés', 'جھینگا اور کیکڑا', 'prawn'),
    allergen('eggs', 'Eggs', 'Œufs', 'انڈے', 'egg'),
    allergen('fish', 'Fish', 'Poisson', 'مچھلی', 'fish'),
    allergen('lupin', 'Lupin', 'Lupin', 'لوپین', 'lupin'),
    allergen('milk', 'Milk', 'Lait', 'دودھ', 'milk'),
    allergen('molluscs', 'Molluscs', 'Mollusques', 'گھونگھے اور سیپیاں', 'oyster'),
    allergen('mustard', 'Mustard', 'Moutarde', 'سرسوں', 'mustardSeeds'),
    allergen('nuts', 'Nuts', 'Fruits à coque', 'گری دار میوے', 'nuts'),
    nut('almonds', 'Almonds', 'amandes', 'بادام'),
    nut('walnuts', 'Walnuts', 'noix', 'اخروٹ'),
    allergen('peanuts', 'Peanuts', 'Arachides', 'مونگ پھلی', 'peanuts'),
    allergen('sesame', 'Sesame', 'Sésame', 'تل', 'seeds'),
    allergen('soya', 'Soya', 'Soja', 'سویا', 'soya'),
    allergen('sulphites', 'Sulphites', 'Sulfites', 'سلفائٹس', 'sulphites'),
  ],
  dietaryLabels: [
    { id: 1, name: 'Vegetarian', fr: { name: 'Végétarien' }, ur: { name: 'سبزی خور' } },
    { id: 2, name: 'Vegan', fr: { name: 'Végan' }, ur: { name: 'ویگن' } },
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

import { onceEach } from '../../foundation/values/onceEach'
import type { ModifierGroups } from '../items/choiceGroups'
import type { MenuCategory, MenuItem, MenuSubcategory } from '../records/menu'

interface Named {
  id: number
  name: string
}

/** What is written about dishes elsewhere than on them. */
export interface SearchReference {
  fits(text: string): boolean
  subcategory(id: number): MenuSubcategory | null
  category(id: number): MenuCategory | null
  groups: ModifierGroups
  dietaryLabels: readonly Named[]
  /** Those that the store declares. */
  allergens: readonly Named[]
  /** Shown on the dish's card. */
  allergensOf(item: MenuItem): readonly number[]
}

/** Whether anything that is written about a dish fits the search. Each text is tried once, as menus repeat them. */
export function searchTest(reference: SearchReference): (item: MenuItem) => boolean {
  const fits = onceEach((text: string | null | undefined) => !!text && reference.fits(text))
  const fitting = (entries: readonly Named[]) =>
    new Set(entries.filter(({ name }) => fits(name)).map(({ id }) => id))
  const allergens = fitting(reference.allergens)
  const labels = fitting(reference.dietaryLabels)

  const fitsPart = onceEach((subcategoryId: number) => {
    const subcategory = reference.subcategory(subcategoryId)
    return fits(subcategory?.name) || fits(reference.category(subcategory?.menuCategoryId ?? 0)?.name)
  })
  const fitsGroup = onceEach(
    (id: number) => reference.groups.get(id)?.modifiers.some(({ name }) => fits(name)) ?? false,
  )
  const hasAllergen = (item: MenuItem) =>
    allergens.size > 0 &&
    [...item.activeAllergens, ...reference.allergensOf(item)].some((id) => allergens.has(id))

  return (item) =>
    fits(item.name) ||
    fits(item.menuItemGroup?.name) ||
    fitsPart(item.trueSubcategoryId || item.menuSubcategoryId) ||
    hasAllergen(item) ||
    fits(item.ingredients) ||
    item.menuItemLevels.some(({ dietaryLabels }) => dietaryLabels.some(({ id }) => labels.has(id))) ||
    [...item.menuItemModifierGroups, ...item.menuItemModifierGroupsMultipleSelect].some(({ modifierGroup }) =>
      fitsGroup(Number(modifierGroup?.id)),
    )
}

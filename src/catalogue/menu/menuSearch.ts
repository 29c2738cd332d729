import { onceEach } from '../../foundation/values/onceEach'
import type { ModifierGroups } from '../items/choiceGroups'
import type { MenuItem, StoreMenu } from '../records/menu'
import { CONTAMINATION, type AllergenEntry } from '../records/nutrition'
import { isDeserved } from '../nutrition/labels'
import { homeOf } from './menuLookUps'

interface Named {
  id: number
  name: string
}

/** Texts about dishes that stand elsewhere than on them. */
interface SearchReference {
  fits(text: string): boolean
  menu: StoreMenu
  groups: ModifierGroups
  cuisineLabels: readonly Named[]
  dietaryLabels: readonly Named[]
  /** Allergens that the store declares. */
  allergens: readonly Named[]
  entriesOf(item: MenuItem): readonly AllergenEntry[]
}

/** Whether anything that is written about a dish fits the search. Each text is tried once, as menus repeat them. */
export function searchTest(reference: SearchReference): (item: MenuItem) => boolean {
  const fits = onceEach((text: string | null | undefined) => !!text && reference.fits(text))
  const fitting = (entries: readonly Named[]) =>
    new Set(entries.filter(({ name }) => fits(name)).map(({ id }) => id))
  const labels = fitting(reference.dietaryLabels)
  const cuisines = fitting(reference.cuisineLabels)
  const allergens = fitting(reference.allergens)
  const parts = new Set(
    reference.menu.flatMap(({ name, menuSubcategories }) =>
      menuSubcategories.filter((part) => fits(name) || fits(part.name)).map(({ id }) => id),
    ),
  )
  const fitsGroup = onceEach(
    (id: number) => reference.groups.get(id)?.modifiers.some(({ name }) => fits(name)) ?? false,
  )
  const contains = (item: MenuItem) =>
    allergens.size > 0 &&
    (item.activeAllergens.some((id) => allergens.has(id)) ||
      reference
        .entriesOf(item)
        .some(({ id, contamination }) => contamination === CONTAMINATION.contains && allergens.has(id)))

  return (item) =>
    parts.has(homeOf(item)) ||
    fits(item.name) ||
    fits(item.menuItemGroup?.name) ||
    contains(item) ||
    fits(item.ingredients) ||
    item.menuItemLevels.some(
      (level) =>
        level.dietaryLabels.some((label) => isDeserved(label) && labels.has(label.id)) ||
        level.cuisines.some(({ id }) => cuisines.has(id)),
    ) ||
    [...item.menuItemModifierGroups, ...item.menuItemModifierGroupsMultipleSelect].some(({ modifierGroup }) =>
      fitsGroup(Number(modifierGroup?.id)),
    )
}

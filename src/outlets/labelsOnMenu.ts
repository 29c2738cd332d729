import { subcategoriesOf } from '../catalogue/menu/menuLookUps'
import type { StoreMenu } from '../catalogue/records/menu'

/** The ids of the cuisines and diets on a menu, in the order in which it names them. */
export interface MenuLabels {
  cuisineIds: readonly number[]
  dietaryIds: readonly number[]
}

/** Other types of dietary labels aren't for filters. */
const filterTypes: readonly unknown[] = [1, 2]

const known = new WeakMap<StoreMenu, MenuLabels>()

/** Reads each menu once, since a built menu never changes. */
export function labelsOnMenu(menu: StoreMenu): MenuLabels {
  const labels = known.get(menu) ?? readLabels(menu)
  known.set(menu, labels)
  return labels
}

function readLabels(menu: StoreMenu): MenuLabels {
  const cuisineIds = new Set<number>()
  const dietaryIds = new Set<number>()
  for (const { menuItems } of subcategoriesOf(menu))
    for (const item of menuItems)
      for (const level of item.hidden ? [] : item.menuItemLevels) {
        if (level.hidden) continue
        for (const { id } of level.cuisines) cuisineIds.add(id)
        for (const { id, type } of level.dietaryLabels) if (filterTypes.includes(type)) dietaryIds.add(id)
      }
  return { cuisineIds: [...cuisineIds], dietaryIds: [...dietaryIds] }
}

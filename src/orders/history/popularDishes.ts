import { defaultModifiers } from '../../catalogue/items/defaultModifiers'
import type { ModifierGroups } from '../../catalogue/items/choiceGroups'
import type { MenuItem, StoreMenu } from '../../catalogue/records/menu'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Store } from '../../catalogue/records/store'
import type { PastLine } from './pastLine'

/** A dish that many like, as an order of its own: it can be taken up as one that was placed before. */
export interface PopularDish {
  /** Id of an order that was never placed. */
  readonly id: 0
  readonly storeId: number
  readonly type: number
  readonly style: number
  readonly mealDealIds: readonly number[]
  readonly menuItemId: number
  readonly lines: readonly [PastLine]
}

interface KnownStore {
  store: Pick<Store, 'id' | 'hasOfficeCollection' | 'hazelbyTag' | 'takeawaySetting'>
  menu: StoreMenu
  groups: ModifierGroups
}

export const MOST_DISHES = 10

/** Dishes for those who haven't ordered yet, in the order of the stores and their menus. */
export function popularDishes(stores: readonly KnownStore[]): PopularDish[] {
  const dishes: PopularDish[] = []
  for (const known of stores) {
    if (!known.store.hasOfficeCollection) continue
    const items = known.menu
      .flatMap(({ menuSubcategories }) => menuSubcategories)
      .flatMap(({ menuItems }) => menuItems)
    for (const item of items) {
      const dish = item.popular && dishOf(item, known)
      if (dish) dishes.push(dish)
      if (dishes.length === MOST_DISHES) return dishes
    }
  }
  return dishes
}

/** The dish with its default choices, in its largest size where the store doesn't say otherwise. */
function dishOf(item: MenuItem, { groups, store }: KnownStore): PopularDish | null {
  const levels = item.menuItemLevels.filter(({ hidden, hiddenManually }) => !hidden && !hiddenManually)
  const level = store.hazelbyTag ? levels[0] : levels.at(-1)
  if (!level) return null
  const choices = defaultModifiers(item, groups)
  const line: PastLine = {
    menuItemLevelId: level.id,
    quantity: Math.max(item.minQuantity ?? 1, 1),
    modifierObjects: choices
      .map(({ modifier, quantity }) => ({ modifierId: modifier.id, quantity }))
      .toSorted((a, b) => a.modifierId - b.modifierId),
    comments: '',
  }
  return {
    id: 0,
    storeId: store.id,
    type: ORDER_TYPE.orderAhead,
    style: store.takeawaySetting > -1 ? store.takeawaySetting : 1,
    mealDealIds: [],
    menuItemId: item.id,
    lines: [line],
  }
}

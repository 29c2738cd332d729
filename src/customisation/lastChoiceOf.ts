import type { MenuItem } from '../catalogue/records/menu'
import type { Services } from '../foundation/services'

/** How the customer had a dish last: the line, if it can be had again today, and the size. */
export function lastChoiceOf({ orders }: Services, { id }: MenuItem) {
  const line = orders.getLastFewOrdersMap().get(id)
  return { line, levelId: line?.menuItemLevelId ?? orders.getLastOrderedMenuItemLevelsMap().get(id) }
}

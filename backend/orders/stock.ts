import type { PricedLine } from '../pricing/lines'
import { changeMenu } from '../site/menus'
import type { Site } from '../site/site'

type Units = Pick<PricedLine['sent'], 'menuItemLevelId' | 'quantity'>

/** Takes what is ordered from the stock (-1), or puts it back (1). Dishes without a stock stay as they are. */
export function moveStock(site: Site, storeId: number, lines: readonly Units[], direction: 1 | -1): void {
  const counted = site.menus
    .get(storeId)
    ?.menu.flatMap((category) => category.menuSubcategories)
    .flatMap((part) => part.menuItems)
    .flatMap((dish) => dish.menuItemLevels)
    .filter((level) => level.inventoryLevel !== undefined)
  const moves = lines.flatMap((line) => {
    const level = counted?.find(({ id }) => id === line.menuItemLevelId)
    return level ? [{ level, units: line.quantity * direction }] : []
  })
  if (moves.length)
    changeMenu(site, storeId, () => {
      for (const { level, units } of moves) level.inventoryLevel! += units
    })
}

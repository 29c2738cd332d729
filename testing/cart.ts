import type { MenuItem, MenuItemLevel, Received } from '../src/catalogue/records/menu'
import { receivedLine, type CartLine } from '../src/ordering/cart/cartLine'
import type { LineMenu } from '../src/ordering/cart/quantity'
import { sampleItem } from './menu'

/** A line with one dish at 300. Its id is that of its size, unless it is given. */
export const aLine = (fields: Partial<CartLine> = {}): CartLine =>
  receivedLine({
    id: String(fields.menuItemLevelId ?? 1),
    menuItemLevelId: 1,
    quantity: 1,
    unitPrice: 300,
    ...fields,
  })!

/** A menu on which every line is the same dish in one size, which costs 300. */
export function aLineMenu(
  item: Received<MenuItem> = {},
  level: Received<MenuItemLevel> = {},
  limit: { max: number; ordered: number } | null = null,
): LineMenu {
  const dish = sampleItem({ menuItemLevels: [{ price: 300, ...level }], ...item })
  return { of: () => ({ item: dish, level: dish.menuItemLevels[0]! }), dailyLimit: () => limit }
}

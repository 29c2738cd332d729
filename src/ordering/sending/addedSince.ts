import type { CartLine } from '../cart/cartLine'
import { sizedLine, type LineMenu } from '../cart/quantity'

/** Units of a dish that were ordered. */
export type OrderedDish = Pick<CartLine, 'menuItemLevelId' | 'quantity'>

/** What people have added to a basket after they ordered it: while the order was on its way, or still to be paid. */
export function addedSince(
  lines: readonly CartLine[],
  ordered: readonly OrderedDish[],
  menu: LineMenu,
): CartLine[] {
  const left = new Map<number, number>()
  const leftOf = (id: number) => left.get(id) ?? 0
  for (const { menuItemLevelId: id, quantity } of ordered) left.set(id, leftOf(id) + quantity)
  return lines.flatMap((line) => {
    const { menuItemLevelId: id, quantity } = line
    const gone = Math.min(quantity, leftOf(id))
    left.set(id, leftOf(id) - gone)
    if (gone === quantity) return []
    return gone ? sizedLine(line, quantity - gone, menu) : line
  })
}

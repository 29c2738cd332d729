import type { CartLine } from '../../ordering/cart/cartLine'
import { generateUUID } from '../../foundation/values/ids'

/** One line for each unit, with the name of the person for whom it is and its share of the price. */
export function namedLines(line: CartLine, names: readonly string[]): CartLine[] {
  const selectedItemTotalPrice = Math.round(line.selectedItemTotalPrice / line.quantity)
  return names.map((recipientName) => ({
    ...line,
    id: generateUUID(),
    quantity: 1,
    selectedItemTotalPrice,
    recipientName,
  }))
}

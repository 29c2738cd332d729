import type { CartLine } from '../../ordering/cart/cartLine'
import { generateUUID } from '../../foundation/values/ids'

/** A line for each unit, with the name of the person for whom it is. Each costs its share. */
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

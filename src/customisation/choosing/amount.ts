import { selectedLevel, type MenuItemData } from '../../catalogue/items/menuItemData'
import { cutToStock, stockOf, type CartNotice } from '../../ordering/cart/quantity'

/** How many dishes of a part of the menu people may have in a day. */
export interface DailyLimit {
  max: number
  /** Ordered today or in the basket, without the line that is being changed. */
  taken: number
}

/** The dish in the wanted number, as far as the limits allow it. `notice`: why it is another number. */
export function withAmount(
  data: MenuItemData,
  wanted: number,
  limit: DailyLimit | null,
): { data: MenuItemData; notice?: CartNotice } {
  const { minQuantity, maxQuantity } = data.menuItem
  const least = Math.max(minQuantity ?? 0, 1)
  const level = selectedLevel(data)
  const { quantity, notice = tooFew(wanted, least) } = cutToStock(
    Math.max(wanted, least),
    level ? stockOf(level) : Infinity,
    maxQuantity || Infinity,
  )
  if (!limit || quantity <= limit.max - limit.taken)
    return { data: { ...data, selectedQuantity: quantity }, notice }
  return {
    data: { ...data, selectedQuantity: Math.max(limit.max - limit.taken, 1) },
    notice: {
      title: 'MAXIMUM_AMOUNT_REACHED_FOR_MENU_SUBCATEGORY',
      message: 'ONLY__NUMBER__ALLOWED_AT_ONCE',
      number: limit.max,
    },
  }
}

const tooFew = (wanted: number, least: number): CartNotice | undefined =>
  wanted < least
    ? { title: 'MINIMUM_AMOUNT_REQUIRED', message: 'YOU_MUST_ORDER_AT_LEAST__NUMBER__AT_ONCE', number: least }
    : undefined

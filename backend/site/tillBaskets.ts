/*
 * Builds the basket behind a till's code from the menus, so its prices match theirs.
 */
import type { menus } from './menus'
import { itemNamed } from './offers'

/** Baskets that a till has rung up, by the code that it shows the customer. */
export function tillBaskets(all: ReturnType<typeof menus>) {
  const line = (storeId: number, dish: string, quantity: number) => {
    const [level] = itemNamed(all, storeId, dish).menuItemLevels
    // In the lowest unit, for the whole line rather than one piece.
    const total = level!.price * quantity
    return {
      menuItemLevelId: level!.id,
      quantity,
      weightInGrams: 0,
      modifiers: {},
      modifierObjects: [],
      unitPrice: level!.price,
      selectedItemTotalPrice: total,
      comments: '',
    }
  }
  // The lines are kept as JSON text, so a reader has to parse them. scanCodes lists the same code.
  return {
    'TILL-2207': {
      cartJson: JSON.stringify([line(12, 'Americano', 2), line(12, 'Butter croissant', 1)]),
      storeId: 12,
      useCutlery: false,
      couponCode: '',
      donationAmount: 0,
      tippingAmount: 50,
      sourceId: 1,
    },
  } as Record<string, { cartJson: string; storeId: number; [more: string]: unknown }>
}

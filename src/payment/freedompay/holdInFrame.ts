import { isRefusal } from '../../foundation/http/reply'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import type { Shop } from '../entry/operators'
import { askInFrame } from './askInFrame'
import { preAuthorise } from './preAuthorise'
import { CARD_FAILED, savedCardFrame } from './savedCardFrame'

/** Words when the bank has a question: nobody can answer it at the door. */
const UNASKED = 'THERE_WAS_AN_ERROR_WHILE_VALIDATING_THE_CARD'

/**
 * Has the bank of a saved card agree to `units` of the shop's currency. The answer names what it agreed to; null: it
 * didn't, and people know why. Rejects when nobody can tell.
 */
export function holdInFrame(
  use: Services,
  life: Lifetime,
  shop: Shop,
  cardId: string,
  units: number,
): Promise<string | null> {
  const amount = use.currency.amountOf(units, shop.currency || 'gbp')
  const sale = { cardId, store: shop, name: shop.name, amount, amountText: units.toFixed(2) }
  return askInFrame(use, life, {
    ...savedCardFrame(use, sale, 'none'),
    send: async (keys, opened) => {
      try {
        const cart = { cartData: cartOf(amount), cardId, storeId: shop.id }
        const end = await preAuthorise(use, cart, keys, opened)
        return end === 'ask' ? { refusal: UNASKED } : end
      } catch (refusal) {
        if (!isRefusal(refusal)) throw refusal
        return { refusal: CARD_FAILED, stays: true }
      }
    },
  })
}

/** The provider holds money for carts only. */
const cartOf = (cartPrice: number) => ({
  cartPrice,
  reportTax: 0,
  items: [
    {
      taxIncludedFlag: 'N',
      saleCode: 'S',
      reportTax: 0,
      price: cartPrice,
      unitPrice: cartPrice,
      quantity: 1,
      description: 'Quorvo-card-validation',
      summary: 'Quorvo-card-validation',
      menuItemLevelId: 'Quorvo-card-validation',
      discountFlag: 'N',
      discountAmount: '0.0',
      unitOfMeasure: 'currency',
    },
  ],
})

import { isUnanswered, NoAnswer } from '../../foundation/http/reply'
import type { Lifetime } from '../../foundation/screens/lifetime'
import { askInFrame } from './askInFrame'
import type { FrameEnd } from './CardFrame'
import { FAILURE, savedCardFrame, type SavedCardUses } from './savedCardFrame'

/** A shop that holds money before anybody knows what they will take. */
interface Shop {
  id: number
  name: string
  country: string | null
  currency: string | null
}

interface HeldReply {
  success?: boolean
  requiresAction?: boolean
  transactionId?: string
  message?: string
}

/**
 * Has the bank of a saved card agree to `units` of the shop's currency. The answer names what it agreed to; null: it
 * didn't, and people know why. Rejects when nobody can tell.
 */
export function holdInFrame(
  use: SavedCardUses,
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
      const { configuration: configData, sessionKey } = opened
      const [cartData, paymentKey] = [cartOf(amount), keys.at(-1)]
      const request = { configData, sessionKey, paymentKey, cartData, storeId: shop.id, cardId }
      try {
        const reply = await use.accountBackend.post<HeldReply>('/freedompay/preAuthFor3DS', request)
        if (!reply) throw new NoAnswer()
        return endOf(reply)
      } catch (refusal) {
        if (isUnanswered(refusal)) throw refusal
        return { refusal: FAILURE, stays: true }
      }
    },
  })
}

function endOf({ message, requiresAction, success, transactionId }: HeldReply): FrameEnd<string> {
  if (success && requiresAction)
    return { refusal: 'There was an error while validating the card. Please try with another card' }
  return success && transactionId ? { done: transactionId } : { refusal: message || FAILURE }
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

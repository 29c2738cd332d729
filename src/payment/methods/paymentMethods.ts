import type { Services } from '../../foundation/services'
import { cardName } from '../cards/cardName'
import type { SavedCard } from '../cards/savedCard'
import type { PaymentProvider } from '../../foundation/settings/payment'
import { providers } from '../providers'
import type { PhoneWallet } from './phoneWalletWays'

/** A way to pay an order. */
export interface PaymentMethod {
  /** Id as in `defaultPayment`: a saved card's id, `applePay` and so on. */
  id: string
  name: string
  /** Name of the sign: the card's brand, or the same as `id`. */
  mark: string
  isCard: boolean
  last4?: string
}

/** A card that the provider's kit takes as it pays. */
export const NEW_CARD = 'newCard'

const names = {
  applePay: 'APPLE_PAY',
  googlePay: 'GOOGLE_PAY',
  paypal: 'PAYPAL',
  swish: 'SWISH',
  [NEW_CARD]: 'ADD_BANK_CARD',
} as const

/** A method other than a saved card. */
export const otherMethod = (texts: Pick<Services['texts'], 't'>, id: keyof typeof names): PaymentMethod => ({
  id,
  name: texts.t(names[id]),
  mark: id,
  isCard: false,
})

export const cardMethod = (texts: Pick<Services['texts'], 't'>, card: SavedCard): PaymentMethod => ({
  id: String(card.id),
  name: cardName(texts, card),
  mark: card.brand,
  isCard: true,
  last4: card.last4,
})

/** Places of all methods but cards, which stand by their ids. */
const places: Readonly<Record<PhoneWallet | 'paypal' | 'swish', string>> = {
  paypal: 'a_paypal',
  applePay: 'b_applePay',
  googlePay: 'c_googlePay',
  swish: 'e_swish',
}

const placeOf = ({ id, isCard }: PaymentMethod) => (isCard ? id : places[id as keyof typeof places])

/** Whether people can order with a method by one tap. */
export function paysAtOnce(provider: PaymentProvider, { isCard }: PaymentMethod): boolean {
  const { paysAtOnceBy } = providers[provider]
  return !paysAtOnceBy || (paysAtOnceBy === 'cards' && isCard)
}

/** Methods in the order of the sheet. */
export const sortMethods = (methods: readonly PaymentMethod[]): PaymentMethod[] =>
  methods.toSorted((a, b) => placeOf(a).localeCompare(placeOf(b)))

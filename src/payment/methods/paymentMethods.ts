import type { PhoneWallet } from './phoneWalletWays'

/** A way to pay an order. */
export interface PaymentMethod {
  /** As `defaultPayment` has it: a saved card's id, `applePay` and so on. */
  id: string
  name: string
  /** Its sign: the card's brand, or the same as `id`. */
  mark: string
  isCard: boolean
  /** Of a card: how its number ends. */
  last4?: string
}

/** Others than cards, by their places among them: cards stand by their ids. */
const places: Readonly<Record<PhoneWallet | 'paypal' | 'swish', string>> = {
  paypal: 'a_paypal',
  applePay: 'b_applePay',
  googlePay: 'c_googlePay',
  swish: 'e_swish',
}

const placeOf = ({ id, isCard }: PaymentMethod) => (isCard ? id : places[id as keyof typeof places])

/** As the sheet lists them. */
export const sortMethods = (methods: readonly PaymentMethod[]): PaymentMethod[] =>
  methods.toSorted((a, b) => placeOf(a).localeCompare(placeOf(b)))

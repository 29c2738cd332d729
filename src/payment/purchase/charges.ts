import {
  paymentProviders,
  type PaymentProvider,
  type PaymentProviderId,
} from '../../foundation/settings/payment'
import type { Services } from '../../foundation/services'
import type { PaymentKeys } from '../hosted/PaymentWait'
import type { Attempt, Charged } from '../payingHost'
import { withLaterTexts } from '../../foundation/texts/laterTexts'
import type { Charge, Purchase } from './purchase'

/** How a provider takes money. */
export interface Charging<Uses = Services> {
  charge(use: Uses): Charge
  /** The money has gone before the order is sent. */
  takesMoneyFirst?: boolean
  /** A gift card on the bill pays only once this method has. */
  paysBeforeGiftCard?(method: string): boolean
  /** Instead, for an order that the backend places once it is paid. False: nobody pays, and people know why. */
  order?(use: Uses, what: Purchase<Attempt>): Promise<boolean>
  /** What was begun before the app was killed. Null: it isn't paid. False: nobody can tell, or it can't be had yet. */
  takeUp?(use: Uses, what: Purchase, keys: PaymentKeys): Promise<Charged | null | false>
}

/** The code of a provider comes only where a site needs it. */
const chargings: Partial<Record<PaymentProvider, () => Promise<Charging>>> = {
  JUDOPAY: async () => (await import('../judopay/judopay')).judopay,
  FREEDOMPAY: async () => (await import('../freedompay/freedompayCharge')).freedompay,
  ADYEN: async () => (await import('../adyen/adyen')).adyen,
  MULTISAFEPAY: async () => (await import('../multisafepay/multisafepay')).multisafepay,
  NETS: async () => (await import('../nets/nets')).nets,
  RAZORPAY: async () => (await import('../razorpay/razorpay')).razorpay,
  WORLDLINE: async () => (await import('../worldline/worldline')).worldline,
  WORLDLINESWISS: async () => (await import('../worldlineswiss/worldlineswiss')).worldlineswiss,
  WORLDLINEBLUE: async () => (await import('../worldlineblue/worldlineblue')).worldlineblue,
}

const stripe = async () => (await import('./stripeCharge')).stripe

/** Providers without a way of their own use that of Stripe. */
export const chargingOf = (provider: PaymentProviderId): Promise<Charging> =>
  withLaterTexts(chargings[paymentProviders[provider]] ?? stripe)

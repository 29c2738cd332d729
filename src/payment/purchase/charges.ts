import type { Services } from '../../foundation/services'
import { paymentProviders, type PaymentProviderId } from '../../foundation/settings/payment'
import { withLaterTexts } from '../../foundation/texts/laterTexts'
import type { PaymentKeys } from '../hosted/PaymentWait'
import type { Attempt } from '../orderPayer'
import { providers } from '../providers'
import type { Charge, ChargeEnd, Purchase } from './purchase'

/** A provider's way to take money. */
export interface Charging {
  charge(use: Services): Charge
  /** True: the money has gone before the order is sent. */
  takesMoneyFirst?: boolean
  /** Whether a gift card on the bill pays only once this method has. */
  paysBeforeGiftCard?(method: string): boolean
  /**
   * Takes the place of `charge` for an order that the backend places once it is paid. False: nobody pays, and people
   * know why.
   */
  order?(use: Services, what: Purchase<Attempt>): Promise<boolean>
  /** Finds the end of a payment that was begun before the app was killed. */
  takeUp?(use: Services, what: Purchase, keys: PaymentKeys): Promise<ChargeEnd>
}

export const chargingOf = (provider: PaymentProviderId): Promise<Charging> =>
  withLaterTexts(providers[paymentProviders[provider]].charging)

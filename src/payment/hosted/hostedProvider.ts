import type { Services } from '../../foundation/services'
import type { Purchase } from '../purchase/purchase'
import type { PaymentLog } from './paymentLog'
import type { PaymentKeys } from './PaymentWait'
import type { PaymentUpdateSource } from './paymentUpdates'
import type { Transaction } from './transaction'

export type HostedUses = Pick<
  Services,
  | 'accountBackend'
  | 'actions'
  | 'buildings'
  | 'events'
  | 'notices'
  | 'orderPayments'
  | 'paymentProvider'
  | 'platform'
  | 'session'
  | 'storage'
  | 'texts'
  | 'topUps'
>

/** A provider that takes the money itself, and tells of it later. Its orders are placed by the backend. */
export interface HostedProvider {
  /** Names it in the log. */
  name: string
  /** Of its paths at the backend. */
  folder: string
  /** Null: refused, and people know why. */
  prepare(use: HostedUses, what: Purchase, log: PaymentLog): Promise<Prepared | null>
  /** For credit. */
  result: PaymentUpdateSource
  /** Fetches what was paid, where the result doesn't say it. Null: it can't be had, and people know. */
  fetchPaid?: (use: HostedUses, what: Purchase, keys: PaymentKeys) => Promise<Transaction | null>
  /** An order's page opens in the phone's own browser, to which a bank's app leads back. */
  opensOutside?: boolean
}

export interface Prepared extends PaymentKeys {
  /** Its address. */
  page?: string
  /**
   * Instead, a plugin takes the money. True: the payment is under way. False: nobody pays, and they know why. Null: who
   * knows. With neither page nor kit, a saved card was charged already.
   */
  kit?: () => Promise<boolean | null>
  /** Where credit paid this way is heard of, if not as the others. */
  result?: PaymentUpdateSource
}

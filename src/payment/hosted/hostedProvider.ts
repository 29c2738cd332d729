import type { Services } from '../../foundation/services'
import type { Purchase } from '../purchase/purchase'
import type { PaymentLog } from './paymentLog'
import type { KitEnd, PaymentKeys } from './PaymentWait'
import type { PaymentUpdateSource } from './paymentUpdates'
import type { Transaction } from './transaction'

/** A provider that takes the money itself, and tells of it later. Its orders are placed by the backend. */
export interface HostedProvider {
  /** Name in the log. */
  name: string
  /** Folder of the provider's paths at the backend. */
  folder: string
  /** Prepares a payment. Null: refused, and people know why. */
  prepare(use: Services, what: Purchase, log: PaymentLog): Promise<Prepared | null>
  /** Source that says how a top-up has ended. */
  result: PaymentUpdateSource
  /** Fetches the transaction, where the result doesn't hold it. False: it can't be had. Null: there was no answer. */
  fetchPaid?: (use: Services, what: Purchase, keys: PaymentKeys) => Promise<Transaction | false | null>
  /** True: an order's page opens in the phone's own browser, to which a bank's app leads back. */
  opensOutside?: boolean
}

export interface Prepared extends PaymentKeys {
  /** Address of the page on which people pay. */
  page?: string
  /** Opens the plugin that takes the money in place of a page. With neither, a saved card was charged already. */
  kit?: () => Promise<KitEnd>
  /** Source that says how a top-up has ended, where it isn't the provider's usual one. */
  result?: PaymentUpdateSource
}

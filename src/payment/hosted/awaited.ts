import type { Services } from '../../foundation/services'
import type { Purchase } from '../purchase/purchase'
import type { PaymentKeys } from './PaymentWait'
import type { PaymentUpdateSource } from './paymentUpdates'

export type AwaitedUses = Pick<
  Services,
  | 'accountBackend'
  | 'actions'
  | 'events'
  | 'notices'
  | 'paymentProvider'
  | 'platform'
  | 'session'
  | 'texts'
  | 'topUps'
>

/** A provider that takes the money itself, and tells of it later. Its orders are placed by the backend. */
export interface Awaited {
  /** Names it in the log. */
  name: string
  /** Of its paths at the backend. */
  folder: string
  /** Null: refused, and people know why. */
  prepare(use: AwaitedUses, what: Purchase): Promise<Prepared | null>
  /** For credit. */
  result: PaymentUpdateSource
  /** An order's page opens in the phone's own browser, to which a bank's app leads back. */
  opensOutside?: boolean
}

export interface Prepared extends PaymentKeys {
  /** Its address. */
  page: string
}

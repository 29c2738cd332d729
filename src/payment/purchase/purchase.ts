import type { Store } from '../../catalogue/records/store'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { BadgePayWallet } from '../../ordering/tenders/wallets'
import type { Attempt, Charged } from '../orderPayer'

/** The credit of the app, or of one badge. */
export type Credit = 'credit' | BadgePayWallet

/** What somebody pays for, as it was when they tapped. No screen is asked again. */
export interface Purchase<Bought = Attempt | Credit> {
  /** In the lowest unit. */
  readonly amount: number
  /** As in `defaultPayment`: `applePay`, a saved card's id and so on. */
  readonly method: string
  /** Gives the currency. Null: a top-up at a site without outlets. */
  readonly store: Store | null
  /** Credit, or an order. */
  readonly buys: Bought
  /** Of its frame or sheet. The purchase itself goes on. */
  readonly life: Lifetime
}

/** Runs a provider. Null: somebody has given up, or was told why it can't be. */
export type Charge = (what: Purchase) => Promise<Charged | null>

export const currencyOf = ({ store }: Pick<Purchase, 'store'>): string => store?.currency ?? 'gbp'

export const isOrder = (buys: Purchase['buys']): buys is Attempt =>
  typeof buys === 'object' && 'submit' in buys

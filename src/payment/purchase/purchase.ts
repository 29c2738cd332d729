import type { Store } from '../../catalogue/records/store'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { BadgePayWallet } from '../../ordering/tenders/purses'
import type { Attempt, Charged } from '../orderPayer'

/** Name of what a top-up fills: the credit of the app, or one badge. */
export type Credit = 'credit' | BadgePayWallet

/** A payment as it was when somebody tapped. No screen is asked again. */
export interface Purchase<Bought = Attempt | Credit> {
  /** Amount in the lowest unit. */
  readonly amount: number
  /** Method as in `defaultPayment`: `applePay`, a saved card's id and so on. */
  readonly method: string
  /** Outlet that gives the currency. Null: a top-up at a site without outlets. */
  readonly store: Store | null
  /** Credit, or an order. */
  readonly buys: Bought
  /** Life of the frame or sheet. The purchase itself goes on. */
  readonly life: Lifetime
}

/**
 * The end of a charge. `refused`: no money was taken, and people know why. `stuck`: they have paid, but can't buy
 * anything with it yet. `unknown`: nobody can tell whether they have paid. The last two stay noted.
 */
export type ChargeEnd = Charged | 'refused' | 'stuck' | 'unknown'

/** Has a provider charge a purchase. */
export type Charge = (what: Purchase) => Promise<ChargeEnd>

export const currencyOf = ({ store }: Pick<Purchase, 'store'>): string => store?.currency ?? 'gbp'

export const isOrder = (buys: Purchase['buys']): buys is Attempt =>
  typeof buys === 'object' && 'submit' in buys

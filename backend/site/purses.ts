import type { CreditEvent } from '../../src/customer/CreditService'
import { TENDER_TYPE, type TesselWallet } from '../../src/ordering/tenders/purses'
import type { Account } from './accounts'

/** A purse on the campus card, as its issuer keeps it. */
export interface CampusPurse extends Omit<TesselWallet, 'balanceText' | 'balanceTextCheckout'> {
  /** Name of what it counts instead of money. */
  unit?: string
  /** Purchases before the demonstration began. */
  purchases?: PursePurchase[]
}

export interface PursePurchase {
  requestedCompletionTime: number
  tradeId: number
  storeName: string
  amount: number
  refundAmount: number
}

/** Whether a purse holds vouchers or tokens. */
export const isCounted = ({ isTypeUnits, tenderType }: CampusPurse): boolean =>
  isTypeUnits || tenderType === TENDER_TYPE.meals

/** A purse as phones receive it, with what it holds in words. */
export function wordedPurse({ purchases: _purchases, unit, ...purse }: CampusPurse): TesselWallet {
  const balanceText = unit ? `${purse.balance} ${unit}` : `£${(purse.balance / 100).toFixed(2)}`
  return { ...purse, balanceText, balanceTextCheckout: balanceText }
}

/** A change of somebody's credit, by a text key. */
export const creditEvent = (
  eventPrefix: string,
  amountModified: number,
  timestampOfEvent = Date.now(),
  eventReference = -1,
): CreditEvent => ({ timestampOfEvent, eventPrefix, eventReference, amountModified })

export function addCredit(account: Account, amount: number): void {
  account.credit += amount
  account.creditEvents.unshift(creditEvent('CREDIT_PURCHASED', amount))
}

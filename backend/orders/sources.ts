import { PAYS_ANY_AMOUNT, TENDER_TYPE } from '../../src/ordering/tenders/purses'
import type { Allowance } from '../../src/customer/allowance'
import type { Account } from '../site/accounts'
import { creditEvent, isCounted } from '../site/purses'

/** Kind of what pays a part of an order. */
export type SourceKind = 'card' | 'giftCard' | 'credit' | 'allowance' | 'campusCard' | 'badge'

interface Source {
  /** Amount that it can still pay, in the lowest unit. */
  left: number
  /** Takes an amount; below 0, gives it back. `units`: number of vouchers or tokens that are spent for it. */
  pay: (amount: number, units: number, order: number) => void
}

/** Source of a card, whose bank keeps the account itself. */
const outside: Source = { left: Infinity, pay: () => {} }

/** The source from which a share comes. Undefined when the customer has no such thing. */
export function sourceOf(account: Account, by: SourceKind, id: string): Source | undefined {
  const named = <Entry>(entries: readonly Entry[], idOf: (entry: Entry) => number) =>
    entries.find((entry) => String(idOf(entry)) === id)
  if (by === 'credit') return creditOf(account)
  if (by === 'allowance') {
    const vouchers = Object.values(account.vouchers)
    const allowance = named([...account.allowances, ...vouchers], ({ allowanceId }) => allowanceId)
    return allowance && allowanceSource(allowance)
  }
  if (by === 'campusCard') {
    const purse = named(account.purses, ({ databaseId }) => databaseId)
    if (!purse) return undefined
    const isLimited = purse.tenderType !== TENDER_TYPE.unlimited && !isCounted(purse)
    return {
      left: isLimited ? purse.balance : Infinity,
      pay: (amount, units) => void (purse.balance -= isCounted(purse) ? units : amount),
    }
  }
  if (by === 'badge') {
    const badge = named(account.badges, ({ storePaymentTenderId }) => storePaymentTenderId)
    const left = badge?.paymentTypeId === PAYS_ANY_AMOUNT ? Infinity : badge?.amount
    return badge && { left: left!, pay: (amount) => void (badge.amount -= amount) }
  }
  return outside
}

function creditOf(account: Account): Source {
  return {
    left: account.credit,
    pay(amount, _units, order) {
      account.credit -= amount
      account.creditEvents.unshift(creditEvent(amount < 0 ? 'REFUNDED' : 'ORDER', -amount, Date.now(), order))
    },
  }
}

const allowanceSource = (allowance: Allowance): Source => ({
  left: allowance.percentageDiscount > 0 ? Infinity : allowance.amountLimit - allowance.amountSpent,
  pay: (amount) => void (allowance.amountSpent += amount),
})

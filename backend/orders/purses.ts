import { PAYS_ANY_AMOUNT, TENDER_TYPE } from '../../src/ordering/tenders/wallets'
import type { Allowance } from '../../src/customer/allowance'
import type { Account } from '../site/accounts'
import { creditEvent, isCounted } from '../site/wallets'

/** Kind of what pays a part of an order. */
export type PurseKind = 'card' | 'giftCard' | 'credit' | 'allowance' | 'wallet' | 'badge'

interface Purse {
  /** Amount that it can still pay, in the lowest unit. */
  left: number
  /** Takes an amount; below 0, gives it back. `units`: number of vouchers or tokens that are spent for it. */
  pay: (amount: number, units: number, order: number) => void
}

/** Purse of a card, whose bank keeps the account itself. */
const outside: Purse = { left: Infinity, pay: () => {} }

/** The purse from which a share comes. Undefined when the customer has no such thing. */
export function purseOf(account: Account, by: PurseKind, id: string): Purse | undefined {
  const named = <Entry>(entries: readonly Entry[], idOf: (entry: Entry) => number) =>
    entries.find((entry) => String(idOf(entry)) === id)
  if (by === 'credit') return creditOf(account)
  if (by === 'allowance') {
    const vouchers = Object.values(account.vouchers)
    const allowance = named([...account.allowances, ...vouchers], ({ allowanceId }) => allowanceId)
    return allowance && allowancePurse(allowance)
  }
  if (by === 'wallet') {
    const wallet = named(account.wallets, ({ databaseId }) => databaseId)
    if (!wallet) return undefined
    const isLimited = wallet.tenderType !== TENDER_TYPE.unlimited && !isCounted(wallet)
    return {
      left: isLimited ? wallet.balance : Infinity,
      pay: (amount, units) => void (wallet.balance -= isCounted(wallet) ? units : amount),
    }
  }
  if (by === 'badge') {
    const badge = named(account.badges, ({ storePaymentTenderId }) => storePaymentTenderId)
    const left = badge?.paymentTypeId === PAYS_ANY_AMOUNT ? Infinity : badge?.amount
    return badge && { left: left!, pay: (amount) => void (badge.amount -= amount) }
  }
  return outside
}

function creditOf(account: Account): Purse {
  return {
    left: account.credit,
    pay(amount, _units, order) {
      account.credit -= amount
      account.creditEvents.unshift(creditEvent(amount < 0 ? 'REFUNDED' : 'ORDER', -amount, Date.now(), order))
    },
  }
}

const allowancePurse = (allowance: Allowance): Purse => ({
  left: allowance.percentageDiscount > 0 ? Infinity : allowance.amountLimit - allowance.amountSpent,
  pay: (amount) => void (allowance.amountSpent += amount),
})

import { sumOf } from '../../src/foundation/values/lists'
import type { BackendCart } from '../../src/ordering/prices/backendCart'
import { splitCampusCards } from '../../src/ordering/tenders/campusCardSplit'
import type { Account } from '../site/accounts'
import type { StoreRecord } from '../site/stores'
import { wordedWallet } from '../site/wallets'
import { purseOf, type Payer } from './purses'
import type { OrderRequest } from './request'

/** A part of what an order costs, in the lowest unit of its currency. */
interface Share {
  by: Payer
  /** Names one of several allowances, wallets or badges. */
  id: string
  amount: number
  /** Vouchers or tokens. */
  units?: number
}

/** All who pay an order. The card pays what the others leave, and the first ones get money back before the last. */
export type Payment = readonly Share[]

export const paidBy = (payment: Payment, by: Payer): number =>
  sumOf(
    payment.filter((share) => share.by === by),
    ({ amount }) => amount,
  )
export const total = (payment: Payment): number => sumOf(payment, ({ amount }) => amount)

/** Splits an order as its customer wants it. `discount`: paying by campus card may take something off. */
export function splitPayment(
  account: Account,
  store: StoreRecord,
  cart: BackendCart,
  request: OrderRequest,
): { payment: Payment; discount: number } {
  const shares = (by: Payer, amounts: Record<string, number> | null | undefined): Share[] =>
    Object.entries(amounts ?? {}).map(([id, amount]) => ({ by, id, amount }))
  const badges = (request.useBadgePay ? request.badgePayDetails : null) ?? []
  const others: Share[] = [
    ...shares('credit', { '': request.customerCredit ?? 0 }),
    ...shares('giftCard', request.paymentChargeMap),
    ...badges.map((badge) => ({
      by: 'badge' as const,
      id: String(badge.storePaymentTenderId),
      amount: badge.amount,
    })),
    ...shares('allowance', request.creditAllowanceMap),
  ]
  const campusCards = campusCardsFor(account, store, cart, request, cart.cartPrice - total(others))
  const wallets = campusCards.shares.map(({ wallet, amount, mealDealCount: units }) => ({
    by: 'wallet' as const,
    id: String(wallet.databaseId),
    amount,
    units,
  }))
  const price = cart.cartPrice + (request.tippingAmount ?? 0) + (request.donationAmount ?? 0)
  const left = price - campusCards.discount - total([...others, ...wallets])
  const payment = [{ by: 'card' as const, id: '', amount: left }, ...wallets, ...others]
  return { payment: payment.filter(({ amount }) => amount !== 0), discount: campusCards.discount }
}

function campusCardsFor(
  { wallets }: Account,
  store: StoreRecord,
  cart: BackendCart,
  { useTesselWallet, tesselWalletTenderIds = [], tesselWalletsMap = {}, ...request }: OrderRequest,
  payable: number,
) {
  const used = wallets.filter(
    ({ databaseId }) => useTesselWallet && tesselWalletTenderIds.includes(databaseId),
  )
  const counted = used.find(({ isTypeUnits }) => isTypeUnits)
  return splitCampusCards(
    used.map(wordedWallet),
    {
      cart,
      tenders: store.linkedTesselTenders ?? [],
      time: new Date(request.requestedCompletionTime ?? Date.now()),
      units: tesselWalletsMap[counted?.databaseId ?? 0] ?? 0,
    },
    payable,
  )
}

/**
 * Somebody has changed an order and has chosen no card: what the old order took goes on paying in the card's place. What
 * is too much comes back. Null when it isn't enough.
 */
export function keptPayment(paid: Payment, wanted: Payment): Payment | null {
  let excess = total(paid) - paidBy(wanted, 'card')
  if (excess < 0) return null
  const kept = paid.map((share) => {
    const back = Math.min(excess, share.amount)
    excess -= back
    return { ...share, amount: share.amount - back }
  })
  return [...kept, ...wanted.filter(({ by }) => by !== 'card')].reduce(together, [])
}

function together(payment: Share[], next: Share): Share[] {
  const same = payment.find(({ by, id }) => by === next.by && id === next.id)
  if (!same) return next.amount ? [...payment, next] : payment
  return payment.map((share) => (share === same ? { ...share, amount: share.amount + next.amount } : share))
}

/** Why the payment can't be taken; null when it can. */
export function paymentRefusal(account: Account, payment: Payment, isCardChosen: boolean): string | null {
  const [card, others] = [paidBy(payment, 'card'), payment.filter(({ by }) => by !== 'card')]
  const short = others.find(
    ({ by, id, amount }) => amount < 0 || amount > (purseOf(account, by, id)?.left ?? 0),
  )
  if (short) return `Your ${names[short.by]} has changed since`
  if (card < 0) return 'This would pay more than the order costs'
  return card > 0 && !isCardChosen ? 'Please choose how to pay' : null
}

const names: Record<Payer, string> = {
  card: 'card',
  giftCard: 'gift card',
  credit: 'credit',
  allowance: 'allowance',
  wallet: 'campus card',
  badge: 'badge',
}

export function charge(account: Account, payment: Payment): void {
  for (const { by, id, amount, units = 0 } of payment) purseOf(account, by, id)?.pay(amount, units)
}

export function refund(account: Account, payment: Payment): void {
  for (const { by, id, amount, units = 0 } of payment) purseOf(account, by, id)?.pay(-amount, -units)
}

/** What an order tells once its money has gone back: nothing is left that could go back again. */
export const refunded = (payment: Payment = []) => ({
  payment: [],
  amountRefunded: paidBy(payment, 'card'),
  amountRefundedToAllowance: paidBy(payment, 'allowance'),
  amountRefundedToCredit: paidBy(payment, 'credit'),
})

import { sumOf } from '../../src/foundation/values/lists'
import type { BackendCart } from '../../src/ordering/prices/backendCart'
import { splitCampusCards } from '../../src/ordering/tenders/campusCardSplit'
import { earlierPayment, keptDiscount, withoutPaid } from '../../src/ordering/tenders/earlierPayment'
import type { Account } from '../site/accounts'
import type { StoreRecord } from '../site/stores'
import type { TradeRecord } from '../site/Trades'
import { isCounted, wordedPurse, type CampusPurse } from '../site/purses'
import { sourceOf, type SourceKind } from './sources'
import type { OrderRequest } from './request'

/** A part of an order's price, in the lowest unit of its currency. */
interface Share {
  by: SourceKind
  /** Id of one of several allowances, purses or badges. */
  id: string
  amount: number
  /** Number of vouchers or tokens. */
  units?: number
}

/**
 * Shares of all who pay an order. The card pays what the others leave, and the first ones get money back before the
 * last.
 */
export type Payment = readonly Share[]

export const paidBy = (payment: Payment, by: SourceKind): number =>
  sumOf(
    payment.filter((share) => share.by === by),
    ({ amount }) => amount,
  )
export const total = (payment: Payment): number => sumOf(payment, ({ amount }) => amount)

interface SplitPayment {
  payment: Payment
  /** Amount that paying by campus card takes off. */
  discount: number
  /** True: the card has paid its part before, for the order that is changed. */
  keepsCard: boolean
}

/**
 * Splits an order as its customer wants it. `previous`: the order that this one replaces, and whose money pays for it.
 */
export function splitPayment(
  account: Account,
  store: StoreRecord,
  cart: BackendCart,
  request: OrderRequest,
  previous?: TradeRecord,
): SplitPayment {
  const price = cart.cartPrice + (request.tippingAmount ?? 0) + (request.donationAmount ?? 0)
  const before = request.amountAlreadyPaid && previous ? keptOf(previous, price) : nothing
  const settled = total(before.payment) + before.discount
  const shares = (by: SourceKind, amounts: Record<string, number> | null | undefined): Share[] =>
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
  const payable = cart.cartPrice - settled - total(others)
  const campusCards = campusCardsFor(
    pursesWithout(account, before.payment),
    store,
    withoutPaid(cart, settled),
    request,
    payable,
  )
  const purses = campusCards.shares.map(({ purse, amount, mealDealCount: units }) => ({
    by: 'campusCard' as const,
    id: String(purse.databaseId),
    amount,
    units,
  }))
  const left = price - settled - campusCards.discount - total([...others, ...purses])
  const added = [{ by: 'card' as const, id: '', amount: left }, ...purses, ...others]
  return {
    payment: [...before.payment, ...added].reduce(together, []).filter(({ amount }) => amount !== 0),
    discount: before.discount + campusCards.discount,
    keepsCard: left === 0 && paidBy(before.payment, 'card') > 0,
  }
}

/** Purses with what they hold beside the shares that are spoken for. */
function pursesWithout({ purses }: Account, payment: Payment): CampusPurse[] {
  return purses.map((purse) => {
    const share = payment.find(({ by, id }) => by === 'campusCard' && id === String(purse.databaseId))
    const spent = (isCounted(purse) ? share?.units : share?.amount) ?? 0
    return { ...purse, balance: purse.balance - spent }
  })
}

function campusCardsFor(
  purses: readonly CampusPurse[],
  store: StoreRecord,
  cart: BackendCart,
  { useTesselWallet, tesselWalletTenderIds = [], tesselWalletsMap = {}, ...request }: OrderRequest,
  payable: number,
) {
  // They pay in the order in which phones name them.
  const used = (useTesselWallet ? tesselWalletTenderIds : []).flatMap((id) =>
    purses.filter(({ databaseId }) => databaseId === id),
  )
  const counted = used.find(({ isTypeUnits }) => isTypeUnits)
  return splitCampusCards(
    used.map(wordedPurse),
    {
      cart,
      tenders: store.linkedTesselTenders ?? [],
      time: new Date(request.requestedCompletionTime ?? Date.now()),
      units: tesselWalletsMap[counted?.databaseId ?? 0] ?? 0,
    },
    payable,
  )
}

const nothing = { payment: [] as Payment, discount: 0 }

/** Shares of the replaced order that pay for the new one, too. What is too much goes back. */
function keptOf(order: TradeRecord, price: number): typeof nothing {
  const discount = keptDiscount(earlierPayment(order), price)
  const paid = order.payment ?? []
  let excess = Math.max(total(paid) + discount - price, 0)
  const payment = paid.map((share) => {
    const back = Math.min(excess, share.amount)
    excess -= back
    return { ...share, amount: share.amount - back }
  })
  return { payment, discount }
}

function together(payment: Share[], next: Share): Share[] {
  const same = payment.find(({ by, id }) => by === next.by && id === next.id)
  if (!same) return next.amount ? [...payment, next] : payment
  const units = (same.units ?? 0) + (next.units ?? 0)
  const sum = { ...same, amount: same.amount + next.amount, ...(units && { units }) }
  return payment.map((share) => (share === same ? sum : share))
}

/** Reason why the payment can't be taken; null when it can. */
export function paymentRefusal(account: Account, payment: Payment, isCardChosen: boolean): string | null {
  const [card, others] = [paidBy(payment, 'card'), payment.filter(({ by }) => by !== 'card')]
  const short = others.find(
    ({ by, id, amount }) => amount < 0 || amount > (sourceOf(account, by, id)?.left ?? 0),
  )
  if (short) return `Your ${names[short.by]} has changed since`
  if (card < 0) return 'This would pay more than the order costs'
  return card > 0 && !isCardChosen ? 'Please choose how to pay' : null
}

const names: Record<SourceKind, string> = {
  card: 'card',
  giftCard: 'gift card',
  credit: 'credit',
  allowance: 'allowance',
  campusCard: 'campus card',
  badge: 'badge',
}

type PaidOrder = Pick<TradeRecord, 'id' | 'payment'>

export function charge(account: Account, { id: order, payment = [] }: PaidOrder): void {
  for (const { by, id, amount, units = 0 } of payment) sourceOf(account, by, id)?.pay(amount, units, order)
}

export function refund(account: Account, { id: order, payment = [] }: PaidOrder): void {
  for (const { by, id, amount, units = 0 } of payment) sourceOf(account, by, id)?.pay(-amount, -units, order)
}

/** Fields of an order once its money has gone back: nothing is left that could go back again. */
export const refunded = (payment: Payment = []) => ({
  payment: [],
  amountRefunded: paidBy(payment, 'card'),
  amountRefundedToAllowance: paidBy(payment, 'allowance'),
  amountRefundedToCredit: paidBy(payment, 'credit'),
})

/*
 * Builds the record of an order from a basket that is already priced and a payment that is already
 * split. orderRecordOf works out the times and the lines first, because the place needs the
 * finished items, and then merges place, first state, lines and amounts into one object. The
 * amounts come from the cart and from the shares of the payment. No money is moved here and no
 * order is refused: placeOrder does that before it asks for the record.
 */
import { ORDER_STYLE, ORDER_TYPE } from '../../src/catalogue/records/orderTypes'
import { ORDER_STATE } from '../../src/orders/records/orderStates'
import { sumOf } from '../../src/foundation/values/lists'
import type { PricedBasket } from '../pricing/priceBasket'
import type { Account } from '../site/accounts'
import { savedCard } from '../site/PlayedCards'
import type { StoreRecord } from '../site/stores'
import type { TradeRecord } from '../site/Trades'
import { orderedLines } from './lines'
import { paidBy, type Payment } from './payment'
import type { SourceKind } from './sources'
import { placeOf } from './place'
import type { OrderRequest } from './request'

/**
 * What placeOrder has settled by the time it adds the order. When the card of a replaced order is
 * kept, the request carries that order's charge as its paymentChargeId, so the new record points
 * to the charge that really paid.
 */
interface PaidOrder {
  account: Account
  store: StoreRecord
  request: OrderRequest
  basket: PricedBasket
  payment: Payment
  /** Amount that paying by campus card took off. */
  discount: number
}

const MINUTE = 60_000

/** First states of orders by their type. All others wait for the kitchen. */
const begins: Partial<Record<number, (now: number) => Partial<TradeRecord>>> = {
  // The kitchen itself waits for the customer.
  [ORDER_TYPE.prepareOnArrival]: () => ({ state: ORDER_STATE.waitingForCustomer }),
  // People hold the dishes already when they pay.
  [ORDER_TYPE.scanAndGo]: (now) => ({ state: ORDER_STATE.done, actualCompletionTime: now }),
}

/** The order as the kitchen and the customer see it. */
export function orderRecordOf(id: number, order: PaidOrder, now: number): TradeRecord {
  const { account, store, request, basket } = order
  const { customer } = account
  // The preparation time is in seconds and the clock in milliseconds: 600 seconds make 600,000, so
  // an order at 12:00 is ready at 12:10 at the earliest.
  const earliest = now + basket.cart.preparationTimeInSeconds * 1000
  // Without a chosen time the earliest one counts, which also makes the order realTime. With 12:10
  // as the earliest, a choice of 12:39 is still realTime and one of 12:40 is not.
  const requestedCompletionTime = request.requestedCompletionTime ?? earliest
  // The hour and minute stored below are read from this date in the time zone of the server's
  // process.
  const time = new Date(requestedCompletionTime)
  const lines = orderedLines(id, basket)
  const type = request.type ?? ORDER_TYPE.orderAhead
  // Later entries win over earlier ones. The state from begins therefore has to follow the plain
  // state 1, and a type that begins doesn't list keeps that 1, since spreading undefined adds
  // nothing. Fields of the place can't replace those set after them.
  return {
    ...placeOf(store, request, lines.tradeItems),
    id,
    attempt: request.uuid ?? request.offlineId,
    offlineId: request.offlineId,
    chargeId: request.paymentChargeId ?? undefined,
    payment: order.payment,
    replaces: request.previousTradeId ?? undefined,
    redspot: request.redspotLockerReservation,
    customerId: customer.id,
    // People type their own name on a kiosk.
    customerFirstName: request.anonymousName || customer.firstName,
    customerLastName: customer.lastName,
    buildingId: customer.building,
    storeId: store.id,
    type,
    state: 1,
    ...begins[type]?.(now),
    realTime: requestedCompletionTime < earliest + 30 * MINUTE,
    orderCallNumber: id % 100,
    submitTime: now,
    requestedCompletionTime,
    requestedCompletionHour: time.getHours(),
    requestedCompletionMinute: time.getMinutes(),
    requireCutlery: request.requireCutlery ?? false,
    takeaway: request.style === ORDER_STYLE.takeaway,
    comments: request.comments ?? '',
    eventDetails: request.eventDetails ?? {},
    ...lines,
    ...amounts(order),
  }
}

/**
 * Works out the money fields. The discount is part of amountDiscountedFromPromotions and also
 * stands alone in amountDiscountedFromTessel, so adding the two counts it twice. For
 * amountCharged, a cart of 1000 with a discount of 50 and a tip of 100 gives 1050.
 */
function amounts({ account, store, request, basket: { cart, rewardsUsed }, payment, discount }: PaidOrder) {
  const off = [...cart.discounts, ...cart.freeItems]
  // Shares keep their ids as text, so a numeric id has to be converted before it can match. Only
  // sources with a share in this payment are named in the record.
  const paysAs = (kind: SourceKind, of: number | string) =>
    payment.some(({ by, id }) => by === kind && id === String(of))
  const purses = account.purses.filter(({ databaseId }) => paysAs('campusCard', databaseId))
  const badges = account.badges.filter(({ storePaymentTenderId }) => paysAs('badge', storePaymentTenderId))
  const allowances = [...account.allowances, ...Object.values(account.vouchers)]
  const fromCard = paidBy(payment, 'card')
  // The card is looked up only when it pays a part. Otherwise, or when no saved card is found,
  // brand and last digits are left out of the record.
  const card = fromCard > 0 ? savedCard(account, request.token ?? '') : undefined
  return {
    ...(card && { cardBrand: card.brand, last4: card.last4 }),
    currency: store.currency,
    totalMerchandiseValue: sumOf(cart.items, ({ price }) => price),
    amountDiscountedFromPromotions:
      sumOf(off, ({ price }) => price) +
      cart.merchantDiscountAmount +
      (cart.vanteeDiscountAmount ?? 0) +
      discount,
    amountDiscountedFromMealDeals: sumOf(cart.mealDeals, (deal) => deal.originalPrice - deal.price),
    amountDiscountedFromTessel: discount,
    amountChargedToRecycleDeposit: cart.recycleDeposit,
    amountChargedToCateringDeposit: cart.cateringDeposit,
    amountChargedToCustomerForDelivery: sumOf(cart.deliveryFees, ({ price }) => price),
    amountCharged: cart.cartPrice - discount + (request.tippingAmount ?? 0) + (request.donationAmount ?? 0),
    amountChargedToCustomer: fromCard,
    amountChargedToAllowance: paidBy(payment, 'allowance'),
    allowanceName: allowances
      .filter(({ allowanceId }) => paysAs('allowance', allowanceId))
      .map((allowance) => allowance.allowanceName)
      .join(', '),
    credit: paidBy(payment, 'credit'),
    amountChargedToQuorvo: paidBy(payment, 'credit'),
    tesselTenderList: [...purses, ...badges].map(({ name }) => name).join(', '),
    tippingAmount: request.tippingAmount ?? 0,
    donationAmount: request.donationAmount ?? 0,
    calories: cart.calories,
    loyaltyPointsAwarded: cart.loyaltyToBeEarned,
    loyaltyRewards: rewardsUsed,
  }
}

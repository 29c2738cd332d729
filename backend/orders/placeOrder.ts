import { ORDER_STATE, waitsForStore } from '../../src/ordering/records/orderStates'
import { sumOf } from '../../src/foundation/values/lists'
import { priceBasket, type PricedBasket } from '../pricing/priceBasket'
import type { Account } from '../site/accounts'
import type { Site } from '../site/site'
import type { StoreRecord } from '../site/stores'
import type { TradeRecord } from '../site/trades'
import { orderedLines } from './lines'
import { amountsOf, charge, paymentRefusal, splitPayment, type Payment } from './payment'
import { refusalOf } from './refusals'
import type { OrderRequest } from './request'
import { moveStock } from './stock'
import { reinstate, withdraw } from './withdraw'

export interface OrderReply {
  successful: boolean
  trade?: TradeRecord
  message?: string
}

const MINUTE = 60_000

/** Makes an order of a basket. One attempt makes one order, however often it is sent. */
export function placeOrder(site: Site, account: Account, request: OrderRequest): OrderReply {
  const attempt = request.uuid ?? request.offlineId
  const placed = site.trades
    .of(account.customer.id)
    .find((trade) => attempt && trade.attempt === attempt && trade.storeId === request.storeId)
  if (placed) return { successful: true, trade: placed }

  const store = site.stores.find(({ id }) => id === Number(request.storeId))
  if (!store) return refused('This outlet is no longer there')
  const previous = site.trades
    .of(account.customer.id)
    .find(({ id }) => id === Number(request.previousTradeId))
  if (request.previousTradeId && !previous) return refused('There is no such order')
  if (previous && !waitsForStore(previous.state)) return refused('The kitchen has begun with your order')

  // Whoever changes an order pays with what the old one had taken.
  if (previous) withdraw(site, account, previous)
  const now = Date.now()
  const basket = priceBasket(site, store, account, pricingOf(request))
  const payment = splitPayment(basket.cart, request)
  const reason = refusalOf(store, basket, request, now) ?? paymentRefusal(account, payment, request)
  if (reason) {
    if (previous) reinstate(site, account, previous)
    return refused(reason)
  }
  if (previous) site.trades.change(previous.id, { state: ORDER_STATE.altered })
  charge(account, payment)
  moveStock(
    site,
    store.id,
    basket.lines.map(({ sent }) => sent),
    -1,
  )
  return { successful: true, trade: site.trades.add(recordOf(account, store, request, basket, payment, now)) }
}

const refused = (message: string): OrderReply => ({ successful: false, message })

/** An order names some choices in other words than the question for its price. */
const pricingOf = (request: OrderRequest): OrderRequest => ({
  ...request,
  useCutlery: request.requireCutlery ?? false,
  tesselWalletDatabaseIds: request.useTesselWallet ? (request.tesselWalletTenderIds ?? []) : [],
})

const recordOf =
  (
    { customer }: Account,
    store: StoreRecord,
    request: OrderRequest,
    basket: PricedBasket,
    payment: Payment,
    now: number,
  ) =>
  (id: number): TradeRecord => {
    const { cart } = basket
    const earliest = now + cart.preparationTimeInSeconds * 1000
    const requestedCompletionTime = request.requestedCompletionTime ?? earliest
    const off =
      sumOf([...cart.discounts, ...cart.freeItems], ({ price }) => price) + cart.merchantDiscountAmount
    return {
      id,
      attempt: request.uuid ?? request.offlineId,
      offlineId: request.offlineId,
      chargeId: request.paymentChargeId ?? undefined,
      payment,
      customerId: customer.id,
      customerFirstName: customer.firstName,
      customerLastName: customer.lastName,
      buildingId: customer.building,
      storeId: store.id,
      type: request.type ?? 7,
      state: 1,
      realTime: requestedCompletionTime < earliest + 30 * MINUTE,
      orderCallNumber: id % 100,
      submitTime: now,
      requestedCompletionTime,
      requestedCompletionHour: new Date(requestedCompletionTime).getHours(),
      requestedCompletionMinute: new Date(requestedCompletionTime).getMinutes(),
      ...(request.meetingRoomId && { meetingRoomId: request.meetingRoomId }),
      requireCutlery: request.requireCutlery ?? false,
      takeaway: request.style === 1,
      comments: request.comments ?? '',
      eventDetails: request.eventDetails ?? {},
      currency: store.currency,
      ...orderedLines(id, basket),
      ...amountsOf(payment, cart),
      totalMerchandiseValue: sumOf(cart.items, ({ price }) => price),
      amountDiscountedFromPromotions: off,
      amountDiscountedFromMealDeals: sumOf(
        cart.mealDeals,
        ({ originalPrice, price }) => originalPrice - price,
      ),
      amountChargedToRecycleDeposit: cart.recycleDeposit,
      amountChargedToCateringDeposit: cart.cateringDeposit,
      amountChargedToCustomerForDelivery: sumOf(cart.deliveryFees, ({ price }) => price),
      tippingAmount: request.tippingAmount ?? 0,
      donationAmount: request.donationAmount ?? 0,
      calories: cart.calories,
      loyaltyPointsAwarded: cart.loyaltyToBeEarned,
    }
  }

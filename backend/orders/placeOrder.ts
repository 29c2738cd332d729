import { sumOf } from '../../src/foundation/values/lists'
import { priceBasket } from '../pricing/priceBasket'
import type { Account } from '../site/accounts'
import type { Site } from '../site/site'
import { addCredit } from '../site/purses'
import type { TradeRecord } from '../site/Trades'
import { canChange } from './changes'
import { paidBy, paymentRefusal, splitPayment } from './payment'
import { orderRecordOf } from './record'
import { orderRefusal } from './refusals'
import type { OrderRequest } from './request'
import { replaced, settle, withdraw } from './withdraw'

export interface OrderReply {
  successful: boolean
  trade?: TradeRecord
  message?: string
  /** True: the card's bank has a question for the customer. */
  requires_action?: boolean
  payment_intent_client_secret?: string
}

/** Makes an order of a basket. One attempt makes one order, however often it is sent. */
export function placeOrder(
  site: Site,
  account: Account,
  request: OrderRequest,
  isPaidLater = false,
): OrderReply {
  const attempt = request.uuid ?? request.offlineId
  const placed = site.trades
    .of(account.customer.id)
    .find((trade) => attempt && trade.attempt === attempt && trade.storeId === request.storeId)
  if (placed) return { successful: true, trade: placed }

  const store = site.stores.find(({ id }) => id === Number(request.storeId))
  if (!store) return refused('This outlet is no longer there')
  const previous = site.trades.find(account.customer.id, request.previousTradeId)
  if (request.previousTradeId && !previous) return refused('There is no such order')
  if (previous && !canChange(site, previous, 'edit')) return refused('The kitchen has begun with your order')

  // The money of the old order pays for the one that replaces it.
  if (previous) withdraw(site, account, previous)
  const now = Date.now()
  const basket = priceBasket(site, store, account, pricingOf(site, request))
  const isCardChosen = Boolean(request.token || request.paymentChargeId)
  const whole = splitPayment(account, store, basket.cart, request, previous)
  const split = isPaidLater ? bookedEarly(whole) : whole
  const { keepsCard, payment } = split
  const taken = site.hostedPayments.find(request.paymentChargeId)
  const reason =
    orderRefusal(store, basket, request, now, previous?.tradeItems) ??
    paymentRefusal(account, payment, isCardChosen || keepsCard) ??
    (taken && taken.end !== 'paid' ? 'This payment was given back' : null)
  // The card pays its part at once, also what it owes more than before.
  const fromCard = paidBy(payment, 'card')
  const price = { amount: fromCard, currency: store.currency ?? 'gbp', what: store.name }
  const { paymentChargeId, token } = request
  const isUnpaid = fromCard > 0 && !keepsCard && !paymentChargeId && token
  if (previous && (reason || isUnpaid)) settle(site, account, previous)
  if (reason) return refused(reason)
  // The card pays first. If its bank asks the customer, the order comes after their answer.
  if (isUnpaid) {
    let reply: OrderReply | undefined
    const asked = site.cardProvider.charge(account, { token, ...price }, (id) => {
      reply = placeOrder(site, account, { ...request, paymentChargeId: id })
      return reply.successful
    })
    return reply ?? { ...asked, successful: false }
  }
  if (previous) {
    site.trades.change(previous.id, replaced)
    const back = paidBy(previous.payment ?? [], 'card') - (keepsCard ? fromCard : 0)
    site.statement.giveBack(previous.chargeId, back)
  }
  if (paymentChargeId) site.statement.take(account, paymentChargeId, price)
  const paid = { ...request, paymentChargeId: keepsCard ? previous?.chargeId : paymentChargeId }
  const order = { account, store, request: paid, basket, payment, discount: split.discount }
  const trade = site.trades.add((id) => orderRecordOf(id, order, now))
  settle(site, account, trade)
  if (paidBy(payment, 'credit') > 0) renewCredit(site, account, price.currency)
  return { successful: true, trade }
}

/** Tops up the credit by the customer’s card once it is below what they want to keep. */
function renewCredit({ cardProvider }: Site, account: Account, currency: string): void {
  const renewal = account.creditRenewals.find(({ active, threshold }) => active && account.credit < threshold)
  if (!renewal) return
  const { amount, token } = renewal
  cardProvider.charge(account, { token, amount, currency, what: 'Credit' }, () => addCredit(account, amount))
}

/** The part of an event that is booked before it is over: the company’s budget, and none of the customer’s money. */
const bookedEarly = ({ payment }: ReturnType<typeof splitPayment>) => ({
  payment: payment.filter(({ by }) => by === 'allowance'),
  discount: 0,
  keepsCard: false,
})

const refused = (message: string): OrderReply => ({ successful: false, message })

/** The question for an order's price. An order names some choices in other words. */
const pricingOf = ({ redeemedGiftCards }: Site, request: OrderRequest): OrderRequest => ({
  ...request,
  useCutlery: request.requireCutlery ?? false,
  giftCardAmount: sumOf(
    [request.paymentChargeId ?? '', ...Object.keys(request.paymentChargeMap ?? {})],
    (transaction) => redeemedGiftCards.get(transaction) ?? 0,
  ),
  tesselWalletDatabaseIds: request.useTesselWallet ? (request.tesselWalletTenderIds ?? []) : [],
})

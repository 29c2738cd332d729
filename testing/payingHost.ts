import { Lifetime } from '../src/foundation/screens/lifetime'
import type { Services } from '../src/foundation/services'
import { pricedCart } from '../src/ordering/prices/pricedCart'
import { newDraft, type OrderDraft } from '../src/ordering/request/orderDraft'
import { tradeTypeOf } from '../src/ordering/request/orderKind'
import { presentOrder } from '../src/ordering/request/presentOrder'
import { amountPaidFor } from '../src/ordering/tenders/bill'
import { splitBill } from '../src/ordering/tenders/splitBill'
import { Attempts } from '../src/payment/orders/attempts'
import type { OrderingHost, PlacedOrder } from '../src/payment/orders/orderingHost'

/** A screen without anything to see, on which the present cart is paid by the customer's credit. */
export async function openTill(services: Services, chosen: Partial<OrderDraft> = {}) {
  const { cart, credit, orderType, pricing, stores } = services
  const { lines, storeId } = cart.state
  const store = stores.getStore(storeId)!
  const time = Date.now() + 3_600_000
  const draft = newDraft(store, chosen.orderType ?? orderType.getOrderType(), { time, ...chosen })
  const reply = (await pricing.parse({ requestedCompletionTime: draft.time }))!
  const priced = pricedCart(reply, lines, { itemOf: () => null, modifierName: () => null })
  const bill = {
    cart: priced,
    store,
    tradeType: tradeTypeOf(store, draft.orderType),
    time: new Date(time),
    alreadyPaid: amountPaidFor(cart.state.editOrderDetails?.originalOrder),
    donation: 0,
    tip: 0,
  }
  const { creditAmount } = (await credit.getCreditAmount())!
  const means = { allowances: [], campusCards: [], badgePay: [], credit: creditAmount, giftCard: null }
  const split = splitBill(bill, means, draft.tenders)
  const ends: PlacedOrder[] = []
  const life = new Lifetime()
  let prices = 0
  const host: OrderingHost = {
    word: 'checkout',
    store,
    orderType: draft.orderType,
    life,
    bill: split,
    get blocked() {
      return cart.state.lines === lines ? null : { cartInitialized: false }
    },
    get paying() {
      return attempts.paying
    },
    reprice: () => void (prices += 1),
    useGiftCard() {},
    begin: () => attempts.begin(),
    mayOrder: () => Promise.resolve(cart.state.lines.length > 0),
    freeze: () => ({
      record: presentOrder(services, { badges: [], draft, split, store }),
      isAsap: chosen.time === undefined,
      cartId: cart.state.cartId,
      cart: reply,
      bill: host.bill,
      savedOrderId: draft.savedOrderId,
    }),
    showOrder: (placed) => void ends.push(placed),
  }
  const attempts = new Attempts(services, host)
  return { draft, host, life, prices: () => prices, ends }
}

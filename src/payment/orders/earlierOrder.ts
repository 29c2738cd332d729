import type { Cart } from '../../ordering/cart/noCart'
import { holdsDishes, isOpen, type Paid, type SentOrder } from '../../ordering/sending/sentOrder'
import { findOrder } from './findOrder'
import { finishOrder } from './finishOrder'
import type { Uses } from './OrderAttempt'
import type { OrderScreen } from './orderScreen'

/** What an order of this basket that never came has left behind. */
interface LostOrder {
  /** Its payment, which pays for the next one. */
  paid?: Paid
  /** True when a payment's page was left, since banks tell late of a payment. */
  mayBePaid: boolean
}

const nothing: LostOrder = { mayBePaid: false }

/**
 * Finds out what has become of the order that left last, before anybody pays: the app may have been killed since, or the
 * screen left. Null: this basket is ordered, or its customer has gone, and there is nothing to pay.
 */
export async function endEarlierOrder(
  use: Uses,
  screen: Pick<OrderScreen, 'showOrder'>,
): Promise<LostOrder | null> {
  const { cart, orderPayments, sentOrder } = use
  const { cartId } = cart.state
  const sent = await sentOrder.open()
  // The order was on its way, and people have heard that it is placed.
  if (cartId !== cart.state.cartId) return null
  if (!sent) return (await leaveOrderedElsewhere(use, screen)) ? null : nothing
  const isThisBasket = sent.cartId === cartId || isRepeated(cart.state, sent)
  // Nobody waits for news of another basket.
  const placed = await (isThisBasket ? findOrder(use) : sentOrder.find()).catch(() => undefined)
  // The customer has left.
  if (placed === undefined) return isThisBasket ? null : nothing
  if (!placed) {
    const isStillOpen = isOpen(sent, Date.now())
    if (!isStillOpen) sentOrder.forget()
    const { isPresaved, paid } = sent
    return isThisBasket ? { paid, mayBePaid: isPresaved && !paid && isStillOpen } : nothing
  }
  await orderPayments.forget(sent.storeId)
  finishOrder(use, sent, placed)
  if (!isThisBasket) return nothing
  if (cartId === cart.state.cartId) cart.clearCart(true)
  screen.showOrder(placed)
  return null
}

/** Takes out of the basket what another tab has ordered. False: it has ordered nothing of it. */
async function leaveOrderedElsewhere(
  { cart, notices, sentOrder, texts }: Uses,
  screen: Pick<OrderScreen, 'showOrder'>,
): Promise<boolean> {
  const ordered = await sentOrder.orderedElsewhere(cart.state.cartId)
  if (!ordered) return false
  void notices.alert(texts.t('THIS_BASKET_WAS_ORDERED_ALREADY___'), texts.t('NOTICE'))
  void cart.leaveOrdered(ordered.cartId, ordered.dishes)
  screen.showOrder(null)
  return true
}

/**
 * Whether an order was of this basket. One that the phone doesn't keep has another name after a restart, but the same
 * dishes.
 */
function isRepeated({ isKept, lines, storeId }: Cart & { storeId: number }, sent: SentOrder): boolean {
  if (isKept || storeId !== sent.storeId) return false
  return lines.length === sent.dishes?.length && holdsDishes(lines, sent)
}

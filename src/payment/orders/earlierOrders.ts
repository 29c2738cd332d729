import type { Services } from '../../foundation/services'
import type { Cart } from '../../ordering/cart/noCart'
import { leaveOrdered } from '../../ordering/sending/leaveOrdered'
import {
  isLikeIt,
  mayHoldMoney,
  type Paid,
  type SentOrder,
  type SentOrderEnd,
} from '../../ordering/sending/sentOrder'
import { findOrder } from './findOrder'
import { finishOrder } from './finishOrder'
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
 * Finds out what has become of the orders that were sent before, before anybody pays: the app may have been killed since,
 * or the screen left. Null: this basket is ordered, or its customer has gone, and there is nothing to pay.
 */
export async function endEarlierOrders(
  use: Services,
  screen: Pick<OrderScreen, 'showOrder'>,
): Promise<LostOrder | null> {
  const { cart, sentOrder } = use
  const { cartId, storeId } = cart.state
  const all = await sentOrder.open()
  // The order was on its way, and people have heard that it is placed.
  if (cartId !== cart.state.cartId) return null
  // Nobody waits for news of other outlets. Of another basket here, one look must do.
  for (const one of all) if (one.storeId !== storeId) void endOrder(use, one, sentOrder.find(one))
  const isThis = (one: SentOrder) => one.cartId === cartId || isRepeated(cart.state, one)
  const here = all.filter((one) => one.storeId === storeId)
  const sent = here.find(isThis)
  if (!sent) {
    const other = here.at(-1)
    const became = other && (await endOrder(use, other, sentOrder.find(other)))
    // Its payment is kept for that other basket, though this one is ordered first.
    if (became === 'lost' && other?.paid?.chargeId) sentOrder.stay(other.uuid)
    return (await leaveOrderedElsewhere(use, screen)) ? null : nothing
  }
  const placed = await endOrder(use, sent, findOrder(use, sent))
  // The customer has left, or has to sign in again first.
  if (placed === 'unknown') return null
  const { isPresaved, paid } = sent
  if (placed === 'lost')
    return mayHoldMoney(sent, Date.now()) ? { paid, mayBePaid: isPresaved && !paid } : nothing
  if (cartId === cart.state.cartId) cart.clearCart(true)
  screen.showOrder(placed)
  return null
}

/** Ends an order once it is known what it `became`. */
async function endOrder(
  use: Services,
  sent: SentOrder,
  became: Promise<SentOrderEnd | 'unknown'>,
): Promise<SentOrderEnd | 'unknown'> {
  const placed = await became.catch(() => 'unknown' as const)
  if (placed === 'lost') {
    if (!mayHoldMoney(sent, Date.now())) use.sentOrder.forget(sent.uuid)
  } else if (placed !== 'unknown') {
    await use.orderPayments.forget(sent.storeId)
    finishOrder(use, sent, placed)
  }
  return placed
}

/** Takes out of the basket what another tab has ordered. False: it has ordered nothing of it. */
async function leaveOrderedElsewhere(
  use: Services,
  screen: Pick<OrderScreen, 'showOrder'>,
): Promise<boolean> {
  const { cart, notices, sentOrder, texts } = use
  const ordered = await sentOrder.orderedElsewhere(cart.state.cartId)
  if (!ordered) return false
  void notices.alert(texts.t('THIS_BASKET_WAS_ORDERED_ALREADY___'), texts.t('NOTICE'))
  void leaveOrdered(use, ordered)
  screen.showOrder(null)
  return true
}

/**
 * Whether an order was made of this basket. A basket that the phone doesn't keep has another id after a restart, and is
 * known by its dishes.
 */
const isRepeated = ({ isKept, lines, storeId }: Cart & { storeId: number }, sent: SentOrder): boolean =>
  !isKept && lines.length === sent.dishes.length && isLikeIt(sent, storeId, lines)

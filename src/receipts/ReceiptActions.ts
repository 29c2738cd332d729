/*
 * Carries out what people tap on an order of their history, and writes the outcome back into the
 * shared `ReceiptHistory`. Edit and cancel run through one `busy`, which reordering also consults,
 * while sending receipts is tracked per order. A reactive clock decides which buttons are offered;
 * edit and cancel look at the time again on the tap, because what is drawn may lag behind.
 * Cancelling takes the longest way: ask, check the time, send, look up the order if no answer
 * came, then reload and patch the list.
 */
import { shallowReactive } from 'vue'
import { messageOf } from '../foundation/http/reply'
import { Busy } from '../foundation/screens/Busy'
import { fetchLate } from '../foundation/screens/fetchLate'
import type { Lifetime } from '../foundation/screens/Lifetime'
import type { Services } from '../foundation/services'
import { ExpressTaps } from '../expressCheckout/ExpressTaps'
import { canReorder } from '../placedOrders/canReorder'
import { rateOrder } from '../placedOrders/cardActions'
import { pastOrderOf } from '../ordering/cart/pastCart'
import { ORDER_STATE } from '../orders/records/orderStates'
import type { Trade } from '../orders/records/trade'
import { canChange } from './canChange'
import type { ReceiptHistory } from './ReceiptHistory'

/**
 * Milliseconds between two ticks. A button can outlive its time by about this long, and
 * `mayStillChange` covers the gap.
 */
const CLOCK = 5_000

/** `error`: what went wrong while asking. */
type Answer = { success?: boolean; message?: string; error?: unknown } | null

/**
 * The first half of a key of `busy`: editing order 12 runs as `edit 12`.
 */
type Button = 'edit' | 'cancel'

/** What people can do about an order of their history. */
export class ReceiptActions {
  /** One tap at a time on all cards: each of these buttons leads away, or changes the list. */
  readonly busy = new Busy<`${Button} ${number}`>()
  /**
   * Keyed by order id and apart from `busy`: `reorderBasket` reads `busy` but doesn't occupy it.
   */
  readonly reordering: ExpressTaps<number>
  /** The orders whose receipts are about to be sent. */
  readonly mailing = shallowReactive(new Set<number>())
  /**
   * Reactive, so that whatever is drawn from `canChange` is worked out anew at each tick. With a
   * plain field, an expired button would stay.
   */
  private readonly clock = shallowReactive({ now: Date.now() })

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly history: ReceiptHistory,
  ) {
    this.reordering = new ExpressTaps(use, life)
    life.every(CLOCK, () => (this.clock.now = Date.now()))
  }

  canReorder(order: Trade): boolean {
    return canReorder(order, this.use.stores.getStores())
  }

  /** Whether an order can still be changed: its buttons go when their time is over. */
  canChange(order: Trade, now = this.clock.now): boolean {
    // An order from a store that isn't in the list finds none, and the imported `canChange` then
    // answers false.
    const store = this.use.stores.getStores().find(({ id }) => id === order.storeId)
    return canChange(order, store, now)
  }

  async email({ id: tradeId }: Trade): Promise<void> {
    const { actions, notices, receipts, texts } = this.use
    // Nothing is awaited between this check and the `add`, so two quick taps on one order can't
    // both pass. Receipts of different orders may be on their way together.
    if (this.mailing.has(tradeId)) return
    this.mailing.add(tradeId)
    actions.record('request email receipt', { tradeId })
    try {
      // This also rejects when the backend replies with `success: false`, so a refusal and a lost
      // request both end in the catch.
      await receipts.email(tradeId)
      const sent = texts.sentence('YOUR_RECEIPT_HAS_BEEN_SENT_TO_YOUR_EMAIL_ADDRESS')
      // Not awaited: the order is released below without waiting for people to close the message.
      void notices.alert(`${sent}✅`, texts.title('EMAIL_RECEIPT'))
    } catch (refusal) {
      notices.tellFailure('YOUR_RECEIPT_WASNT_SENT', refusal)
    }
    // The catch doesn't throw again, so success and failure both come here. An id left in the set
    // would block every further tap for that order.
    this.mailing.delete(tradeId)
  }

  async reorderBasket(order: Trade): Promise<void> {
    if (this.busy.now) return
    const { actions } = this.use
    actions.record('click reorder', { order: order.id })
    actions.record('Trade Reorder attempt', { page: 'LatestOrder' })
    await this.reordering.order(pastOrderOf(order, {}), order.id)
  }

  async rateOrder(order: Trade): Promise<void> {
    // This calls the imported function, not the method itself. A falsy result leaves the list as
    // it was.
    const customerRating = await rateOrder(this.use, this.life, order)
    if (customerRating) this.history.change(order.id, { customerRating })
  }

  async editOrder(order: Trade): Promise<void> {
    await this.busy.run(async () => {
      // Comes before the fetch, so that nothing is loaded for an order whose time is over.
      if (!this.mayStillChange(order, 'EDIT_TIME_HAS_PASSED')) return
      const module = await fetchLate(this.use, () => import('../placedOrders/reopenOrder'))
      await module?.editOrder(this.use, this.life, order, { isSavedEvent: true })
    }, `edit ${order.id}`)
  }

  async cancelOrder(order: Trade): Promise<void> {
    const { notices, texts } = this.use
    await this.busy.run(async () => {
      const isMeant = await notices.confirm(
        texts.t('DO_YOU_WISH_TO_PROCEED_WITH_CANCELLING_THE_ORDER'),
        texts.t('CANCEL_ORDER'),
        { yes: 'CONTINUE', no: 'CANCEL', role: 'destructive' },
      )
      // The question may have stood open for long, so the answer, the screen and the time are all
      // checked after it. The time comes last because that check shows a message, which nobody
      // needs who said no or has left.
      if (!isMeant || this.life.ended || !this.mayStillChange(order, 'CANCEL_TIME_HAS_PASSED')) return
      await this.cancel(order.id)
    }, `cancel ${order.id}`)
  }

  /** Cancels an order. If the answer is lost, the state of the order tells whether that worked. */
  private async cancel(id: number): Promise<void> {
    const { latestOrder, notices, orderSending, texts } = this.use
    const { cancelled } = ORDER_STATE
    // A rejection is turned into `{ error }`, so that the steps below deal with one shape and
    // nothing is thrown from here.
    const reply: Answer = await orderSending
      .editHospitalitySavedOrder(id, null)
      .catch((error: unknown) => ({ error }))
    const words = messageOf(reply?.error ?? reply)
    // Words or a `success` flag mean that the backend has decided. A null reply, or an error
    // without words, leaves open whether the order was cancelled; only then is the order itself
    // looked up. If that fails too, `known` is null and the last branch reports the failure.
    const isAnswered = words !== null || reply?.success !== undefined
    const known = isAnswered ? null : await latestOrder.refreshOrder(id).catch(() => null)
    // Example: the reply is lost, but the refreshed order has the state `cancelled`. People then
    // read of success, although `reply.success` is undefined.
    if (reply?.success || known?.state === cancelled) {
      void notices.alert(texts.t('ORDER_CANCELLED_SUCCESSFULLY'), texts.t('SUCCESS'))
      // The reload comes first because it lays the fetched page over the list and could put an
      // older state back. It covers the first page only, so an order further down gets its new
      // state from `change`. A failed reload ends in `trouble` instead of throwing, so the patch
      // still follows.
      await this.history.reload()
      this.history.change(id, { state: cancelled })
    } else if (isAnswered || known)
      void notices.alert(words ?? texts.t('UNABLE_TO_CANCEL_ORDER'), texts.t('ERROR'))
    else notices.tellFailure('FAILED_TO_CANCEL_ORDER', reply?.error)
  }

  /** Whether there is still time. If not, people are told: the button may have been drawn before it ran out. */
  private mayStillChange(order: Trade, reason: 'EDIT_TIME_HAS_PASSED' | 'CANCEL_TIME_HAS_PASSED'): boolean {
    const { notices, texts } = this.use
    // Takes the time of the tap, not `clock.now`, which may be seconds old.
    if (this.canChange(order, Date.now())) return true
    void notices.alert(texts.t(reason))
    return false
  }
}

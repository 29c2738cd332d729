/*
 * Decides what can still be done about an order, and does it. A clock that ticks every five
 * seconds feeds the computed `allowed` flags, which the page reads; a press on edit or cancel is
 * checked again against the exact time. Cancelling and resuming pass through `ask`, which turns
 * lost answers into a yes or an error by looking at the order itself, and `tellRefusal` reports
 * whatever wasn't a yes. The order is read through a function, so the actions see its present
 * state.
 */
import { computed, shallowReactive } from 'vue'
import { messageOf } from '../../foundation/http/reply'
import { Busy } from '../../foundation/screens/Busy'
import { fetchLate, openLate } from '../../foundation/screens/fetchLate'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { KnownOrder } from '../../orders/latest/KnownOrdersService'
import { ORDER_STATE, waitsForStore } from '../../orders/records/orderStates'
import { changeDeadline, type Change, type ChangeDeadline } from '../../orders/tracking/changeDeadline'
import { serverTime } from '../../orders/tracking/countdown'
import type { OrderReply } from '../../orders/tracking/orderReply'

/**
 * Milliseconds between two ticks; a button can therefore outlive its deadline by about this long.
 */
const CLOCK = 5_000
const page = 'LatestOrder'
const failed = { edit: 'FAILED_TO_EDIT_ORDER', cancel: 'FAILED_TO_CANCEL_ORDER' } as const

/** `error`: why there is no answer. */
type Answer = OrderReply & { error?: unknown }

/** What people can still do about an order. */
export class OrderActions {
  readonly busy = new Busy<Change | 'reorder' | 'resume'>()
  private readonly clock = shallowReactive({ now: Date.now() })
  /** The page is drawn anew when one of these changes, not each time that somebody looks at the clock. */
  private readonly allowed = {
    edit: computed(() => this.can('edit')),
    cancel: computed(() => this.can('cancel')),
  }

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly order: () => KnownOrder | undefined,
  ) {
    // Writing `now` makes the flags compute again, but whoever reads them is only told when a flag
    // changes.
    life.every(CLOCK, () => (this.clock.now = Date.now()))
  }

  get canEdit(): boolean {
    return this.allowed.edit.value
  }

  get canCancel(): boolean {
    return this.allowed.cancel.value
  }

  /** True: the menu has yet to say whether an order can be changed. Few can be once the store has accepted them. */
  get isUndecided(): boolean {
    // Expects an order to be there, unlike `canReorder`, which is false without one.
    const { state, storeId } = this.order()!.trade
    return waitsForStore(state) && !this.use.menus.getMenusBuiltForStore(storeId)
  }

  /** Whether to offer the order again: nobody has made the food, and people may still want it. */
  get canReorder(): boolean {
    const { state, storeId, type } = this.order()?.trade ?? {}
    const isMissed = type === ORDER_TYPE.orderAhead && state === ORDER_STATE.notAcceptedInTime
    return isMissed && this.use.stores.getStores().some(({ id }) => id === storeId)
  }

  get isAwaited(): boolean {
    return this.order()?.trade.state === ORDER_STATE.waitingForCustomer
  }

  async edit(): Promise<void> {
    await this.busy.run(async () => {
      this.use.actions.record('Edit Trade attempt', { page })
      // Checked once the attempt is recorded, so that attempts which come too late are recorded as
      // well.
      if (!this.mayStill('edit')) return
      // The code for reopening is fetched on demand. Without it, `module` is undefined and nothing
      // more happens here.
      const module = await this.fetchReopening()
      await module?.editOrder(this.use, this.life, this.order()!.trade)
    }, 'edit')
  }

  async reorder(): Promise<void> {
    await this.busy.run(async () => {
      const module = await this.fetchReopening()
      await module?.reorder(this.use, this.life, this.order()!.trade)
    }, 'reorder')
  }

  async cancel(): Promise<void> {
    await this.busy.run(async () => {
      const { actions, orderRequests } = this.use
      actions.record('Trade Cancel attempt', { page })
      if (!this.mayStill('cancel')) return
      const { id } = this.order()!.trade
      // Naming the wanted state lets a lost answer still count as success, if the order turns out
      // to be cancelled.
      const reply = await this.ask(orderRequests.cancelOrder(id), ORDER_STATE.cancelled)
      if (reply.successful) actions.record('Trade Cancel attempt success', { page })
      else this.tellRefusal('CANCELLATION_UNSUCCESSFUL', 'Trade Cancel attempt', reply)
    }, 'cancel')
  }

  /** Asks whether people are there, and lets the kitchen begin. */
  async confirmPresence(): Promise<void> {
    const { id: orderId, store } = this.order()!.trade
    const about = { orderId, store: store?.name ?? '' }
    // Resumes only if the sheet was answered with yes; closing it otherwise leaves the order
    // waiting.
    if (await openLate(this.use, this.life, () => import('./ResumeSheet.vue'), about)) await this.resume()
  }

  async resume(): Promise<void> {
    await this.busy.run(async () => {
      const { actions, notices, orderRequests, texts } = this.use
      const { id: trade } = this.order()!.trade
      actions.record('Trade Resume attempt', { page, trade })
      // The order may have moved on while the sheet was open, and then the backend isn't asked at
      // all.
      if (!this.isAwaited) {
        void notices.alert(texts.t('ORDER_ALREADY_IN_PROGRESS'), texts.t('FAILED_TO_PROCESS_ORDER'))
        return
      }
      const reply = await this.ask(orderRequests.resumeOrder(trade))
      if (reply.successful) actions.record('Trade Resume attempt success', { page, trade })
      else this.tellRefusal('FAILED_TO_PROCESS_ORDER', 'Trade Resume attempt', reply)
    }, 'resume')
  }

  /** An answer that was lost or cut off may have been a yes: then the order itself tells. */
  private async ask(question: Promise<OrderReply>, wanted?: number): Promise<Answer> {
    const { latestOrder } = this.use
    // Read before the wait, so that the order looked up afterwards is the one that was asked
    // about.
    const { id } = this.order()!.trade
    // A rejected request becomes an answer with an `error`, so `ask` goes on to look at the order
    // instead of throwing.
    const answer: Answer = await question.catch((error: unknown) => ({ error }))
    const { error, message, successful, trade } = answer
    if (trade) latestOrder.setLatestOrder(trade)
    // An order, a clear no or a message is an answer that can be used as it is. Anything else,
    // such as a bare yes or a failed request, makes the order be fetched again.
    if (trade || successful === false || message) return answer
    const known = await latestOrder.refreshOrder(id).catch(() => null)
    // Cancelling needs exactly the wanted state. Resuming names none, so any state other than
    // waiting for the customer will do. An order that couldn't be fetched proves nothing.
    const isDone = wanted ? known?.state === wanted : known && known.state !== ORDER_STATE.waitingForCustomer
    // A bare yes stays a yes even if fetching the order failed. Otherwise the `error` key is set,
    // if only to undefined, and that is what `tellRefusal` looks for.
    return successful || isDone ? { successful: true } : { error }
  }

  private tellRefusal(title: TextKey, attempt: string, answer: Answer): void {
    const { actions, notices, texts } = this.use
    // With the key `error` there was no usable answer, and the failure itself is told. Without it
    // the backend has refused, and its own message is shown if it gave one.
    if ('error' in answer) {
      actions.record(`${attempt} failed`, { error: messageOf(answer.error) ?? '' }, true, true)
      notices.tellFailure(title, answer.error)
    } else {
      const { message } = answer
      actions.record(`${attempt} rejected`, { error: message }, true)
      void notices.alert(message || texts.t('ERROR'), texts.title(title))
    }
  }

  private fetchReopening() {
    return fetchLate(this.use, () => import('../reopenOrder'))
  }

  private can(change: Change): boolean {
    const order = this.order()
    // Reads the ticking clock, which makes the computed flags depend on it. The last moment of the
    // deadline still counts as in time.
    return !!order && serverTime(order, this.clock.now) <= this.deadlineOf(change, order).end
  }

  /** Whether there is still time. If not, people are told: the button may have been drawn before it ran out. */
  private mayStill(change: Change): boolean {
    const { notices, texts } = this.use
    const order = this.order()!
    const { end, reason } = this.deadlineOf(change, order)
    // Takes the present time and not `clock.now`, which may be seconds old.
    if (serverTime(order, Date.now()) <= end) return true
    void notices.alert(texts.t(failed[change]), texts.t(reason))
    return false
  }

  private deadlineOf(change: Change, { trade }: KnownOrder): ChangeDeadline {
    // Lines that the menu doesn't know give undefined, so the deadline has to be worked out
    // without some of the items.
    const { menu } = this.use.cartTotals
    return changeDeadline(
      change,
      trade,
      trade.tradeItems.map((line) => menu.of(line)?.item),
    )
  }
}

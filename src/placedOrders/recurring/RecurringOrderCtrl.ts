/*
 * Holds the state of the screen on which an order is made to repeat, or an existing schedule is
 * changed or ended. The screen's parameters decide which: a given schedule fills the form,
 * otherwise a new one is begun for the given order or, without one, for the latest. Creating and
 * updating both pass through `busy` and then `send`, which tells people the outcome and leaves the
 * screen only on success.
 */
import { reactive, shallowReactive } from 'vue'
import { Busy } from '../../foundation/screens/Busy'
import type { Screen } from '../../foundation/screens/screen'
import { reasonOf } from '../../foundation/screens/trouble'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import { NoOrder } from '../../orders/latest/LatestOrderService'
import type { Trade } from '../../orders/records/trade'
import { newRecurrence, recurrenceOf, type RecurringOrder } from './recurrence'

/** Lets an order come again by itself, or changes how it does. */
export class RecurringOrderCtrl {
  readonly opened = new Date()
  readonly existing: RecurringOrder | null
  readonly details
  readonly busy = new Busy<'cancel' | 'create' | 'update'>()
  readonly repeated = shallowReactive({
    /** The order that is to come again. */
    order: null as Trade | null,
    /** True: the customer has no order. */
    isMissing: false,
    trouble: null as TextKey | null,
  })

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.recurring'>,
  ) {
    const { orderDetails, recurringOrderDetails } = screen.params
    this.existing = recurringOrderDetails
    // Without a schedule the form starts as weekly with no day chosen. `opened` serves as the end
    // date wherever there is none.
    this.details = screen.remember(() =>
      reactive(this.existing ? recurrenceOf(this.existing, this.opened) : newRecurrence(this.opened)),
    )
    this.repeated.order = orderDetails
    screen.onBack(() => this.back())
    if (!this.existing && !orderDetails) void this.findOrder()
  }

  /** Finds the latest order, which the screen offers to repeat when it was opened by its address. */
  async findOrder(): Promise<void> {
    const { latestOrder, platform } = this.use
    // Guards both outcomes below: an answer that is no longer awaited must not touch the state.
    const isAwaited = this.screen.life.ask('order')
    this.repeated.trouble = null
    try {
      const order = await latestOrder.refreshLatestOrder()
      if (isAwaited()) this.repeated.order = order
    } catch (refusal) {
      if (!isAwaited()) return
      // Having no order is a fact about the customer, not a failure, so it is kept apart from
      // `trouble`.
      if (refusal instanceof NoOrder) this.repeated.isMissing = true
      else this.repeated.trouble = reasonOf(refusal, platform)
    }
  }

  async createRecurringOrder(): Promise<void> {
    const { order } = this.repeated
    if (!order) return
    // The request is made inside the function, so a second tap that `busy` turns away sends
    // nothing. Made outside, it would create a second schedule.
    await this.busy.run(
      () =>
        this.send(
          this.use.recurringOrders.createRecurringOrder(order.id, this.details),
          'RECURRING_ORDER_SETUP_SUCCESSFULLY',
          'RECURRING_ORDER_SETUP_FAILED',
        ),
      'create',
    )
  }

  /** `live` ends the schedule. */
  async updateRecurringOrder(live: boolean): Promise<void> {
    const { existing } = this
    if (!existing) return
    await this.busy.run(
      () =>
        this.send(
          this.use.recurringOrders.updateRecurringOrder(this.details, existing.id, live),
          'RECURRING_ORDER_UPDATED_SUCCESSFULLY',
          'RECURRING_ORDER_UPDATE_FAILED',
        ),
      live ? 'cancel' : 'update',
    )
  }

  back(): void {
    this.use.navigation.backTo('app.before-home')
  }

  /**
   * Takes a request that is already under way. A refusal is shown and the form stays as it was, so
   * that people can try again.
   */
  private async send(answer: Promise<unknown>, done: TextKey, failed: TextKey): Promise<void> {
    const { notices, texts } = this.use
    try {
      await answer
    } catch (refusal) {
      notices.tellFailure(failed, refusal)
      return
    }
    await notices.alert(texts.t(done), texts.title('SUCCESS'))
    // The alert may outlast the screen; going back then would take people away from wherever they
    // are by now.
    if (!this.screen.life.ended) this.back()
  }
}

declare module '../../foundation/navigation/routes' {
  interface RouteRecords {
    OrderDetails: Trade
    RecurringOrderDetails: RecurringOrder
  }
}

import { computed, shallowReactive, watch } from 'vue'
import { Busy } from '../foundation/screens/Busy'
import type { Screen } from '../foundation/screens/screen'
import { reasonOf } from '../foundation/screens/trouble'
import type { Services } from '../foundation/services'
import type { TextKey } from '../foundation/texts/keys'
import { NoOrder } from '../orders/latest/LatestOrderService'
import type { Trade } from '../orders/records/trade'
import { backFromOrders } from './backFromOrders'
import { rateOrder, reorderFromCard } from './cardActions'

interface Looked {
  tab: 'pending' | 'completed'
  /** The order that shows in full; 0: the lists do. */
  orderId: number
  /** True where people have seen or chosen a list, or have closed an order: nothing opens by itself any more. */
  isSettled: boolean
  /** A message has told the customer that this order waits for them, and they are there; 0: none. */
  resumes: number
}

/** Milliseconds after which a tablet at a counter serves the next person. */
const KIOSK_PAUSE = 15_000

/** The customer's orders, and one of them in full. */
export class LatestOrderCtrl {
  readonly state: Looked
  readonly lists = computed(() => {
    const { completed, pending } = this.use.knownOrders
    return { completed, pending }
  })
  /** Busy with the order of this id. */
  readonly reordering = new Busy<number>()
  private readonly waiting = shallowReactive({ trouble: null as TextKey | null })

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.latest-order'>,
  ) {
    const { actions, events, knownOrders, platform, session } = use
    const { life, params } = screen
    actions.record('access page', { page: 'LatestOrder' })
    this.state = screen.remember(() =>
      shallowReactive<Looked>({
        tab: 'pending',
        orderId: params.orderId ?? 0,
        isSettled: false,
        resumes: (params.resumeOrder && params.orderId) || 0,
      }),
    )
    screen.onBack(() => (this.state.orderId ? this.close() : this.back()))
    const load = () => void this.load()
    life.onEnd(platform.lifecycle.onResume(load))
    life.onEnd(platform.network.onChange((online) => online && load()))
    const ended = () => knownOrders.ended.join()
    life.onEnd(watch(ended, (ids) => ids && load()))
    life.onEnd(
      events.on('resume-order', ({ orderId }) => {
        this.state.resumes = orderId
        this.open(orderId)
      }),
    )
    const { isKioskTablet, kioskStoreId } = session.state
    if (isKioskTablet && kioskStoreId !== -1) life.after(KIOSK_PAUSE, () => this.back())
    load()
  }

  /** Reason why more orders can't be had; null: they may still come, or there are none. */
  get trouble(): TextKey | null {
    return this.use.knownOrders.areListed ? null : this.waiting.trouble
  }

  get isWaiting(): boolean {
    return !this.use.knownOrders.areListed && !this.waiting.trouble
  }

  open(orderId: number): void {
    this.state.orderId = orderId
    this.use.navigation.amend({ orderId })
  }

  showList(tab: Looked['tab']): void {
    Object.assign(this.state, { tab, isSettled: true })
  }

  /** Opens an order of the lists, to which the browser's back button leads back. */
  openFromLists(orderId: number): void {
    this.state.isSettled = true
    void this.use.navigation.go('app.latest-order', { orderId })
  }

  close(): void {
    const { navigation } = this.use
    const { name, params } = navigation.previous ?? {}
    // Instead of the lists, another order may have shown there.
    if (name === 'app.latest-order' && !params?.orderId) {
      navigation.back()
      return
    }
    Object.assign(this.state, { orderId: 0, isSettled: true })
    navigation.amend({ orderId: null })
  }

  back(): void {
    backFromOrders(this.use)
  }

  async rate(order: Trade): Promise<void> {
    await rateOrder(this.use, this.screen.life, order)
  }

  async reorder(order: Trade): Promise<void> {
    await this.reordering.run(() => reorderFromCard(this.use, this.screen.life, order), order.id)
  }

  async load(): Promise<void> {
    const { knownOrders, latestOrder, platform } = this.use
    const isAwaited = this.screen.life.ask('lists')
    this.waiting.trouble = null
    try {
      await latestOrder.getOrderBreakdowns()
    } catch (refusal) {
      if (refusal instanceof NoOrder) knownOrders.keepLists({ pendingTrades: [], completedTrades: [] })
      else if (isAwaited()) this.waiting.trouble = reasonOf(refusal, platform)
      return
    }
    if (!isAwaited()) return
    const { completed, pending } = knownOrders
    const { isSettled, orderId } = this.state
    if (orderId) this.state.tab = completed.some(({ id }) => id === orderId) ? 'completed' : 'pending'
    else if (!isSettled && pending.length === 1) this.open(pending[0]!.id)
    this.state.isSettled = true
  }
}

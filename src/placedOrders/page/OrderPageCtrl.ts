import { computed, shallowReactive, watch } from 'vue'
import { dateText } from '../../foundation/values/dateText'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import { reasonOf } from '../../foundation/screens/trouble'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import { NoOrder } from '../../orders/latest/LatestOrderService'
import { waitsForStore } from '../../orders/records/orderStates'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import { isRobotRide } from '../../orders/tracking/couriers'
import type { Trade } from '../../orders/records/trade'
import { getPlace } from '../../orders/tracking/place'
import { readyAt } from '../../orders/tracking/readyAt'
import { isOrderActive } from '../../orders/tracking/stage'
import { supportMessage } from '../supportMessage'

/** Milliseconds between two questions, while the store hasn't answered or a robot is on its way, and otherwise. */
const IMPATIENT = 10_000
const PATIENT = 30_000

/** Follows one order, by its live document and by asking, for as long as somebody looks. */
export class OrderPageCtrl {
  readonly state = shallowReactive({
    trouble: null as TextKey | null,
    /** True once the backend has answered: before, the order shows as the phone has known it. */
    isAnswered: false,
    /** True: there is no such order. */
    isMissing: false,
  })
  readonly known = computed(() => this.use.knownOrders.get(this.orderId))

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    readonly orderId: number,
  ) {
    const { customer, deliveryNotices, menus, platform } = use
    // Orders bring points.
    customer.retrieve().catch(() => {})
    life.onEnd(platform.lifecycle.onResume(() => void this.load()))
    life.onEnd(platform.network.onChange((online) => online && void this.load()))
    const tell = (trade: Trade | undefined) => trade && deliveryNotices.tell(trade)
    life.onEnd(watch(() => this.known.value?.trade, tell, { immediate: true }))
    // The menu says what can still be changed. The backend's could come late, and push down what people read.
    const takeMenu = (storeId?: number) => storeId && void menus.takeKept(storeId)
    life.onEnd(watch(() => this.known.value?.trade.storeId, takeMenu, { immediate: true }))
    void this.follow()
  }

  /** What the texts about the order take. */
  get words(): { location: string; store: string; time: string } {
    const { texts } = this.use
    const trade = this.known.value?.trade
    const time = (trade && readyAt(trade)) || NaN
    const isSoon = time < new Date().setHours(23, 59, 59, 0)
    return {
      location: (trade && getPlace(trade)) || texts.t('THE_COMMUNITY_COLLECTION_POINT'),
      store: trade?.store?.name ?? '',
      time: this.dateOf(time, isSoon ? '' : ' EEE dd MMM'),
    }
  }

  /** A time in the way of the site; `day` follows it. */
  dateOf(time: number, day = ' EEE dd MMM'): string {
    const { display, texts } = this.use
    return dateText(new Date(time), display.state.hourMinuteFormat + day, texts.state.language)
  }

  async load(): Promise<void> {
    const { menus, platform, stores, webSocket } = this.use
    const isAwaited = this.life.ask('order')
    try {
      const trade = await this.ask()
      if (!isAwaited()) return
      Object.assign(this.state, { trouble: null, isAnswered: true })
      webSocket.initialize(trade)
      // The menu says what can still be cancelled.
      menus.retrieve(trade.storeId).catch(() => {})
      if (!stores.getStore(trade.storeId)) stores.retrieveStore(trade.storeId).catch(() => {})
    } catch (refusal) {
      if (!isAwaited()) return
      this.state.trouble = reasonOf(refusal, platform)
      this.state.isMissing = refusal instanceof NoOrder && !this.known.value
    }
  }

  goToSupport(): void {
    const { actions, navigation } = this.use
    const { aifiOrderId, submitTime } = this.known.value!.trade
    const { store } = this.words
    const message = supportMessage(this.use, { id: this.orderId, store, time: submitTime, aifiOrderId })
    actions.record('Button pressed', { button: 'Need Help?', message }, true)
    void navigation.go('app.support', { preFillMessage: message })
  }

  get isPrinting(): boolean {
    return this.use.printer.printing.now
  }

  printReceipt(): void {
    void this.use.printer.printTrade(this.known.value?.trade)
  }

  goToScanAndGo(): void {
    const { navigation, orderType } = this.use
    orderType.setOrderType(ORDER_TYPE.scanAndGo)
    void navigation.go('app.scan', { storeId: this.known.value!.trade.storeId })
  }

  goToLoyalty(): void {
    this.use.actions.record('click go to loyalty')
    void this.use.navigation.go('app.loyalty')
  }

  private ask(): Promise<Trade> {
    const { kiwi, latestOrder } = this.use
    const trade = this.known.value?.trade
    const ofOrder = () => latestOrder.refreshOrder(this.orderId)
    // The robot itself knows first.
    return trade && isRiding(trade) ? kiwi.getDeliveryStatus(this.orderId).catch(ofOrder) : ofOrder()
  }

  /** Asks again and again. An answer that was lost doesn't end it. */
  private async follow(): Promise<void> {
    while (!this.life.ended) {
      await this.load()
      if (this.state.isMissing) return
      const trade = this.known.value?.trade
      if (trade && !this.state.trouble && !isOrderActive(trade)) return
      const changesSoon = !trade || waitsForStore(trade.state) || isRiding(trade)
      await this.life.pause(changesSoon ? IMPATIENT : PATIENT)
    }
  }
}

const isRiding = (trade: Trade) => isRobotRide(trade) && isOrderActive(trade)

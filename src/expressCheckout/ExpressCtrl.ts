import { reactive, shallowReactive } from 'vue'
import { ORDER_TYPE } from '../catalogue/records/orderTypes'
import { OWN_COUNTER, type Store } from '../catalogue/records/store'
import { expressTimes } from '../catalogue/times/earliestCollection'
import { firstOrder } from '../ordering/request/firstOrder'
import { plannedQuestion, prepareToPay } from '../payment/orders/PlannedOrder'
import type { Lifetime } from '../foundation/screens/Lifetime'
import type { Services } from '../foundation/services'
import { LinesCtrl } from '../lines/LinesCtrl'
import { keepCart } from '../ordering/cart/mayReplaceBasket'
import { pastStyleAndTable, type PastOrder } from '../ordering/cart/pastCart'
import { forgetTimes, openBasket } from '../ordering/openBasket'
import { OpenOrder } from '../ordering/OpenOrder'
import { PlaceCtrl } from '../ordering/places/PlaceCtrl'
import { PRICE_PROFILES } from '../ordering/prices/priceProfiles'
import { newDraft, type OrderDraft } from '../ordering/request/orderDraft'
import { TimeCtrl } from '../ordering/times/TimeCtrl'
import { MethodsCtrl } from '../payment/methods/MethodsCtrl'
import { Payer } from '../payment/orders/Payer'
import { pursesAt } from '../payment/pursesAt'
import { ExpressOrder } from './ExpressOrder'

/** Milliseconds that leave the price time to come first. */
const QUIET = 1_000

/** Two lifetimes: people may close the sheet while their bank still checks the payment. */
export interface Lives {
  /** The lifetime of the screen below. */
  readonly life: Lifetime
  readonly sheet: Lifetime
}

/** An order that the customer knows: everything is chosen already, and one tap pays it. */
export class ExpressCtrl {
  /** True once time, place and means to pay are known. A price asked for earlier would be for another order. */
  readonly state = shallowReactive({ isReady: false })
  readonly life: Lifetime
  readonly sheet: Lifetime
  readonly store: Store
  readonly order: OrderDraft
  readonly usualPlace: string
  readonly profile = expressTimes
  readonly lines: LinesCtrl
  readonly methods: MethodsCtrl
  readonly payer: Payer
  readonly place: PlaceCtrl
  readonly prices
  readonly rewards
  readonly tenders
  readonly time: TimeCtrl

  constructor(
    private readonly use: Services,
    { life, sheet }: Lives,
    private readonly past: PastOrder,
  ) {
    this.life = life
    this.sheet = sheet
    this.store = use.stores.getStore(past.storeId)!
    this.chooseUsual()
    this.order = reactive(newDraft(this.store, use.orderType.getOrderType(), firstOrder(use, this.store)))
    this.usualPlace = String(past.meetingRoomId ?? OWN_COUNTER)
    this.time = new TimeCtrl(use, sheet, this)
    this.place = new PlaceCtrl(use, sheet, this)
    const open = new OpenOrder(use, sheet, this.store, this.order, {
      profile: PRICE_PROFILES.express,
      loadPurses: () => pursesAt(use, this.store.id),
      question: () => (this.state.isReady && !this.place.missing ? plannedQuestion(this.order) : null),
      isAsap: () => true,
    })
    ;({ prices: this.prices, rewards: this.rewards, tenders: this.tenders } = open)
    this.lines = new LinesCtrl(use, sheet, this)
    this.payer = new Payer(use, new ExpressOrder(use, this))
    this.methods = new MethodsCtrl(use, this.payer, sheet)
  }

  get date(): Date {
    return new Date(this.order.time ?? Date.now())
  }

  /** Whether this is a dish that others like, not an order that the customer has placed before. */
  get isPopularDish(): boolean {
    return !this.past.id
  }

  async open(): Promise<void> {
    await Promise.all([this.place.open().then(() => this.time.openAsap()), this.tenders.open()])
    if (this.sheet.ended) return
    this.state.isReady = true
    void this.rewards.open(0)
    this.sheet.after(QUIET, () => prepareToPay(this.use))
  }

  /** Nothing changes for people who scan the code of their table: the order is for as soon as possible anyway. */
  onArrival(): void {}

  /** Leads to the checkout. It begins with the choices made here, and people can change all of them. */
  goOn(): void {
    const storeId = this.store.id
    if (this.isFromShelf) {
      this.addMore()
      return
    }
    this.place.point.keep()
    forgetTimes(this.use, storeId)
    void this.use.navigation.go('app.store-checkout', { storeId })
  }

  openLine(lineId: string): void {
    const cartOriginalIndex = this.use.cart.state.lines.findIndex(({ id }) => id === lineId)
    if (this.isFromShelf) this.addMore()
    else void this.keep(() => openBasket(this.use, { storeId: this.store.id, cartOriginalIndex }))
  }

  /** Leads to where people choose more. */
  addMore(): void {
    const { navigation } = this.use
    const screen = this.isFromShelf ? 'app.scan' : 'app.store'
    void this.keep(() => navigation.go(screen, { storeId: this.store.id }))
  }

  /** Closes the sheet: its last dish is gone. */
  leave(): void {
    this.sheet.end()
  }

  /** Whether the dishes come off a shelf, where people scan them themselves. */
  private get isFromShelf(): boolean {
    return this.order.orderType === ORDER_TYPE.scanAndGo
  }

  private async keep(goOn: () => Promise<unknown>): Promise<void> {
    if (await keepCart(this.use, this.sheet)) await goOn()
  }

  private chooseUsual(): void {
    const { style, table } = pastStyleAndTable(this.past, this.store)
    this.use.cart.wish({
      style,
      // A table that has to be scanned isn't known yet.
      table: this.store.requireScanForTable ? null : table,
      // Nobody can choose an amount of credit here: it pays whatever it can.
      tenders: { credit: null },
    })
  }
}

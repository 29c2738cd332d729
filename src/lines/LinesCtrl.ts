import { ORDER_TYPE } from '../catalogue/records/orderTypes'
import type { Store } from '../catalogue/records/store'
import type { PossibleTimes } from '../catalogue/times/offeredTimes'
import { LateItemOpener } from '../customisation/LateItemOpener'
import type { Lifetime } from '../foundation/screens/Lifetime'
import { until } from '../foundation/screens/until'
import type { Services } from '../foundation/services'
import type { PricedMealDeal } from '../ordering/prices/pricedCart'
import type { CartPrices } from '../ordering/prices/CartPrices'
import { chooseDropOff } from './chooseDropOff'
import { Scanning } from '../customisation/scanning/Scanning'

/** A screen that shows what is in the basket. */
export interface LinesScreen {
  readonly store: Store
  /** The day for which the order is. */
  readonly date: Date
  readonly prices: CartPrices
  /** Leads to where people choose more. */
  addMore(): void
  /** Called when the last dish is gone. */
  leave(): void
  /** The screen's way to open dishes; missing: the lines have their own. */
  readonly dishes?: LateItemOpener
  readonly scanning?: Scanning
  /** True: people take the dishes off a shelf. No kitchen makes them, and some are weighed. */
  readonly isShelf?: boolean
  /** When the order can be ready; missing: lines have no times of their own. */
  readonly possibleTimes?: PossibleTimes | null
}

/** Changes what is in the basket. */
export class LinesCtrl {
  readonly dishes: LateItemOpener
  readonly scanning: Scanning

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    readonly screen: LinesScreen,
  ) {
    const { store } = screen
    this.dishes = screen.dishes ?? new LateItemOpener(use, life, 'basket', screen)
    this.scanning = screen.scanning ?? new Scanning(use, life, { store, dishes: this.dishes })
  }

  /** Whether people can go to the menu from here. At an event, they can't. */
  get offersMenu(): boolean {
    return this.use.orderType.getOrderType() !== ORDER_TYPE.hospitality
  }

  get notes(): string {
    return this.use.cart.state.wishes.notes
  }

  set notes(notes: string) {
    this.use.cart.wish({ notes })
  }

  get cutlery(): boolean {
    return this.use.cart.state.wishes.cutlery
  }

  set cutlery(cutlery: boolean) {
    this.use.cart.wish({ cutlery })
  }

  changeLine(lineId: string, change: 1 | -1): void {
    const { cart } = this.use
    if (change > 0 && this.screen.isShelf && cart.getCartItem(lineId)?.weightInGrams) this.tellWeighing()
    else if (change > 0) cart.incrementCartItem(lineId)
    else cart.decrementCartItem(lineId)
    this.leaveWhenEmpty()
  }

  /** Opens a line with the units that its row shows, without those in deals. */
  openLine(lineId: string): void {
    void this.dishes.openItem({ kind: 'line', lineId, inDeals: this.unitsInDeals(lineId) })
  }

  /** Opens the line at this index, which people came to change, as soon as there is a price, even an old one. */
  openOnArrival(index: number): void {
    const line = this.use.cart.state.lines[index]
    const { prices } = this.screen
    if (line) void until(this.life, () => !prices.total.isEstimate).then(() => this.openLine(line.id))
  }

  typeQuantity(lineId: string, typed: number): void {
    this.use.cart.onQuantityChange(lineId, typed + this.unitsInDeals(lineId))
  }

  /** The units of a line that deals have taken. If they have taken all, the line has no row, and the result is 0. */
  private unitsInDeals(lineId: string): number {
    const line = this.screen.prices.cart.lines.find((one) => one.line.id === lineId)
    return line?.left.quantity ? line.quantity - line.left.quantity : 0
  }

  changeDeal(deal: PricedMealDeal, change: 1 | -1): void {
    this.screen.prices.changeDeal(deal, change)
    this.leaveWhenEmpty()
  }

  /** Changes when a line is brought, since people at an event may eat at different hours. */
  async changeDropOff(lineId: string): Promise<void> {
    const { cart, dropOffTimes } = this.use
    const line = cart.getCartItem(lineId)
    const { possibleTimes } = this.screen
    if (!line || !possibleTimes) return
    await chooseDropOff(this.use, this.life, line, possibleTimes)
    dropOffTimes.saveSelectedTimes()
  }

  private tellWeighing(): void {
    const { notices, texts } = this.use
    const how = texts.t('TO_ADD_MORE_WEIGHTED_ITEMS_PLEASE_USE_THE_SCAN_MORE_ITEMS_BUTTON')
    void notices.alert(how + texts.t('FULL_STOP'), texts.title('ACTION_NOT_ALLOWED'))
  }

  /** Leaves the screen once the basket is empty. Notes and other wishes stay for the next dishes. */
  private leaveWhenEmpty(): void {
    if (!this.use.cart.state.lines.length) this.screen.leave()
  }
}

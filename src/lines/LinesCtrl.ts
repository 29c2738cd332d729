import { ORDER_TYPE } from '../catalogue/records/orderTypes'
import type { Store } from '../catalogue/records/store'
import { LateItemOpener } from '../customisation/LateItemOpener'
import type { Lifetime } from '../foundation/screens/lifetime'
import type { Services } from '../foundation/services'
import { idFilterComparator } from '../foundation/values/lists'
import type { PricedMealDeal } from '../ordering/prices/pricedCart'
import type { PriceSession } from '../ordering/prices/priceSession'
import { Scanning } from '../scan/Scanning'

/** A screen that shows what is in the basket. */
interface LinesHost {
  readonly store: Store
  /** For when the order is. */
  readonly date: Date
  readonly session: PriceSession
  readonly hospitalitySavedOrderId: number | null
  /** Before people go to the menu. */
  handBack(): void
}

/** Changes what is in the basket. */
export class LinesCtrl {
  readonly dishes: LateItemOpener
  readonly scanning: Scanning

  constructor(
    private readonly use: Services,
    life: Lifetime,
    readonly host: LinesHost,
  ) {
    const { date, hospitalitySavedOrderId, store } = host
    this.dishes = new LateItemOpener(use, life, 'basket', { date })
    this.scanning = new Scanning(use, life, { store, dishes: this.dishes, hospitalitySavedOrderId })
  }

  /** At an event, the menu can't be reached from here. */
  get offersMenu(): boolean {
    return this.use.orderType.getOrderType() !== ORDER_TYPE.hospitality
  }

  changeLine(lineId: string, change: 1 | -1): void {
    const { cart } = this.use
    if (change > 0) cart.incrementCartItem(lineId)
    else cart.decrementCartItem(lineId)
    this.leaveWhenEmpty()
  }

  /** The number of a line without what deals take of it. */
  typeQuantity(lineId: string, typed: number): void {
    const line = this.host.session.cart.lines.find((one) => one.line.id === lineId)
    if (line) this.use.cart.onQuantityChange(lineId, line.quantity + typed - line.left.quantity)
  }

  changeDeal(deal: PricedMealDeal, change: 1 | -1): void {
    this.host.session.changeDeal(deal, change)
    this.leaveWhenEmpty()
  }

  /** Back to the menu from which the basket was filled, or on to it. */
  goToStore(): void {
    const { navigation } = this.use
    const { hospitalitySavedOrderId, store } = this.host
    this.host.handBack()
    const steps = navigation.trail
      .toReversed()
      .findIndex(({ name, params }) => name === 'app.store' && idFilterComparator(params.storeId, store.id))
    if (steps > 0) navigation.back(steps)
    else void navigation.go('app.store', { storeId: store.id, hospitalitySavedOrderId })
  }

  private leaveWhenEmpty(): void {
    const { cart } = this.use
    if (cart.state.lines.length) return
    // Whoever takes all out of an order that they change wants something else instead.
    if (!cart.state.editOrderDetails) cart.clearBasketAndCart(cart.state.cartId)
    this.goToStore()
  }
}

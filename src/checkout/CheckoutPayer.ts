import type { Lifetime } from '../foundation/screens/lifetime'
import type { Services } from '../foundation/services'
import { mayOrder } from '../ordering/checks/mayOrder'
import type { OrderToCheck } from '../ordering/checks/orderToCheck'
import { presentOrder } from '../ordering/request/presentOrder'
import type { FootHost, NextStep } from '../payment/foot/footHost'
import { Attempts } from '../payment/orders/attempts'
import type { OrderingHost, OrderToPay, PlacedOrder } from '../payment/orders/orderingHost'
import type { Attempt, Bill } from '../payment/payingHost'
import type { CheckoutCtrl } from './CheckoutCtrl'
import { nextStep } from './nextStep'

/** The checkout as the ways to pay know it. */
export class CheckoutPayer implements FootHost, OrderingHost {
  readonly word = 'checkout'
  private readonly attempts: Attempts

  constructor(
    private readonly use: Services,
    readonly life: Lifetime,
    private readonly checkout: CheckoutCtrl,
  ) {
    this.attempts = new Attempts(use, this)
  }

  get store() {
    return this.checkout.store
  }

  get orderType(): number {
    return this.checkout.order.orderType
  }

  get prices() {
    return this.checkout.prices
  }

  get tenders() {
    return this.checkout.tenders
  }

  get bill(): Bill {
    return this.tenders.split
  }

  get step(): NextStep | null {
    return nextStep(this.use, this.checkout)
  }

  get blocked(): object | null {
    const { place, prices, tenders, time } = this.checkout
    const cartInitialized = prices.state.phase === 'priced' && tenders.state.isSettled
    const { isAsking, isFull } = place.lockers.state
    const cannotMakeOrder = prices.state.isOverLimit || time.obstacle !== null || isAsking || isFull
    return cartInitialized && !cannotMakeOrder ? null : { cartInitialized, cannotMakeOrder }
  }

  get paying(): boolean {
    return this.attempts.paying
  }

  reprice(): void {
    this.checkout.reprice()
  }

  useGiftCard(card: { balance: number; amount: number } | null): void {
    this.attempts.redeemed = undefined
    this.tenders.useGiftCard(card)
  }

  resume(): Promise<void> {
    return this.attempts.resume()
  }

  begin(): Promise<Attempt | null> {
    return this.attempts.begin()
  }

  async mayOrder(): Promise<boolean> {
    const { checkout, use } = this
    const hasPhone = await checkout.phone.settle()
    const order = () => this.toCheck(hasPhone)
    return mayOrder(use, {
      get order() {
        return order()
      },
      moveTime: () => checkout.time.moveOn(),
    })
  }

  freeze(): OrderToPay {
    const { bill, store, tenders, use } = this
    const { order: draft } = this.checkout
    return {
      record: presentOrder(use, { badges: tenders.state.means.badgePay, draft, split: tenders.split, store }),
      isAsap: this.checkout.time.isAsap,
      cartId: use.cart.state.cartId,
      cart: use.pricing.price!.reply,
      bill,
      savedOrderId: draft.savedOrderId,
    }
  }

  showOrder(placed: PlacedOrder): void {
    const { navigation } = this.use
    const replace = { replace: true }
    if (placed === 'waiting') void navigation.go('app.offline-orders', {}, replace)
    // Nobody can follow yet what waits for the day of an event.
    else if (placed === 'changed') void navigation.go('app.before-home', {}, replace)
    else void navigation.go('app.latest-order', { orderId: placed?.id }, replace)
  }

  private toCheck(hasPhone: boolean): OrderToCheck {
    const { cart, pricing, session } = this.use
    const { order: draft, place, store, time } = this.checkout
    return {
      draft,
      store,
      cart: pricing.price?.reply ?? { items: [] },
      lineCount: cart.state.lines.length,
      tables: place.table.offered,
      hasPhone,
      freeLockers: place.lockers.state.free,
      preparationTime: time.preparationTime,
      isKioskTablet: session.state.isKioskTablet,
      isDashboardRole: session.state.isDashboardRole,
      isEdited: cart.state.editOrderDetails !== null,
    }
  }
}

import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Store } from '../../catalogue/records/store'
import { handleInput } from '../../foundation/http/handleInput'
import { fetchLate } from '../../foundation/screens/fetchLate'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { HowToGo } from '../../foundation/navigation/routes'
import type { Services } from '../../foundation/services'
import { withLaterTexts } from '../../foundation/texts/laterTexts'
import { confirmAllergies } from '../../ordering/cart/allergyQuestions'
import { tellMinimum } from '../../ordering/checks/tellMinimum'
import type { OrderToCheck } from '../../ordering/checks/orderToCheck'
import type { PlaceCtrl } from '../../ordering/places/PlaceCtrl'
import type { PriceQuestion } from '../../ordering/prices/priceQuestion'
import type { CartPrices } from '../../ordering/prices/CartPrices'
import type { OrderDraft } from '../../ordering/request/orderDraft'
import type { TendersCtrl } from '../../ordering/tenders/TendersCtrl'
import type { TimeCtrl } from '../../ordering/times/TimeCtrl'
import type { EventDetails } from '../../orders/records/eventDetails'
import type { NextStep, OrderScreen, PlacedOrder } from './orderScreen'
import { fetchWhatPays } from './fetchPressOfPay'

const lateChecks = () => withLaterTexts(() => import('../../ordering/checks/mayOrder'))

/**
 * Fetches the modules that check an order, and that show it waiting on the phone: should the network go, it would be too
 * late.
 */
export function prepareToPay(use: Services): void {
  use.navigation.prepare('app.latest-order')
  use.navigation.prepare('app.offline-orders')
  fetchWhatPays(use)
  lateChecks().catch(() => {})
}

/** Facts on which the price of such an order depends; null until it has a time. */
export const plannedQuestion = ({ costCentre, place, time }: OrderDraft): Partial<PriceQuestion> | null =>
  time === null
    ? null
    : {
        costCentre: costCentre.text,
        requestedCompletionTime: time,
        destinationPostcode: handleInput(place.address.postcode),
        selectedDeliveryOption: place.deliveryOption,
      }

/** Parts of the screen, in which an order gets its time and its place. */
interface OrderParts {
  readonly life: Lifetime
  readonly store: Store
  readonly order: OrderDraft
  readonly place: PlaceCtrl
  readonly prices: CartPrices
  readonly tenders: TendersCtrl
  readonly time: TimeCtrl
  /** The form of an event, where the screen has one. */
  readonly event?: { ask(detail: keyof EventDetails): void }
}

/** An order that a kitchen prepares, wherever people choose when and where they get it. */
export abstract class PlannedOrder implements OrderScreen {
  abstract readonly kind: OrderScreen['kind']
  abstract readonly step: NextStep | null
  /** The way to the screen that shows the order. */
  protected readonly how: HowToGo = {}
  readonly life
  readonly store
  readonly order
  readonly prices
  readonly tenders

  constructor(
    protected readonly use: Services,
    private readonly parts: OrderParts,
  ) {
    ;({ life: this.life, store: this.store, order: this.order } = parts)
    ;({ prices: this.prices, tenders: this.tenders } = parts)
  }

  get isAsap(): boolean {
    return this.parts.time.isAsap
  }

  get blocked(): object | null {
    const { place, prices, tenders, time } = this.parts
    const cartInitialized = prices.state.phase === 'priced' && tenders.state.isSettled
    const { isAsking, isFull } = place.lockers.state
    const cannotMakeOrder = prices.state.isOverLimit || time.obstacle !== null || isAsking || isFull
    return cartInitialized && !cannotMakeOrder ? null : { cartInitialized, cannotMakeOrder }
  }

  reprice(): void {
    void this.prices.price()
  }

  dropSoldOut(): boolean {
    return this.use.cart.checkQuantityRestrictions()
  }

  async mayOrder(): Promise<boolean> {
    const { parts, use } = this
    // The basket tells of the minimum, but not everybody comes by it. What somebody holds, or a till has rung up, is
    // enough.
    const isSold = parts.order.orderType === ORDER_TYPE.scanAndGo || use.cart.state.eposQRCode
    if (!isSold && use.cartTotals.getTotalPrice() < (parts.store.minimumOrderAmount ?? 0)) {
      void tellMinimum(use)
      return false
    }
    if (this.dropSoldOut() || !(await confirmAllergies(use))) return false
    if (!parts.place.table.isNeeded && !(await parts.place.point.takesOrder())) return false
    const hasPhone = await this.hasPhone()
    const order = () => this.toCheck(hasPhone)
    const checks = await fetchLate(use, lateChecks)
    if (!checks) return false
    return checks.mayOrder(use, {
      get order() {
        return order()
      },
      moveTime: () => parts.time.moveOn(),
      askFor: (detail) => parts.event?.ask(detail),
    })
  }

  showOrder(placed: PlacedOrder): void {
    const { parts, how, use } = this
    const { navigation } = use
    parts.place.point.keep()
    if (placed === 'waiting') void navigation.go('app.offline-orders', {}, how)
    // An order that waits for the day of an event can't be followed yet, but it has a receipt.
    else if (placed === 'changed') void navigation.go('app.receipts', {}, how)
    else void navigation.go('app.latest-order', { orderId: placed?.id }, how)
  }

  /** Whether the customer has a phone number, where the outlet may have to call. */
  protected abstract hasPhone(): Promise<boolean>

  private toCheck(hasPhone: boolean): OrderToCheck {
    const { cart, pricing, session } = this.use
    const { order: draft, place, store, time } = this.parts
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

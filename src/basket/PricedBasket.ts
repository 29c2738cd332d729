import { shallowReactive } from 'vue'
import { ORDER_STYLE, ORDER_TYPE } from '../catalogue/records/orderTypes'
import type { MeetingRoom, Store } from '../catalogue/records/store'
import type { Lifetime } from '../foundation/screens/Lifetime'
import type { Services } from '../foundation/services'
import type { PossibleTimes } from '../catalogue/times/offeredTimes'
import { timesForBasket } from '../ordering/times/timesForBasket'
import { PRICE_PROFILES } from '../ordering/prices/priceProfiles'
import type { PriceQuestion } from '../ordering/prices/priceQuestion'
import { CartPrices } from '../ordering/prices/CartPrices'
import { PayingPurses } from '../payment/PayingPurses'

/** Types of order for which the customer chooses where they are handed over. */
const collected: readonly number[] = [ORDER_TYPE.hospitality, ORDER_TYPE.orderAhead]

/** The basket with its price, for the earliest time at which all of it can be ready. */
export class PricedBasket {
  readonly state = shallowReactive({
    /** True: the dishes have a time in common. */
    hasTime: true,
  })
  readonly prices: CartPrices
  private hasBegun = false
  private point: MeetingRoom | null = null
  private readonly purses: PayingPurses

  constructor(
    private readonly use: Services,
    life: Lifetime,
    private readonly store: Store,
  ) {
    this.purses = new PayingPurses(use, store.id)
    this.prices = new CartPrices(use, life, {
      profile: PRICE_PROFILES.basket,
      // The price depends on the time, and the time on the collection point, which `start` finds.
      question: () => (this.hasBegun ? this.question() : null),
      about: () => use.cart.state.wishes.cutlery,
      onPrice: () => this.check(),
    })
  }

  /** Called once the basket is there. */
  async start(): Promise<void> {
    const { chosenPlace, credit, orderType } = this.use
    if (collected.includes(orderType.getOrderType())) this.point = chosenPlace.chooseForBasket(this.store)
    this.hasBegun = true
    this.purses.ask()
    credit.getCreditAmount().catch(() => {})
    await this.prices.price()
    // The checkout shows directions. If they came late, they would push down the button that pays.
    const place = { storeId: this.store.id, meetingRoomId: this.point?.id }
    if (this.point || !this.store.preDecidedCollectionPoint)
      this.use.storeDetails.getWaypoints(place).catch(() => {})
  }

  get isAwaited(): boolean {
    const { phase } = this.prices.state
    return phase === 'waiting' || phase === 'pricing'
  }

  /** Whether the basket can't be ordered as it is. A price that is still to come stops nobody: a tap waits for it. */
  get isStopped(): boolean {
    return this.prices.state.isOverLimit || !this.state.hasTime
  }

  get canGoOn(): boolean {
    return this.prices.canGoOn && this.state.hasTime
  }

  /** Whether people can go on to the checkout. If not, they are told why. Where no price has come, the foot says so. */
  mayGoOn(): boolean {
    // A store may have closed since the last price.
    this.state.hasTime &&= this.possibleTimes !== null
    if (this.prices.state.isOverLimit) this.prices.tellLimit()
    else if (!this.state.hasTime) this.tellNoTime()
    return this.canGoOn
  }

  /** Times at which the basket can be ready; null: never. */
  get possibleTimes(): PossibleTimes | null {
    const { cart } = this.use
    const { lines, mealDealIds } = cart.state
    return timesForBasket(this.use, { store: this.store, point: this.point, lines, mealDealIds }, cart.date)
  }

  private tellNoTime(): void {
    const { notices, texts } = this.use
    void notices.alert(
      texts.t(
        'YOUR_SELECTED_ITEMS_OR_COLLECTION_POINT_MAY_HAVE_CLASHING_TIME_RESTRICTIONS_PLEASE_CHECK_YOUR_BASKET',
      ),
      texts.t('SUITABLE_COLLECTION_TIME_NOT_FOUND'),
    )
  }

  private question(): Partial<PriceQuestion> {
    const { takeawaySetting } = this.store
    const time = this.possibleTimes?.earliest ?? null
    this.state.hasTime = time !== null
    return {
      style: takeawaySetting > -1 ? takeawaySetting : ORDER_STYLE.takeaway,
      requestedCompletionTime: (time ?? new Date()).getTime(),
      useCutlery: this.use.cart.state.wishes.cutlery,
      tesselWalletDatabaseIds: this.purses.ids,
    }
  }

  private check(): void {
    if (!this.state.hasTime) this.tellNoTime()
    // The backend also prices dishes that have left the menu.
    if (this.prices.cart.lines.some(({ item }) => !item)) this.use.cart.checkQuantityRestrictions()
  }
}

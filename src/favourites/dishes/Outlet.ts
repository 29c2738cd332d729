import { computed } from 'vue'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { MenuItem } from '../../catalogue/records/menu'
import type { Store } from '../../catalogue/records/store'
import { normaliseStore } from '../../catalogue/stores/normaliseStore'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { isSameDay } from '../../foundation/values/time'
import { chosenDay } from '../../ordering/cart/wishes'
import { DishCards } from '../../store/items/DishCards'

/** One of several outlets whose dishes stand side by side: each has its own money, days and rules. */
export class Outlet {
  readonly orderType = ORDER_TYPE.orderAhead
  /** On an outlet's own menu, a scanned part can take the place of all others. Here nothing is scanned. */
  readonly parts = { state: { scanned: null } }
  readonly cards: DishCards

  /**
   * The day, as in the outlet's menu: that of its open basket, else the first that can be had. Null: it takes no
   * orders.
   */
  private readonly day = computed(() => {
    const { now } = this.clock
    const days = this.use.orderTimes.orderableDays(this.store, now)
    const wanted = chosenDay(this.basketWishes, now)
    return days.find((day) => wanted && isSameDay(day, wanted)) ?? days[0] ?? null
  })

  private readonly offered = computed(() => {
    const { orderType, store } = this
    const order = { now: this.clock.now, date: this.days.date, orderType }
    return this.use.offers.offerTest(store, 'favourites', order)
  })

  constructor(
    private readonly use: Services,
    life: Lifetime,
    private readonly storeId: number,
    private readonly clock: { readonly now: Date },
  ) {
    this.cards = new DishCards(use, life, this)
  }

  get store(): Store {
    return this.use.stores.getStore(this.storeId) ?? normaliseStore({}, 0)
  }

  get isViewOnly(): boolean {
    return this.use.stores.isViewOnly(this.store)
  }

  get days(): { readonly date: Date } {
    return { date: this.day.value ?? this.clock.now }
  }

  offers(item: MenuItem): boolean {
    return this.day.value !== null && this.offered.value(item)
  }

  /** The wishes of the basket that the next dish will join. */
  private get basketWishes(): { readonly day: string } {
    const { cart, savedBaskets } = this.use
    const { lines, storeId, wishes } = cart.state
    if (lines.length && storeId === this.storeId) return wishes
    const saved = savedBaskets.getAllIncompleteCartByOrderType(this.orderType)
    return saved.find((basket) => basket.storeId === this.storeId)?.wishes ?? { day: '' }
  }
}

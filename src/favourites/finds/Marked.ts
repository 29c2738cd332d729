import { shallowReactive } from 'vue'
import type { Store } from '../../catalogue/records/store'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { menuStateOf } from '../../placedOrders/dishMenus'
import type { RecentOrder } from '../../orders/history/recentOrders'
import { nothingYet, type Finds } from './finds'

/** What the customer has marked with a heart. */
export class Marked implements Finds {
  readonly state = shallowReactive(nothingYet())
  readonly nothing = {
    items: 'WHEN_YOU_FAVOURITE_AN_ITEM_IT_WILL_APPEAR_HERE',
    stores: 'WHEN_YOU_FAVOURITE_A_STORE_IT_WILL_APPEAR_HERE',
    baskets: 'WHEN_YOU_FAVOURITE_AN_ORDER_IT_WILL_APPEAR_HERE',
  } as const

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
  ) {}

  async run(): Promise<void> {
    const { favouriteItems, menus, stores } = this.use
    Object.assign(this.state, nothingYet())
    this.onMark()
    await Promise.allSettled([
      favouriteItems.state.isKnown || favouriteItems.retrieveMenuItemFavourites(),
      stores.knowsFavourites || stores.getFavourites(),
    ])
    this.onMark()
    let isLost = !favouriteItems.state.isKnown || !stores.knowsFavourites
    // A dish that no menu has named yet may be on any of those still to come.
    for (const { id } of stores.getStores()) {
      if (this.state.dishes.every((dish) => menus.getMenuItem(dish))) break
      if (menuStateOf(this.use, id) !== 'there') await menus.whenThere(id)
      if (this.life.ended) return
      isLost ||= menuStateOf(this.use, id) !== 'there'
    }
    Object.assign(this.state, { isLost, isDone: true })
  }

  /**
   * Called for hearts on cards only: a dish that loses its heart in its own window keeps its card until the next visit.
   */
  onMark(): void {
    this.state.dishes = [...this.use.favouriteItems.state.favouriteItems]
  }

  hasStore(store: Store): boolean {
    return this.use.stores.isStoreFavourite(store)
  }

  hasOrder({ isFavourite }: RecentOrder): boolean {
    return isFavourite
  }
}

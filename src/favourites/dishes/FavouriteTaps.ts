import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Store } from '../../catalogue/records/store'
import type { ItemRequest } from '../../customisation/itemRequest'
import { LateItemOpener } from '../../customisation/LateItemOpener'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { enterStore } from '../../outlets/enterStore'
import { cardsOf } from '../../outlets/siteStores'
import { unstaffedKind } from '../../outlets/storeKinds'
import { takeUpBasket } from '../../ordering/cart/takeUpBasket'
import type { Dish } from './DishList'
import type { Outlet } from './Outlet'

/** What taps on dishes of several outlets begin. A basket holds those of one. */
export class FavouriteTaps {
  private readonly opener: LateItemOpener
  private tapped: Outlet | null = null

  constructor(
    private readonly use: Services,
    life: Lifetime,
    basketOutlet: () => Outlet,
  ) {
    const present = () => this.tapped ?? basketOutlet()
    this.opener = new LateItemOpener(use, life, 'favourites', {
      get date() {
        return present().days.date
      },
      async takeUpBasket(storeId) {
        if (!use.cart.state.lines.length) await takeUpBasket(use, storeId, 'present')
      },
      scan: () => void this.goToShelf(life, present().store),
    })
  }

  prepare(): void {
    this.opener.prepare()
  }

  openItem(request: ItemRequest) {
    return this.opener.openItem(request)
  }

  /** `atOnce`: a plus, which needs no window where there is nothing to choose. */
  async open({ item, outlet }: Dish, atOnce = false): Promise<void> {
    const { cart, geolocation, notices, storeDetails } = this.use
    const { id } = outlet.store
    if (!item.hidden && cart.state.lines.length && cart.state.storeId !== id) {
      notices.toast(this.use.texts.t('STORE_DOES_NOT_MATCH___'))
      return
    }
    if (outlet !== this.tapped) {
      const { latitude, longitude } = geolocation.position
      // Whether it takes orders yet counts on the way to the basket.
      storeDetails.getStatus(id, latitude, longitude).catch(() => {})
    }
    this.tapped = outlet
    await this.openItem({ kind: 'dish', item, atOnce })
  }

  /** A fridge, or a shop without tills, has a door of its own. */
  private async goToShelf(life: Lifetime, store: Store): Promise<void> {
    const { orderAhead: orderType } = ORDER_TYPE
    const [card] = unstaffedKind(store) ? cardsOf(this.use, store, orderType, new Date()) : []
    if (card) await enterStore(this.use, life, card, { orderType, from: 'favourites' })
    else await this.use.navigation.go('app.scan', { storeId: store.id })
  }
}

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

/** Handles taps on dishes of several outlets. A basket holds dishes of only one of them. */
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

  /** `atOnce`: the plus was tapped, which opens no window for a dish without choices. */
  async open({ item, outlet }: Dish, atOnce = false): Promise<void> {
    const { cart, geolocation, notices, storeDetails } = this.use
    const { id } = outlet.store
    if (!item.hidden && cart.state.lines.length && cart.state.storeId !== id) {
      notices.toast(this.use.texts.t('STORE_DOES_NOT_MATCH___'))
      return
    }
    if (outlet !== this.tapped) {
      const { latitude, longitude } = geolocation.position
      // The basket needs to know whether the outlet takes orders now.
      storeDetails.getStatus(id, latitude, longitude).catch(() => {})
    }
    this.tapped = outlet
    await this.openItem({ kind: 'dish', item, atOnce })
  }

  /** Leads to the shop in which people scan the dish. A fridge, or a shop without tills, has its own way in. */
  private async goToShelf(life: Lifetime, store: Store): Promise<void> {
    const { orderAhead: orderType } = ORDER_TYPE
    const [card] = unstaffedKind(store) ? cardsOf(this.use, store, orderType, new Date()) : []
    if (card) await enterStore(this.use, life, card, { orderType, from: 'favourites' })
    else await this.use.navigation.go('app.scan', { storeId: store.id })
  }
}

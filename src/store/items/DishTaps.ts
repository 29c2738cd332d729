import type { MenuItem } from '../../catalogue/records/menu'
import type { MenuView } from '../../catalogue/menu/menuView'
import type { Scanned } from '../../catalogue/menu/scannedMenu'
import type { MealDeal } from '../../catalogue/records/promotions'
import type { Store } from '../../catalogue/records/store'
import { ItemOpener } from '../../customisation/ItemOpener'
import type { ItemHost } from '../../customisation/itemHost'
import { itemPolicies } from '../../customisation/itemPolicy'
import type { Lifetime } from '../../foundation/screens/lifetime'
import type { Services } from '../../foundation/services'
import { idFilterComparator } from '../../foundation/values/lists'
import type { DishCards } from './DishCards'

interface Host {
  readonly store: Store
  readonly view: Pick<MenuView, 'dishInDeal'>
  readonly cards: DishCards
  readonly days: { readonly date: Date }
  readonly cart: { lessOf(item: MenuItem): void; lessOfDeal(deal: MealDeal): void }
  readonly parts: { readonly state: { readonly scanned: Scanned | null } }
  readonly scanning: { scan(): Promise<void> }
}

/** What taps on dishes and deals begin, wherever they stand on the menu. */
export class DishTaps {
  /** What the windows of dishes and deals ask of the menu. */
  readonly itemHost: ItemHost
  readonly opener: ItemOpener

  constructor(
    private readonly use: Services,
    life: Lifetime,
    private readonly host: Host,
  ) {
    this.itemHost = {
      get date() {
        return host.days.date
      },
      dishInDeal: (id) => host.view.dishInDeal(id),
      isFree: (size) => host.cards.isFree(size),
      isCovered: (size) => host.cards.isCovered(size),
      scan: () => void host.scanning.scan(),
    }
    this.opener = new ItemOpener(use, life, itemPolicies.store, this.itemHost)
  }

  /** `atOnce`: a plus, which needs no window where there is nothing to choose. */
  open(item: MenuItem, atOnce = false): void {
    const isScanned = this.host.parts.state.scanned !== null
    void this.opener.openItem({ kind: 'dish', item, atOnce, isScanned })
  }

  less(item: MenuItem): void {
    this.opener.countAnew()
    this.host.cart.lessOf(item)
  }

  openDeal(deal: MealDeal): void {
    void this.opener.openItem({ kind: 'deal', deal, storeId: this.host.store.id })
  }

  lessOfDeal(deal: MealDeal): void {
    this.host.cart.lessOfDeal(deal)
  }

  /** A dish goes before a deal. What nobody knows any more opens nothing. */
  follow(storeId: number, link: { menuItemId: number | null; mealDealId: number | null }): void {
    const { menus, promotions } = this.use
    const item = menus.getMenuItem(link.menuItemId)
    const deal = promotions.getMealDeals(storeId).find(({ id }) => idFilterComparator(id, link.mealDealId))
    if (item) this.open(item)
    else if (!link.menuItemId && deal) this.openDeal(deal)
  }
}

import type { MenuItemData } from '../../catalogue/items/menuItemData'
import type { MenuItem } from '../../catalogue/records/menu'
import type { MenuView } from '../../catalogue/menu/MenuView'
import type { Scanned } from '../../catalogue/menu/scannedMenu'
import type { MealDeal } from '../../catalogue/records/promotions'
import type { Store } from '../../catalogue/records/store'
import type { ItemScreen } from '../../customisation/itemScreen'
import type { ItemRequest } from '../../customisation/itemRequest'
import { LateItemOpener } from '../../customisation/LateItemOpener'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { settledWithin } from '../../foundation/settledWithin'
import { idFilterComparator } from '../../foundation/values/lists'
import type { DishCards } from './DishCards'

interface TapsScreen {
  readonly store: Store
  readonly view: Pick<MenuView, 'dishInDeal'>
  readonly cards: DishCards
  readonly days: { readonly date: Date }
  readonly cart: { lessOf(item: MenuItem): Promise<void>; lessOfDeal(deal: MealDeal): Promise<void> }
  readonly parts: { readonly state: { readonly scanned: Scanned | null } }
  readonly scanning: { scan(): Promise<void> }
}

/** Milliseconds for which the dish or deal of a link may come late. After that, people look at something else. */
const MENU_PATIENCE = 4_000

/** Handles taps on dishes and deals, wherever they stand on the menu. */
export class DishTaps {
  /** What the windows of dishes and deals need to know of the menu. */
  readonly itemScreen: ItemScreen
  private readonly opener: LateItemOpener

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly screen: TapsScreen,
  ) {
    this.itemScreen = {
      get date() {
        return screen.days.date
      },
      dishInDeal: (id) => screen.view.dishInDeal(id),
      isFree: (size) => screen.cards.isFree(size),
      isCovered: (size) => screen.cards.isCovered(size),
      scan: () => void screen.scanning.scan(),
    }
    this.opener = new LateItemOpener(use, life, 'store', this.itemScreen)
  }

  prepare(): void {
    this.opener.prepare()
  }

  /** Every tap and every scan on this screen ends up here. */
  openItem(request: ItemRequest): Promise<MenuItemData | undefined> {
    return this.opener.openItem(request)
  }

  /** `atOnce`: the tap was on a plus, and no window opens if there is nothing to choose. */
  async open(item: MenuItem, atOnce = false): Promise<void> {
    const isScanned = this.screen.parts.state.scanned !== null
    await this.openItem({ kind: 'dish', item, atOnce, isScanned })
  }

  async openDeal(deal: MealDeal): Promise<void> {
    await this.openItem({ kind: 'deal', deal, storeId: this.screen.store.id })
  }

  less(item: MenuItem): void {
    void this.screen.cart.lessOf(item)
  }

  lessOfDeal(deal: MealDeal): void {
    void this.screen.cart.lessOfDeal(deal)
  }

  /** Opens the dish of a link, or else its deal, or says that the menu has neither any more. */
  async openLink(
    storeId: number,
    link: { menuItemId: number | null; mealDealId: number | null },
  ): Promise<void> {
    const { menus, notices, promotions, texts } = this.use
    const findDeal = () =>
      promotions.getMealDeals(storeId).find(({ id }) => idFilterComparator(id, link.mealDealId))
    // Dishes and deals may be newer than what the phone keeps.
    if (link.menuItemId && !menus.getMenuItem(link.menuItemId))
      await settledWithin(MENU_PATIENCE, menus.download(storeId))
    else if (!link.menuItemId && !findDeal())
      await settledWithin(MENU_PATIENCE, promotions.mealDealsAsMenuItems(storeId))
    if (this.life.ended) return
    const item = menus.getMenuItem(link.menuItemId)
    const deal = findDeal()
    // A basket holds dishes of one store.
    if (item && menus.getStoreIdOfMenuItem(item) === storeId) await this.open(item)
    else if (!link.menuItemId && deal) await this.openDeal(deal)
    else notices.toast(texts.t('ITEM_CURRENTLY_UNAVAILABLE'))
  }
}

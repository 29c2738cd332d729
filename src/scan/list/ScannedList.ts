import { MenuView } from '../../catalogue/menu/MenuView'
import { offerProfiles } from '../../catalogue/menu/offerProfiles'
import type { MenuItem } from '../../catalogue/records/menu'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import { NO_COLLECTION_POINT } from '../../catalogue/records/store'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { lessOf } from '../../store/cart/lessOf'
import { DishCards } from '../../store/items/DishCards'
import type { DishScreen } from '../../store/items/dishScreen'
import { PartsCtrl } from '../../store/parts/PartsCtrl'
import type { ScanCtrl } from '../ScanCtrl'

/** What a code stood for, as on a menu: several dishes, or parts of the shop's own menu. */
export class ScannedList implements DishScreen {
  readonly orderType = ORDER_TYPE.scanAndGo
  readonly days = { date: new Date() }
  readonly view: MenuView
  readonly parts: PartsCtrl
  readonly cards: DishCards
  readonly cart
  readonly taps

  constructor(
    private readonly use: Services,
    life: Lifetime,
    private readonly ctrl: ScanCtrl,
  ) {
    const { date: now } = this.days
    this.view = new MenuView(use, {
      store: ctrl.store,
      orderType: this.orderType,
      meetingRoomId: NO_COLLECTION_POINT,
      now,
      date: null,
      search: '',
      scanned: ctrl.state.scanned,
      profile: offerProfiles.scanAndGo,
      isUsedUp: () => false,
    })
    this.parts = new PartsCtrl(this)
    this.cards = new DishCards(use, life, this)
    this.cart = { quantityOf: ({ id }: MenuItem) => use.cartTotals.getItemQuantityMap().get(id) ?? 0 }
    this.taps = {
      open: (item: MenuItem, atOnce = false) =>
        ctrl.dishes.openItem({ kind: 'dish', item, atOnce, isScanned: true }),
      less: (item: MenuItem) => lessOf(use, life, item, ctrl),
    }
  }

  get store() {
    return this.ctrl.store
  }

  get menu() {
    return this.ctrl.menu
  }

  get isViewOnly(): boolean {
    return this.use.stores.isViewOnly(this.store)
  }
}

/*
 * Serves a screen of saved baskets. Loading fills the shared basket and store services, and the
 * getters work out the rows from those services at every read, so no copy of the baskets is kept
 * here. Local state holds only whether a load ended well and why it didn't. A load runs at the
 * start and again when the network comes back. Both ways on from a basket set the order type and
 * bring that basket forward before they navigate.
 */
import { shallowReactive } from 'vue'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Store } from '../../catalogue/records/store'
import { Busy } from '../../foundation/screens/Busy'
import type { Screen } from '../../foundation/screens/screen'
import { reasonOf } from '../../foundation/screens/trouble'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import { openBasket } from '../../ordering/openBasket'
import { filledBaskets } from '../../ordering/cart/filledBaskets'
import { bringForward, takeUpBasket } from '../../ordering/cart/takeUpBasket'
import type { IncompleteCart } from '../../ordering/cart/savedBaskets'
import { backFromOrders } from '../backFromOrders'
import { askForMenus } from '../dishMenus'

/** Baskets that people have left, and the ways on with them. */
export class IncompleteBasketsCtrl {
  private readonly state = shallowReactive({ isRead: false, trouble: null as TextKey | null })
  private readonly leaving = new Busy()

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.incomplete-baskets'>,
  ) {
    const { actions, platform } = use
    actions.record('access page', { page: 'Incomplete Basket' })
    screen.onBack(() => this.back())
    screen.life.onEnd(platform.network.onChange((online) => online && void this.load()))
    void this.load()
  }

  get baskets(): { basket: IncompleteCart; store: Store }[] {
    // The `!` relies on filledBaskets to yield only baskets whose store is known: load reads
    // store.id without a check.
    return filledBaskets(this.use).map((basket) => ({
      basket,
      store: this.use.stores.getStore(basket.storeId)!,
    }))
  }

  /** The number of baskets; undefined while there may be others. */
  get count(): number | undefined {
    // Two baskets count as 2 even before a load has ended; none count as undefined until one ends
    // without trouble, and then as 0.
    return this.baskets.length || (this.state.isRead ? 0 : undefined)
  }

  /** Why nobody knows whether there are any baskets. */
  get trouble(): TextKey | null {
    return this.baskets.length ? null : this.state.trouble
  }

  async load(): Promise<void> {
    const { platform, savedBaskets, stores } = this.use
    // Checked again after the waits: a load that is no longer awaited leaves trouble and isRead
    // alone and asks for no menus.
    const isAwaited = this.screen.life.ask('baskets')
    this.state.trouble = null
    await savedBaskets.populateIncompleteCarts()
    // A refusal turns into trouble instead of ending the load, so isRead becomes false below and
    // the count stays open.
    if (!stores.getStores().length)
      await stores.list().catch((refusal: unknown) => {
        if (isAwaited()) this.state.trouble = reasonOf(refusal, platform)
      })
    if (!isAwaited()) return
    this.state.isRead = !this.state.trouble
    askForMenus(
      this.use,
      this.baskets.map(({ store }) => store.id),
    )
  }

  /** Leads on to ordering the basket. */
  async viewBasket(basket: IncompleteCart): Promise<void> {
    // Two quick taps open the basket once, because the second finds `leaving` busy.
    await this.leaving.run(async () => {
      const { actions, orderType } = this.use
      const { storeId } = basket
      actions.record('import incomplete basket', { storeId })
      orderType.setOrderType(ORDER_TYPE.orderAhead)
      bringForward(this.use, basket)
      await takeUpBasket(this.use, storeId, 'present')
      // Whoever has left the screen while the basket was taken up isn't pulled into it.
      if (!this.screen.life.ended) await openBasket(this.use, { storeId })
    })
  }

  viewRestaurant(basket: IncompleteCart): void {
    const { actions, navigation, orderType } = this.use
    const { storeId } = basket
    actions.record('go store (order ahead)', { storeId })
    orderType.setOrderType(ORDER_TYPE.orderAhead)
    bringForward(this.use, basket)
    void navigation.go('app.store', { storeId })
  }

  clear({ id, storeId }: IncompleteCart): void {
    const { actions, cart } = this.use
    actions.record('clear incomplete basket', { storeId })
    void cart.clearBasketAndCart(id)
  }

  openLatestOrder(): void {
    void this.use.navigation.go('app.latest-order')
  }

  back(): void {
    backFromOrders(this.use)
  }
}

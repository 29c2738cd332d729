import { shallowReactive, watch } from 'vue'
import { getMinPriceForMenuItem } from '../../catalogue/items/cardFigures'
import { isOffered } from '../../catalogue/items/menuItemData'
import type { MenuItem } from '../../catalogue/records/menu'
import { normaliseStore } from '../../catalogue/stores/normaliseStore'
import { ItemOpener } from '../../customisation/ItemOpener'
import { itemPolicies } from '../../customisation/itemPolicy'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import { openBasket } from '../../ordering/openBasket'
import { takeUpBasket } from '../../ordering/cart/takeUpBasket'
import { suggestFromCart } from '../../ordering/cart/suggestFromCart'
import { Suggestions } from './Suggestions'

/** What goes well with the basket, offered on the way to it. */
export class SuggestedItemsCtrl {
  readonly suggestions: Suggestions
  readonly state = shallowReactive({
    /** The suggestions as they were when people came from the menu: what is added stays, with its quantity. */
    items: [] as readonly MenuItem[],
  })

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.suggested-items'>,
  ) {
    const store = use.stores.getStore(screen.params.storeId) ?? normaliseStore({}, 0)
    const dishes = new ItemOpener(use, screen.life, itemPolicies.suggestions, use.cart)
    this.suggestions = new Suggestions(use, store, dishes)
    this.state.items = this.suggestions.items
    if (!this.state.items.length) void this.restore(store.id)
    screen.life.onEnd(
      watch(
        () => use.suggestedItems.rounds,
        () => (this.state.items = this.suggestions.items),
      ),
    )
  }

  /** The quantity in the basket, which people may also change on other screens. */
  quantityOf({ id }: MenuItem): number {
    return this.use.cartTotals.getItemQuantityMap().get(id) ?? 0
  }

  /** The size that a plus adds. */
  sizeOf(item: MenuItem): { name: string; price: string } {
    const menuItemLevels = item.menuItemLevels.filter(isOffered).slice(-1)
    const displayPrice = getMinPriceForMenuItem({ ...item, menuItemLevels }) ?? undefined
    return { name: menuItemLevels[0]?.name ?? '', price: this.suggestions.priceOf({ ...item, displayPrice }) }
  }

  get atLeastOneSelected(): boolean {
    return this.state.items.some((item) => this.quantityOf(item) > 0)
  }

  decreaseSuggestedItem(item: MenuItem): void {
    const { cart, cartTotals } = this.use
    const line = cart.state.lines.find((one) => cartTotals.itemIdsOf(one).includes(item.id))
    if (line) cart.decrementFromCart(line.id)
  }

  /** Leads to the dish on the store's menu. */
  itemDetails({ id: menuItemId }: MenuItem): void {
    void this.use.navigation.go('app.store', { storeId: this.screen.params.storeId, menuItemId })
  }

  async continueToOrder(): Promise<void> {
    await openBasket(this.use, { storeId: this.screen.params.storeId })
  }

  back(): void {
    this.use.navigation.backOrHome()
  }

  /** After a reload, finds the suggestions again from the stored basket. */
  private async restore(storeId: number): Promise<void> {
    await Promise.all([takeUpBasket(this.use, storeId, 'any'), this.use.menus.whenThere(storeId)])
    if (this.screen.life.ended) return
    suggestFromCart(this.use)
    this.state.items = this.suggestions.items
  }
}

import type { MenuItem } from '../../catalogue/records/menu'
import type { Store } from '../../catalogue/records/store'
import { shownPrice } from '../../catalogue/stores/shownPrice'
import type { ItemOpener } from '../../customisation/ItemOpener'
import type { Services } from '../../foundation/services'
import { suggestFromCart } from '../../ordering/cart/suggestFromCart'

/** Dishes that go well with the basket. */
export class Suggestions {
  constructor(
    private readonly use: Services,
    private readonly store: Store,
    private readonly dishes: Pick<ItemOpener, 'openItem'>,
  ) {}

  /** Suggestions that aren't in the basket yet. What the customer is allergic to comes last. */
  get items(): MenuItem[] {
    const { cartTotals, items, suggestedItems } = this.use
    const isAvoided = ({ menuItemLevels: [level] }: MenuItem) =>
      !!level && !!items.avoidedIn({ menuItemLevelId: level.id, modifierObjects: [] })?.length
    return suggestedItems
      .retrieve([...cartTotals.getItemQuantityMap().keys()])
      .toSorted((a, b) => Number(isAvoided(a)) - Number(isAvoided(b)))
  }

  priceOf({ displayPrice }: MenuItem): string {
    return displayPrice === undefined ? '' : shownPrice(this.use, this.store, displayPrice)
  }

  canAdd({ hidden }: MenuItem): boolean {
    return !hidden && !this.use.stores.isViewOnly(this.store)
  }

  /** Adds a dish at once, unless there is something to choose. */
  add(item: MenuItem): Promise<void> {
    return this.open(item, true)
  }

  async open(item: MenuItem, atOnce = false): Promise<void> {
    const added = await this.dishes.openItem({ kind: 'dish', item, atOnce, isUpsell: true })
    if (!added) return
    this.use.suggestedItems.removeItem(item)
    suggestFromCart(this.use)
  }
}

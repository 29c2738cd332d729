import { isOffered } from '../../catalogue/items/menuItemData'
import type { MenuItem } from '../../catalogue/records/menu'
import type { Store } from '../../catalogue/records/store'
import { Busy } from '../../foundation/screens/busy'
import type { Services } from '../../foundation/services'
import { capitalizeFirstLetter } from '../../foundation/values/text'
import { lineOf } from '../../ordering/cart/lineOf'
import { suggestFromCart } from '../../ordering/suggestFromCart'

type Uses = Pick<
  Services,
  | 'build'
  | 'cart'
  | 'cartTotals'
  | 'currency'
  | 'items'
  | 'menus'
  | 'notices'
  | 'stores'
  | 'suggestedItems'
  | 'texts'
>

/** Dishes that go well with the basket, and enter it with one tap. */
export class Suggestions {
  private readonly adding = new Busy()

  constructor(
    private readonly use: Uses,
    private readonly store: Store,
    /** For when the order is. */
    private readonly date: Date,
  ) {}

  /** What isn't in the basket yet. */
  get items(): MenuItem[] {
    const { cartTotals, suggestedItems } = this.use
    return suggestedItems.retrieve([...cartTotals.getItemQuantityMap().keys()])
  }

  priceOf({ displayPrice }: MenuItem): string {
    const { currency, pricesHidden } = this.store
    return pricesHidden || displayPrice === undefined ? '' : this.use.currency.format(displayPrice, currency)
  }

  /** One tap is enough: there is nothing to choose, and nobody's age to ask for. */
  canAdd(item: MenuItem, mostSizes = Infinity): boolean {
    if (item.menuItemLevels.filter(isOffered).length > mostSizes) return false
    const { alcoholABV, ageRestriction, hidden, priceByWeight } = item
    const choices = [...item.menuItemModifierGroups, ...item.menuItemModifierGroupsMultipleSelect]
    const isViewOnly = this.use.build.state.viewOnly || this.store.hasViewOnly
    return !(choices.length || alcoholABV || ageRestriction || hidden || priceByWeight || isViewOnly)
  }

  /** In its last size. A second tap while a warning shows adds nothing twice. */
  async add(item: MenuItem): Promise<void> {
    await this.adding.run(() => this.tryAdding(item))
  }

  private async tryAdding(item: MenuItem): Promise<void> {
    const start = { levelId: item.menuItemLevels.findLast(isOffered)?.id, isUpsell: true }
    const data = this.use.items.setupMenuItemData(item, this.store.id, start)
    const line = lineOf(data)
    if (!line || (this.use.items.allergicTo(data) && !(await this.warn(item)))) return
    this.use.cart.addToCart([line])
    suggestFromCart(this.use, this.date)
  }

  private warn({ name }: MenuItem): Promise<boolean> {
    const { notices, texts } = this.use
    return notices.confirm(
      texts.t('YOU_ARE_ALLERGIC_TO_INGREDIENTS_IN_NAME___', { name }),
      capitalizeFirstLetter(texts.t('ALLERGEN_WARNING')),
    )
  }
}

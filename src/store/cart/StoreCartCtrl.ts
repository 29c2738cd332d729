/*
 * Keeps the basket's count, total and quantities for a menu screen, and takes people on to the
 * basket. Counts of dishes come from the cart totals, while deals and the total come from the
 * priced cart. Starting takes up the basket and then prices it, and starting over goes through the
 * same steps after the lines are removed.
 */
import type { MenuItem } from '../../catalogue/records/menu'
import type { MealDeal } from '../../catalogue/records/promotions'
import type { LateItemOpener } from '../../customisation/LateItemOpener'
import { Busy } from '../../foundation/screens/Busy'
import { fetchLate } from '../../foundation/screens/fetchLate'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import { sumOf } from '../../foundation/values/lists'
import { takeUpBasket } from '../../ordering/cart/takeUpBasket'
import { PRICE_PROFILES } from '../../ordering/prices/priceProfiles'
import { CartPrices } from '../../ordering/prices/CartPrices'
import { PayingPurses } from '../../payment/PayingPurses'
import type { MenuScreen } from './goToBasket'
import { lessOf, openChosenDish, type ChosenDishScreen } from './lessOf'

/** What is in the basket while people look at dishes, and the way to it. */
export class StoreCartCtrl {
  readonly prices: CartPrices
  private readonly purses: PayingPurses
  private readonly proceeding = new Busy()

  constructor(
    private readonly use: Services,
    private readonly screen: Pick<Screen<'app.store'>, 'life'>,
    private readonly menu: MenuScreen & { readonly taps: Pick<LateItemOpener, 'openItem'> },
  ) {
    this.purses = new PayingPurses(use, menu.store.id)
    this.prices = new CartPrices(use, screen.life, {
      profile: PRICE_PROFILES[menu.kind],
      // Runs anew for each question, so purse ids that arrive later and a window that opens above
      // the menu are taken into account.
      question: () => (menu.isCovered ? null : { tesselWalletDatabaseIds: this.purses.ids }),
    })
  }

  get count(): number {
    return this.use.cartTotals.getNumberOfItems()
  }

  /** The total without what vouchers pay. Empty: it isn't shown. */
  get total(): string {
    const { buildings, currency } = this.use
    const { store } = this.menu
    const { byVoucher, state, total } = this.prices
    // With a total of 1200 and vouchers for 500, 700 is shown. If vouchers pay all 1200, the text
    // is empty, but a zero total without vouchers still shows.
    const amount = total.amount - byVoucher.amount
    const isHidden = store.pricesHidden || buildings.getCurrentBuilding().isFreeIssue
    if (isHidden || (byVoucher.count && !amount)) return ''
    if (state.isLate) return '…'
    // Without an answer from the backend, the total is an estimate.
    const about = state.phase === 'failed' ? '≈ ' : ''
    return about + currency.format(amount, store.currency)
  }

  quantityOf({ id }: MenuItem): number {
    return this.use.cartTotals.getItemQuantityMap().get(id) ?? 0
  }

  quantityOfDeal({ id }: MealDeal): number {
    return sumOf(this.dealsLike(id), ({ quantity }) => quantity)
  }

  async start(): Promise<void> {
    this.purses.ask()
    // Awaited before pricing, so that the prices are for the basket that was taken up. The purses
    // are only asked, not waited for.
    await takeUpBasket(this.use, this.menu.store.id, 'present')
    if (!this.screen.life.ended) void this.prices.price()
  }

  lessOf(item: MenuItem): Promise<void> {
    return lessOf(this.use, this.screen.life, item, this.chosenDishScreen)
  }

  async lessOfDeal(deal: MealDeal): Promise<void> {
    // A single deal with quantity 1 is taken out at once. With quantity 2, or with two entries of
    // the same deal, it isn't clear which one is meant, so the chosen ones are opened. Without
    // any, nothing happens.
    const [priced, ...others] = this.dealsLike(deal.id)
    if (priced && !others.length && priced.quantity === 1) this.prices.changeDeal(priced, -1)
    else if (priced)
      await openChosenDish(this.use, this.screen.life, { dealId: deal.id }, this.chosenDishScreen)
  }

  /**
   * Empties the basket, since its dishes belong to the menu of another day. Notes and other wishes stay, and so does
   * the order that is being changed.
   */
  async startOver(): Promise<void> {
    const { cart } = this.use
    cart.takeOut(cart.state.lines)
    await this.start()
  }

  /** Goes on to the basket, once even after two taps. */
  async proceed(): Promise<void> {
    await this.proceeding.run(() => this.goOn())
  }

  private dealsLike(dealId: number) {
    return this.prices.cart.mealDeals.filter(({ id }) => id === dealId)
  }

  private get chosenDishScreen(): ChosenDishScreen {
    // Read at the time of the tap, so the date and the store are the current ones.
    const { days, store, taps } = this.menu
    return { prices: this.prices, store, date: days.date, dishes: taps }
  }

  private async goOn(): Promise<void> {
    const module = await fetchLate(this.use, () => import('./goToBasket'))
    // The module may arrive after people have left, or not at all. In both cases nobody is moved
    // to another screen.
    if (!this.screen.life.ended) await module?.goToBasket(this.use, this.menu)
  }
}

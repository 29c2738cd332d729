import type { Store } from '../../catalogue/records/store'
import { handleInput } from '../../foundation/http/handleInput'
import { Busy } from '../../foundation/screens/busy'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import { openBasket } from '../../ordering/openBasket'
import { PRICE_PROFILES } from '../../ordering/prices/priceProfiles'
import { PriceSession } from '../../ordering/prices/priceSession'
import { suggestFromCart } from '../../ordering/suggestFromCart'

interface Host {
  readonly store: Store
  readonly days: { readonly date: Date }
}

/** What is in the basket while people look at the menu, and the way to it. */
export class StoreCartCtrl {
  readonly session: PriceSession
  private readonly handedBack
  private readonly proceeding = new Busy()

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.store'>,
    private readonly host: Host,
  ) {
    this.handedBack = use.backParams.getAllParams()
    use.backParams.clear()
    this.session = new PriceSession(use, screen.life, {
      profile: PRICE_PROFILES.store,
      question: () => ({}),
    })
  }

  get count(): number {
    return this.use.cartTotals.getNumberOfItems()
  }

  /** Without what vouchers pay. Empty where nobody is to see it. */
  get total(): string {
    const { buildings, currency } = this.use
    const { store } = this.host
    const { byVoucher, total } = this.session
    const amount = total.amount - byVoucher.amount
    const isHidden = store.pricesHidden || buildings.getCurrentBuilding().isFreeIssue
    return isHidden || (byVoucher.count && !amount) ? '' : currency.format(amount, store.currency)
  }

  async start(): Promise<void> {
    const { cart, savedBaskets } = this.use
    const { store } = this.host
    await savedBaskets.populateCartByStore(store.id)
    if (this.screen.life.ended) return
    if (!store.autoBundleMealDeal) cart.addMealDealIds([1])
    void this.session.price()
  }

  /** Two taps lead on once. */
  async proceed(): Promise<void> {
    await this.proceeding.run(() => this.goOn())
  }

  private async goOn(): Promise<void> {
    const { cartTotals, navigation, suggestedItems } = this.use
    const { store, days } = this.host
    suggestedItems.clear()
    suggestFromCart(this.use, days.date)
    const params = {
      storeId: store.id,
      orderNotes: handleInput(this.handedBack.orderNotes),
      eventDetails: this.handedBack.eventDetails ?? null,
      selectedDate: days.date.getTime(),
      hospitalitySavedOrderId: this.screen.params.hospitalitySavedOrderId,
    }
    const suggested = suggestedItems.retrieve([...cartTotals.getItemQuantityMap().keys()])
    if (suggested.length) await navigation.go('app.suggested-items', params)
    else await openBasket(this.use, params)
  }
}

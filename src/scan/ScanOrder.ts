import { reactive } from 'vue'
import { ORDER_TYPE } from '../catalogue/records/orderTypes'
import type { Store } from '../catalogue/records/store'
import type { Screen } from '../foundation/screens/screen'
import type { Services } from '../foundation/services'
import { confirmAllergies } from '../ordering/cart/allergyQuestions'
import { OpenOrder } from '../ordering/OpenOrder'
import { ownPrice } from '../ordering/prices/ownPrice'
import { PRICE_PROFILES } from '../ordering/prices/priceProfiles'
import { newDraft, type OrderDraft } from '../ordering/request/orderDraft'
import type { OrderScreen, PlacedOrder } from '../payment/orders/orderScreen'
import { Payer } from '../payment/orders/Payer'
import { pursesAt } from '../payment/pursesAt'
import type { Scanning } from '../customisation/scanning/Scanning'

/** What is special about paying for what somebody holds in their hands. */
export class ScanOrder implements OrderScreen {
  readonly kind = 'scan'
  readonly isAsap = true
  readonly step = null
  readonly life
  readonly order: OrderDraft
  readonly payer: Payer
  readonly prices
  readonly rewards
  readonly tenders
  readonly voucher
  readonly takesCodes = true
  /** The code that was last looked up at a till. */
  tillCode = ''

  constructor(
    private readonly use: Services,
    screen: Screen<'app.scan'>,
    readonly store: Store,
    private readonly shelf: { readonly isOpen: boolean; readonly scanning: Pick<Scanning, 'forget'> },
  ) {
    this.life = screen.life
    this.order = screen.remember(() => reactive(draftNow(store)))
    const open = new OpenOrder(use, this.life, store, this.order, {
      profile: PRICE_PROFILES.scan,
      loadPurses: () => pursesAt(use, store.id),
      question: () => (shelf.isOpen ? { useCutlery: false } : null),
      ownPrice: () => ownPrice(use, this.order.style),
      isAsap: () => true,
      isShelf: true,
    })
    ;({ prices: this.prices, rewards: this.rewards, tenders: this.tenders, voucher: this.voucher } = open)
    this.payer = new Payer(use, this)
  }

  get blocked(): object | null {
    const { prices, tenders } = this
    const isPriced = prices.state.phase === 'priced' && tenders.state.isSettled
    const { isOverLimit } = prices.state
    return isPriced && !isOverLimit ? null : { isPriced, isOverLimit }
  }

  chooseStyle(style: number): void {
    this.use.cart.wish({ style })
    this.order.style = style
  }

  reprice(): void {
    void this.prices.price()
  }

  /** Asks about allergies, which may be newer than the basket. */
  mayOrder(): Promise<boolean> {
    // A dish whose code is still being looked up would come too late to be paid.
    this.shelf.scanning.forget()
    return confirmAllergies(this.use)
  }

  showOrder(placed: PlacedOrder): void {
    const { navigation } = this.use
    const replace = { replace: true }
    if (placed && typeof placed === 'object')
      void navigation.go('app.latest-order', { orderId: placed.id }, replace)
    else void navigation.go(placed ? 'app.before-home' : 'app.latest-order', {}, replace)
  }
}

/** A draft that is always for now, since vouchers and rewards depend on the time. */
const draftNow = (store: Store): OrderDraft => ({
  ...newDraft(store, ORDER_TYPE.scanAndGo),
  get time() {
    return Date.now()
  },
})

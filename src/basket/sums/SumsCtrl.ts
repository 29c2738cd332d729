import type { Store } from '../../catalogue/records/store'
import type { Services } from '../../foundation/services'
import type { CartPrices } from '../../ordering/prices/CartPrices'
import type { GiftsCtrl } from './GiftsCtrl'
import { PRICE_PROFILES } from '../../ordering/prices/priceProfiles'
import { sumRows, type Sum } from '../../ordering/prices/sumRows'

const MOST_IN_FOOT = 5

/** What the order comes to, in words. */
export class SumsCtrl {
  constructor(
    private readonly use: Services,
    private readonly store: Store,
    private readonly prices: CartPrices,
    private readonly gifts: GiftsCtrl,
  ) {}

  get hasFailed(): boolean {
    return this.prices.state.phase === 'failed'
  }

  /** Whether the price of the basket, as it is now, is still to come. */
  get isAwaited(): boolean {
    const { state, total } = this.prices
    return (total.isEstimate && !this.hasFailed) || state.isLate
  }

  /** What the total is made of. Without a price there are no rows: the last ones don't add up to the estimate. */
  get rows(): Sum[] {
    const { store, use } = this
    const credit = use.credit.state.balance ?? 0
    const context = { store, credit, profile: PRICE_PROFILES.basket, texts: use.texts }
    return this.hasFailed ? [] : sumRows(this.prices.cart, context)
  }

  /** Whether there are too many rows for the foot of the screen. They stand below the dishes then. */
  get isLong(): boolean {
    return this.rows.length > MOST_IN_FOOT
  }

  get calories(): string {
    const { currency, customer, texts } = this.use
    const { calories } = this.prices.cart
    const isShown = customer.load()?.showCalories && calories && !this.hasFailed
    return isShown ? `${currency.formatCount(calories)} ${texts.t('KCAL')}` : ''
  }

  /** Vouchers pay for deals, and money for the rest. */
  get total(): string {
    const { byVoucher, total } = this.prices
    const { donation, tip } = this.gifts
    const amount = total.amount + donation + tip - byVoucher.amount
    if (!byVoucher.count) return this.gifts.money(amount)
    const vouchers = this.use.texts.message('_NUM__VOUCHERS_V2', { num: byVoucher.count })
    return amount ? `${this.gifts.money(amount)} & ${vouchers}` : vouchers
  }
}

import { computed, shallowReactive } from 'vue'
import { openChoices } from '../../foundation/screens/choose'
import type { Lifetime } from '../../foundation/screens/lifetime'
import type { Services } from '../../foundation/services'
import {
  openOrderMethodFilter,
  openPriceRangeFilter,
  openRatingFilter,
  ratingText,
} from '../../home/stores/filters/filterWindows'
import { narrowsPrices, priceRangeText } from '../../home/stores/filters/priceRange'
import type { Trade } from '../../orders/records/trade'
import type { ReceiptHistory } from '../ReceiptHistory'
import { dateRangeText, proposedDates } from './dateRange'
import DateRangeSheet from './DateRangeSheet.vue'
import { filterChoices, passesFilters, type ReceiptFilters } from './receiptFilters'

type Uses = Pick<Services, 'currency' | 'platform' | 'stores' | 'texts'>

/** The chips above the receipts. */
export class ReceiptFilterCtrl {
  readonly state = shallowReactive<ReceiptFilters>({
    orderMethod: '',
    outlets: [],
    minimumRating: 0,
    amounts: null,
  })
  readonly choices = computed(() => {
    const { orderMethods, ...others } = filterChoices(this.history.state.known, this.amountOf)
    const named = orderMethods.map(({ id, text }) => ({ id, name: this.use.texts.t(text) }))
    return { ...others, orderMethods: named }
  })

  constructor(
    private readonly use: Uses,
    private readonly life: Lifetime,
    private readonly history: ReceiptHistory,
  ) {}

  get isFiltering(): boolean {
    const { amounts, minimumRating, orderMethod, outlets } = this.state
    return !!(this.history.state.dates || amounts || minimumRating || orderMethod || outlets.length)
  }

  get dateRangeFilterLabel(): string {
    const { dates } = this.history.state
    return dates ? dateRangeText(dates) : this.use.texts.t('DATE')
  }

  get orderMethodFilterLabel(): string {
    const chosen = this.choices.value.orderMethods.find(({ id }) => id === this.state.orderMethod)
    return chosen?.name ?? this.use.texts.t('ORDER_METHOD')
  }

  get ratingsFilterLabel(): string {
    return ratingText(this.use, this.state.minimumRating)
  }

  get priceRangeFilterLabel(): string {
    const { amounts } = this.state
    return amounts ? priceRangeText(amounts, this.symbol) : this.use.texts.t('AMOUNT')
  }

  passes(trade: Trade): boolean {
    return passesFilters(trade, this.state, this.amountOf)
  }

  async openDateRangeFilterModal(): Promise<void> {
    const dates = this.history.state.dates ?? proposedDates(new Date())
    const chosen = await this.life.openOne(() => this.use.platform.windows.open(DateRangeSheet, { dates }))
    if (chosen !== undefined) await this.history.showDates(chosen)
  }

  async onOrderMethodChange(): Promise<void> {
    const { orderMethods } = this.choices.value
    const chosen = await this.life.openOne(() =>
      openOrderMethodFilter(this.use, orderMethods, this.state.orderMethod),
    )
    if (chosen) this.state.orderMethod = chosen[0] ?? ''
  }

  async onOutletChange(): Promise<void> {
    const choices = this.choices.value.outlets.map((name) => ({ id: name, name }))
    const question = { title: this.use.texts.t('OUTLET'), choices, chosen: this.state.outlets, many: true }
    this.state.outlets =
      (await this.life.openOne(() => openChoices(this.use, question))) ?? this.state.outlets
  }

  async openRatingsFilterModal(): Promise<void> {
    const { minimumRating } = this.state
    this.state.minimumRating =
      (await this.life.openOne(() => openRatingFilter(this.use, minimumRating))) ?? minimumRating
  }

  async openPriceRangeFilterModal(): Promise<void> {
    const { most } = this.choices.value
    const range = this.state.amounts ?? { lower: 0, upper: most }
    const question = { range, most, symbol: this.symbol }
    const chosen = await this.life.openOne(() => openPriceRangeFilter(this.use, question))
    if (chosen) this.state.amounts = narrowsPrices(chosen, most) ? chosen : null
  }

  /** That of the site. */
  private get buildingCurrency(): string {
    return this.use.stores.getStores().at(-1)?.currency ?? 'usd'
  }

  private get symbol(): string {
    return this.use.currency.getCurrencyMap()[this.buildingCurrency] ?? ''
  }

  private readonly amountOf = ({ amountChargedToCustomer }: Trade): number =>
    this.use.currency.unitsOf(amountChargedToCustomer ?? 0, this.buildingCurrency)
}

import { computed, shallowReactive } from 'vue'
import { chooseOne, openLate } from '../../foundation/screens/fetchWindow'
import type { Lifetime } from '../../foundation/screens/lifetime'
import type { Services } from '../../foundation/services'
import { orderMethodQuestion } from '../../outlets/filters/orderMethodQuestion'
import { narrowsPrices, priceRangeText } from '../../outlets/filters/priceRange'
import { ratingText } from '../../outlets/filters/ratingText'
import type { Trade } from '../../orders/records/trade'
import type { ReceiptHistory } from '../ReceiptHistory'
import { dateRangeText, proposedDates } from './dateRange'
import { filterChoices, passesFilters, type ReceiptFilters } from './receiptFilters'

type Uses = Pick<Services, 'currency' | 'notices' | 'platform' | 'stores' | 'texts'>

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
    const chosen = await openLate(this.use, this.life, () => import('./DateRangeSheet.vue'), { dates })
    if (chosen !== undefined) await this.history.showDates(chosen)
  }

  async onOrderMethodChange(): Promise<void> {
    const { state, use } = this
    const question = orderMethodQuestion(use, this.choices.value.orderMethods, state.orderMethod)
    state.orderMethod = (await chooseOne(use, this.life, question)) ?? state.orderMethod
  }

  async onOutletChange(): Promise<void> {
    const { life, state, use } = this
    const choices = this.choices.value.outlets.map((name) => ({ id: name, name }))
    const question = { title: use.texts.t('OUTLET'), choices, chosen: state.outlets, many: true }
    const load = () => import('../../foundation/widgets/ChoiceSheet.vue')
    state.outlets = (await openLate(use, life, load, question)) ?? state.outlets
  }

  async openRatingsFilterModal(): Promise<void> {
    const { life, state, use } = this
    const { minimumRating: minimum } = state
    const load = () => import('../../outlets/filters/RatingSheet.vue')
    state.minimumRating = (await openLate(use, life, load, { minimum })) ?? minimum
  }

  async openPriceRangeFilterModal(): Promise<void> {
    const { life, state, symbol, use } = this
    const { most } = this.choices.value
    const range = state.amounts ?? { lower: 0, upper: most }
    const load = () => import('../../outlets/filters/PriceRangeSheet.vue')
    const chosen = await openLate(use, life, load, { range, most, symbol })
    if (chosen) state.amounts = narrowsPrices(chosen, most) ? chosen : null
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

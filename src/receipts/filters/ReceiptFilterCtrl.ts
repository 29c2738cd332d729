/*
 * Keeps the receipt filters, words their chips and opens the sheets that set them. Dates go
 * another way than the rest: they live in the history's state and make it ask the backend anew,
 * while the others sit in `state` and only sift what has been loaded, through `passes`.
 */
import { computed, shallowReactive } from 'vue'
import { openLate } from '../../foundation/screens/fetchLate'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import {
  chooseOrderMethod,
  chooseRating,
  orderMethodText,
  ratingText,
} from '../../outlets/filters/commonFilters'
import { narrowsPrices, priceRangeText } from '../../outlets/filters/priceRange'
import type { Trade } from '../../orders/records/trade'
import type { ReceiptHistory } from '../ReceiptHistory'
import { dateRangeText, proposedDates } from './dateRange'
import { passesReceiptFilters, receiptFilterChoices, type ReceiptFilters } from './receiptFilters'

/**
 * With these values every order passes. A function, so that each call gives a reactive object of
 * its own.
 */
export const noFilters = () =>
  shallowReactive<ReceiptFilters>({
    orderMethod: '',
    outlets: [],
    minimumRating: 0,
    amounts: null,
  })

/** The chips above the receipts. */
export class ReceiptFilterCtrl {
  readonly choices = computed(() => {
    // Taken from `known`, because choosing dates empties `receipts` and the choices would go with
    // it.
    const { orderMethods, ...others } = receiptFilterChoices(this.history.state.known, this.amountOf)
    const named = orderMethods.map(({ id, text }) => ({ id, name: this.use.texts.t(text) }))
    return { ...others, orderMethods: named }
  })

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly history: ReceiptHistory,
    readonly state: ReceiptFilters,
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
    return orderMethodText(this.use, this.choices.value.orderMethods, this.state)
  }

  get ratingsFilterLabel(): string {
    return ratingText(this.use, this.state)
  }

  get priceRangeFilterLabel(): string {
    const { amounts } = this.state
    return amounts ? priceRangeText(amounts, this.symbol) : this.use.texts.t('AMOUNT')
  }

  passes(trade: Trade): boolean {
    return passesReceiptFilters(trade, this.state, this.amountOf)
  }

  async openDateRangeFilterModal(): Promise<void> {
    // Without dates, the sheet starts from a proposal, which takes effect only once it is chosen.
    const dates = this.history.state.dates ?? proposedDates(new Date())
    const chosen = await openLate(this.use, this.life, () => import('./DateRangeSheet.vue'), { dates })
    // `undefined` means that nothing was chosen and keeps the list. `null` is a choice: it lifts
    // the dates and loads orders of all times.
    if (chosen !== undefined) await this.history.showDates(chosen)
  }

  onOrderMethodChange(): Promise<void> {
    return chooseOrderMethod(this.use, this.life, this.choices.value.orderMethods, this.state)
  }

  async onOutletChange(): Promise<void> {
    const { life, state, use } = this
    // The name doubles as id, so the chosen ids can be compared directly with the places of an
    // order.
    const choices = this.choices.value.outlets.map((name) => ({ id: name, name }))
    const question = { title: use.texts.t('OUTLET'), choices, chosen: state.outlets, many: true }
    const load = () => import('../../foundation/widgets/ChoiceSheet.vue')
    // Without an answer the earlier choice stays; an empty list is an answer and turns the filter
    // off.
    state.outlets = (await openLate(use, life, load, question)) ?? state.outlets
  }

  openRatingsFilterModal(): Promise<void> {
    return chooseRating(this.use, this.life, this.state)
  }

  async openPriceRangeFilterModal(): Promise<void> {
    const { life, state, symbol, use } = this
    const { most } = this.choices.value
    const range = state.amounts ?? { lower: 0, upper: most }
    const load = () => import('../../outlets/filters/PriceRangeSheet.vue')
    const chosen = await openLate(use, life, load, { range, most, symbol })
    // A range that narrows nothing is kept as null, so the chip shows its plain name and
    // `isFiltering` doesn't count it.
    if (chosen) state.amounts = narrowsPrices(chosen, most) ? chosen : null
  }

  /** The site's currency. */
  private get buildingCurrency(): string {
    // The last store in the list decides; before any is there, 'usd' stands in.
    return this.use.stores.getStores().at(-1)?.currency ?? 'usd'
  }

  private get symbol(): string {
    return this.use.currency.getCurrencyMap()[this.buildingCurrency] ?? ''
  }

  /**
   * An arrow function, because it is handed on bare and would lose `this` as a method. `choices`
   * is declared earlier but reads it only when evaluated. A missing amount counts as 0.
   */
  private readonly amountOf = ({ amountChargedToCustomer }: Trade): number =>
    this.use.currency.unitsOf(amountChargedToCustomer ?? 0, this.buildingCurrency)
}

import { reactive } from 'vue'
import { builtInCurrencies, type CurrencyEntry, type Positioning } from './values/currencies'
import { formatAmount, formatNumber, type Separators } from './values/money'
import type { Services } from './services'
import { directionOf } from './texts/pageLanguage'
import { aNumber, aText, each, listOrNothing, recordOf, type Reader } from './values/reader'

/** An entry of `/currency/list`. A field that is missing changes nothing; an empty one counts as told in `apply`. */
export interface CurrencyOverride {
  code?: string | null
  symbol?: string | null
  positioning?: Positioning | null
  lowestDenominationRatio?: number | null
  minorUnit?: number | null
  stripeMinimumCharge?: number | null
}

function tableOf<Field extends keyof CurrencyEntry>(field: Field): Record<string, CurrencyEntry[Field]> {
  return Object.fromEntries(Object.entries(builtInCurrencies).map(([code, entry]) => [code, entry[field]]))
}

/** A reader that takes null for `empty`: in other records, null says nothing. */
const orEmpty = <Value>(reader: Reader<Value>, empty: Value): Reader<Value> => ({
  read: (value) => (value === null ? empty : reader.read(value)),
})

const overridesReader = listOrNothing(
  recordOf<CurrencyOverride>({
    ...each(orEmpty(aText, ''), 'code?', 'symbol?', 'positioning?'),
    ...each(orEmpty(aNumber, 0), 'lowestDenominationRatio?', 'minorUnit?', 'stripeMinimumCharge?'),
  }),
)

/**
 * Marks that work like `<bdi>` around the text between them: among words from right to left, the symbol would change
 * sides.
 */
const [ISOLATE, END_OF_ISOLATE] = ['\u2068', '\u2069']

/** Knows how amounts of each currency are shown. Codes are lower-case ISO codes. */
export class CurrencyService {
  /** The signs in every amount and number on a screen. */
  readonly separators: Separators = reactive({ decimal: '.', group: ',' })
  /** Screens hold these very tables, and so see what the backend changes later. */
  private readonly tables = reactive({
    symbol: tableOf('symbol'),
    positioning: tableOf('positioning'),
    lowestDenominationRatio: tableOf('lowestDenominationRatio'),
    decimalPlaces: tableOf('decimalPlaces'),
    minimumCharge: tableOf('minimumCharge'),
  })

  constructor(private readonly use: Services) {}

  getCurrencyMap(): Readonly<Record<string, string>> {
    return this.tables.symbol
  }

  getCurrencyPositioning(): Readonly<Record<string, Positioning>> {
    return this.tables.positioning
  }

  getDecimalPlaces(): Readonly<Record<string, number>> {
    return this.tables.decimalPlaces
  }

  getLowestDenominationRatios(): Readonly<Record<string, number>> {
    return this.tables.lowestDenominationRatio
  }

  getStripeMinimumCharges(): Readonly<Record<string, number>> {
    return this.tables.minimumCharge
  }

  setCurrencyPositioning(code: string, positioning: string): void {
    if (!code || (positioning !== 'prefix' && positioning !== 'suffix')) return
    this.tables.positioning[code] = positioning
  }

  setSeparators(separators: Separators): void {
    Object.assign(this.separators, separators)
  }

  /** An amount of the lowest denomination as people read it: 1234 in `gbp` is £12.34. */
  format(amount: number, code: string): string {
    const { symbol, decimalPlaces } = this.tables
    const { language } = this.use.texts.state
    const text = formatAmount(amount / this.ratio(code), {
      symbol: symbol[code] ?? '$',
      decimalPlaces: decimalPlaces[code] ?? 2,
      language,
      separators: this.separators,
    })
    return directionOf(language) === 'rtl' ? ISOLATE + text + END_OF_ISOLATE : text
  }

  /** A plain number as the site's country writes it. */
  formatCount(count: number, decimalPlaces?: number): string {
    return formatNumber(count, this.separators, decimalPlaces)
  }

  /** The amount of a value that somebody typed in units: 12.34 in `gbp` is 1234. */
  amountOf(units: number, code: string): number {
    return Math.round(units * this.ratio(code))
  }

  /** The units of an amount, for payment providers that count in them. */
  unitsOf(amount: number, code: string): number {
    return amount / this.ratio(code)
  }

  /** Takes the backend's currencies over the built-in ones. */
  async fetchCurrencies(): Promise<CurrencyOverride[]> {
    const url = `${this.use.build.getServerUrl()}/currency/list`
    const reply = await this.use.http.cached(url, overridesReader)
    for (const override of reply ?? []) this.apply(override)
    return reply ?? []
  }

  private ratio(code: string): number {
    return this.tables.lowestDenominationRatio[code] ?? 100
  }

  private apply(override: CurrencyOverride): void {
    const { code, symbol, positioning, lowestDenominationRatio, minorUnit, stripeMinimumCharge } = override
    if (!code) return
    if (symbol !== undefined) this.tables.symbol[code] = symbol || ''
    if (positioning !== undefined) this.tables.positioning[code] = positioning || 'prefix'
    if (lowestDenominationRatio !== undefined)
      this.tables.lowestDenominationRatio[code] = lowestDenominationRatio || 1
    if (minorUnit !== undefined) this.tables.decimalPlaces[code] = minorUnit || 0
    if (stripeMinimumCharge !== undefined) this.tables.minimumCharge[code] = stripeMinimumCharge || 0
  }
}

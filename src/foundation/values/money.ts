import type { Positioning } from './currencies'

export interface Separators {
  decimal: string
  group: string
}

interface Look {
  symbol: string
  decimalPlaces: number
  /** Decides the side of the symbol and the size of the groups. */
  language: string
  /** Separators of the store's country. */
  separators: Separators
}

const patterns = new Map<string, Intl.NumberFormat>()

/** Making a format takes longer than using it a hundred times, and menus show a thousand prices. */
function patternOf(language: string, decimalPlaces: number): Intl.NumberFormat {
  const key = `${language} ${decimalPlaces}`
  const pattern =
    patterns.get(key) ??
    new Intl.NumberFormat(language, {
      style: 'currency',
      currency: 'EUR',
      useGrouping: true,
      // The digits of the times and counts beside it, in every language.
      numberingSystem: 'latn',
      minimumFractionDigits: decimalPlaces,
      maximumFractionDigits: decimalPlaces,
    })
  patterns.set(key, pattern)
  return pattern
}

/** A plain number; without decimal places, with those that it has. */
export function formatNumber(count: number, { decimal, group }: Separators, decimalPlaces?: number): string {
  const text = decimalPlaces === undefined ? String(count) : count.toFixed(decimalPlaces)
  const [whole = '', fraction] = text.split('.')
  const grouped = whole.replaceAll(/\B(?=(?:\d{3})+$)/g, group)
  return fraction ? grouped + decimal + fraction : grouped
}

/**
 * English amounts are written without the browser's help: it takes long to load what it knows of languages, just when
 * the first screen shows its prices.
 */
const ENGLISH = 'en'

/** Screen readers pass over a hyphen. */
const MINUS = '−'

/** A number of units with the currency's symbol. */
export function formatAmount(units: number, { symbol, decimalPlaces, language, separators }: Look): string {
  if (language === ENGLISH)
    return `${units < 0 ? MINUS : ''}${symbol}${formatNumber(Math.abs(units), separators, decimalPlaces)}`
  const signs: Record<string, string> = { currency: symbol, minusSign: MINUS, ...separators }
  const parts = patternOf(language, decimalPlaces).formatToParts(units)
  const text = parts.map(({ type, value }) => signs[type] ?? value).join('')
  // Some symbols end in a blank, and some languages write one there themselves.
  return text.replace(/\s+(?=\s)/g, '').trim()
}

/** The side on which a language writes the euro's symbol. */
export function euroPositioning(language: string): Positioning {
  if (language === ENGLISH) return 'prefix'
  const [first] = patternOf(language, 2).formatToParts(1)
  return first?.type === 'currency' ? 'prefix' : 'suffix'
}

/** "1,000" and "1.234.567", but not "0.125": before exactly three last digits, a sign parts thousands. */
const inThousands = /^\s*[1-9]\d{0,2}(?:[.,\s'’]\d{3})+(?!\d)/

/** What somebody typed in whole units, in the lowest ones, of which `ratio` make a whole. Null: no number. */
export function typedAmount(text: string, ratio: number): number | null {
  // Dinars have three decimal places: there, such a sign parts these.
  const plain = ratio > 100 ? text : text.replace(inThousands, (whole) => whole.replaceAll(/\D/g, ''))
  const units = Number.parseFloat(plain.replace(',', '.'))
  return Number.isNaN(units) ? null : Math.max(Math.round(units * ratio), 0)
}

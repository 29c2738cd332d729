/** Prices in whole units of the currency. People set each by itself, so `lower` may be the higher one. */
export interface PriceRange {
  lower: number
  upper: number
}

/** The range as its chip shows it. */
export const priceRangeText = ({ lower, upper }: PriceRange, symbol: string): string =>
  `${symbol}${lower} - ${symbol}${upper}`

/** Whether the range leaves out any prices. */
export const narrowsPrices = ({ lower, upper }: PriceRange, most: number): boolean =>
  Math.min(lower, upper) !== 0 || Math.max(lower, upper) !== most

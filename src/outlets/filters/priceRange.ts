/** Prices in whole units of the currency. The two bounds are set apart from each other and may have changed places. */
export interface PriceRange {
  lower: number
  upper: number
}

/** The range as the chip says it that opens the window. */
export const priceRangeText = ({ lower, upper }: PriceRange, symbol: string): string =>
  `${symbol}${lower} - ${symbol}${upper}`

/** Whether prices are left out. From one end of the scale to the other none are, whichever bound stands where. */
export const narrowsPrices = ({ lower, upper }: PriceRange, most: number): boolean =>
  Math.min(lower, upper) !== 0 || Math.max(lower, upper) !== most

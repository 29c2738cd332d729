import { builtInCurrencies } from '../src/foundation/values/currencies'

/** A sum as people read it; it comes in the lowest unit. */
export const sumText = (amount: number, currency: string): string => {
  const { lowestDenominationRatio = 100 } = builtInCurrencies[currency.toLowerCase()] ?? {}
  return (amount / lowestDenominationRatio).toLocaleString('en-GB', { style: 'currency', currency })
}

import { builtInCurrencies } from '../src/foundation/values/currencies'

/** A sum in the lowest unit, for people. */
export const sumText = (amount: number, currency: string): string => {
  const { lowestDenominationRatio = 100 } = builtInCurrencies[currency.toLowerCase()] ?? {}
  return (amount / lowestDenominationRatio).toLocaleString('en-GB', { style: 'currency', currency })
}

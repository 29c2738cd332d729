/** Strength of a drink in words; empty for all without alcohol. */
export function strengthText(drink: { alcoholABV?: number; alcoholUnit?: number | null }): string {
  const { alcoholABV, alcoholUnit } = drink
  if (!alcoholABV) return ''
  const strength = `${(alcoholABV * 100).toFixed(1)}% ABV`
  return alcoholUnit ? `${strength}, ${alcoholUnit.toFixed(2)} units` : strength
}

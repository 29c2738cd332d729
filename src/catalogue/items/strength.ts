/** How strong a drink is; empty for all others. */
export function strengthText(drink: { alcoholABV?: number; alcoholUnit?: number | null }): string {
  const { alcoholABV, alcoholUnit } = drink
  if (!alcoholABV) return ''
  const strength = `${(alcoholABV * 100).toFixed(1)}% ABV`
  return alcoholUnit ? `${strength}, ${alcoholUnit.toFixed(2)} units` : strength
}

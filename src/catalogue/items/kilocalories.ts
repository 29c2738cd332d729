import type { EnergyLevel } from '../records/menu'

const KILOJOULES = 4.184

/** Kilocalories of the first row whose amount is usable; null when nothing is known. */
export function kilocalories(
  rows: readonly EnergyLevel[],
  isUsable: (amount: number) => boolean = (amount) => amount >= 0,
): number | null {
  const amountIn = (unit: string): number | null =>
    rows.find((row) => row.unit === unit && typeof row.amount === 'number' && isUsable(row.amount))?.amount ??
    null
  const kilojoules = amountIn('Kjoules')
  return amountIn('Kcal') ?? (kilojoules === null ? null : kilojoules / KILOJOULES)
}

import type { MenuItem } from '../../catalogue/records/menu'
import { calculateWeightInGrams } from '../../foundation/values/measures'

/** The weight on a scale's label, box or plate included. */
export interface ScaleLabel {
  /** Above 0. */
  amount: number
  /** Unit on the label; null: the one in which the dish is sold. */
  unit: string | null
}

/** The most that somebody weighs, in any unit. */
export const HEAVIEST = 100_000

/** The weight in a text; null: it has no number. */
export function readWeight(text: string): ScaleLabel | null {
  const amount = Number(withPoints(text).replace(/[^\d.]/g, ''))
  const [, unit = null] = /[\d\s](lb|kg|oz|g)$/.exec(text.trim()) ?? []
  return amount ? { amount, unit } : null
}

/** The weight on a scale's label; null: the text could be something else, or no scale shows such a weight. */
export function readScaleLabel(text: string): ScaleLabel | null {
  const isLabel = /^(weight)?\s*[\d.]+\s*\D*$/.test(withPoints(text.trim()))
  const label = isLabel ? readWeight(text) : null
  return label && label.amount <= HEAVIEST ? label : null
}

export function gramsOnScale({ amount, unit }: ScaleLabel, { menuItemLevels }: MenuItem): number {
  return calculateWeightInGrams(amount, null, unit ?? menuItemLevels[0]?.netWeightUnit)
}

const withPoints = (text: string) => text.replaceAll(',', '.')

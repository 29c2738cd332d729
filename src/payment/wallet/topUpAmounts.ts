import type { Building } from '../../buildings/building'

type Settings = Partial<Pick<Building, 'incrementTopUpAmount' | 'maximumTopUpAmount' | 'minimumTopUpAmount'>>

export interface TopUpAmounts {
  /** Amounts that can be paid in. */
  amounts: readonly number[]
  /** Balances below which a top-up may come by itself. */
  thresholds: readonly number[]
}

/** Length of the longest list that still helps people. */
const MOST = 100

/** Amounts that a site offers, in the lowest unit. */
export function topUpAmounts(site: Settings): TopUpAmounts {
  const minimum = Math.max(site.minimumTopUpAmount || 500, 0)
  const maximum = Math.max(site.maximumTopUpAmount || 10_000, minimum)
  const step = Math.max(site.incrementTopUpAmount || 500, 1)
  const amounts = Math.min(Math.floor((maximum - minimum) / step) + 1, MOST)
  const thresholds = Math.max(20, Math.min(Math.floor(minimum / step), MOST))
  return {
    amounts: Array.from({ length: amounts }, (_, place) => minimum + place * step),
    thresholds: Array.from({ length: thresholds }, (_, place) => (place + 1) * step),
  }
}

/** The amount that most people want. */
export const usualAmount = ({ amounts }: Pick<TopUpAmounts, 'amounts'>): number => amounts[2] ?? amounts[0]!

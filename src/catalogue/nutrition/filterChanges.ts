import { toggled } from '../../foundation/values/lists'
import type { FilterChange, MenuFilters } from './MenuFilterService'

/** Names of the filters that are lists of choices. */
export type ChoiceFilter = 'allergens' | 'dietary' | 'cuisines'
export type LimitedNutrient = keyof MenuFilters['nutrientThreshold']

export const withChoice =
  (filter: ChoiceFilter, id: string, chosen: boolean): FilterChange =>
  (filters) => {
    const all = toggled(filters[filter], id, chosen)
    // The order is that of the backend's answer: nothing changes its place then.
    return { [filter]: all.toSorted((one, other) => Number(one) - Number(other)) }
  }

export const withNutrientLimit =
  (nutrient: LimitedNutrient, grams: number): FilterChange =>
  ({ nutrientThreshold }) => ({ nutrientThreshold: { ...nutrientThreshold, [nutrient]: grams } })

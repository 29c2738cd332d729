import type { FilterChange, MenuFilters } from './MenuFilterService'

/** Filters by a list of choices. */
export type ChoiceFilter = 'allergens' | 'dietary' | 'cuisines'
export type Nutrient = keyof MenuFilters['nutrientThreshold']

export const withChoice =
  (filter: ChoiceFilter, id: string, chosen: boolean): FilterChange =>
  (filters) => {
    const others = filters[filter].filter((one) => one !== id)
    // As they come back from the backend: nothing changes its place then.
    const all = chosen ? [...others, id] : others
    return { [filter]: all.toSorted((one, other) => Number(one) - Number(other)) }
  }

export const withNutrientLimit =
  (nutrient: Nutrient, grams: number): FilterChange =>
  ({ nutrientThreshold }) => ({ nutrientThreshold: { ...nutrientThreshold, [nutrient]: grams } })

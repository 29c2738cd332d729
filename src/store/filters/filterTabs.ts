/*
 * Builds the tabs of the filter window from what the menu offers, how often each option occurs,
 * and the known labels. Each tab carries either choices or limits. A tab that the menu gives no
 * reason for is left out, so the result may be as short as the calories alone.
 */
import type { FilterCounts, FilterOffer } from '../../catalogue/menu/filterChoices'
import type { ChoiceFilter } from '../../catalogue/nutrition/filterChanges'
import type { Allergen, CuisineLabel, DietaryLabel } from '../../catalogue/records/nutrition'
import type { Choice } from '../../foundation/screens/choose'
import type { TextKey } from '../../foundation/texts/keys'
import { calorieLimit, carbonLimit, nutrientLimit, type Limit } from './limits'

interface FilterOption extends Choice {
  /** How many sizes on the menu have what the option names. */
  count: number
  /** The file below `<imgUrl>/allergens/`. */
  photoFilename?: string | null
}

/** One kind of filter: choices, or limits. */
export interface FilterTab {
  title: TextKey
  heading: TextKey
  choices?: {
    filter: ChoiceFilter
    /** What it means to choose an option. */
    meaning?: TextKey
    search: TextKey
    options: readonly FilterOption[]
  }
  /**
   * Set instead of `choices`: the tabs built below have one of the two, not both.
   */
  limits?: readonly Limit[]
}

interface Known {
  offer: FilterOffer
  counts: FilterCounts
  allergens: readonly Allergen[]
  dietaryLabels: readonly DietaryLabel[]
  cuisineLabels: readonly CuisineLabel[]
  isGermanyStore: boolean
}

/** What a store's menu can be narrowed by. */
export function filterTabs({ offer, counts, isGermanyStore, ...known }: Known): readonly FilterTab[] {
  const allergens: FilterTab = {
    title: 'ALLERGENS',
    heading: 'FILTER_BY_ALLERGEN',
    choices: {
      filter: 'allergens',
      meaning: 'FREE_FROM',
      search: 'SEARCH_FOR_ALLERGENS',
      options: known.allergens.map(optionWith(counts.allergens)),
    },
  }
  // Only labels that the menu names are listed. One that is named but counted nowhere stays, with
  // a count of 0.
  const dietary: FilterTab = {
    title: 'DIETARY_LABELS',
    heading: 'FILTER_BY_DIETARY_LABEL',
    choices: {
      filter: 'dietary',
      meaning: 'ONLY_SHOW_IF',
      search: 'SEARCH_FOR_DIETARY_LABELS',
      options: known.dietaryLabels
        .filter(({ id }) => offer.dietaryIds.has(id))
        .map(optionWith(counts.dietary)),
    },
  }
  // Has no `meaning`, unlike the two tabs above.
  const cuisines: FilterTab = {
    title: 'CUISINES',
    heading: 'FILTER_BY_CUISINE',
    choices: {
      filter: 'cuisines',
      search: 'SEARCH_FOR_CUISINES',
      options: known.cuisineLabels.map(optionWith(counts.cuisines)),
    },
  }
  const limits = (title: TextKey, heading: TextKey, ...all: Limit[]): FilterTab => ({
    title,
    heading,
    limits: all,
  })
  // In kilograms, whatever the country; `carbonLimit` converts it. At 0 the slider would have no
  // range, so the tab is dropped.
  const heaviest = counts.maxCarbonFootprint
  // The order here is the order of the tabs. A condition that fails leaves `false` in the list,
  // which the filter at the end removes. That is why the nutrients are tested with `length > 0`: a
  // bare `length` would leave a 0 that gets past the filter.
  return [
    offer.allergens && allergens,
    offer.dietary && dietary,
    limits('CALORIES', 'SET_MAXIMUM_CALORIE_VALUE', calorieLimit),
    offer.cuisines && cuisines,
    heaviest > 0 &&
      limits('CARBON_FOOTPRINT', 'SET_MAXIMUM_CARBON_FOOTPRINT_VALUE', carbonLimit(heaviest, isGermanyStore)),
    offer.nutrients.length > 0 &&
      limits('NUTRIENTS', 'SET_MAXIMUM_NUTRIENTS_VALUE', ...offer.nutrients.map(nutrientLimit)),
  ].filter((tab) => tab !== false)
}

/**
 * Takes the counts first, so that the result can go straight into `map`. Ids become text, as the
 * filters store them: id 7 with a count of 3 gives '7' and 3, and an id without a count gives 0.
 */
const optionWith =
  (counts: ReadonlyMap<number, number>) =>
  ({ id, name, ...more }: { id: number; name: string; photoFilename?: string | null }): FilterOption => ({
    id: String(id),
    name,
    count: counts.get(id) ?? 0,
    photoFilename: more.photoFilename,
  })

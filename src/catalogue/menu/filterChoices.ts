import { getParentAllergenId } from '../nutrition/allergens'
import { isDeserved } from '../nutrition/labels'
import type { AllergenIndex } from '../nutrition/mergeAllergens'
import type { MenuFilters } from '../nutrition/MenuFilterService'
import { isPresent } from '../items/itemAllergens'
import type { MenuItemLevel, StoreMenu } from '../records/menu'
import type { Store } from '../records/store'
import { nutrientFilters, type NutrientFilter } from './filters'
import { levelsOf } from './menuLookUps'

/** Filters that a store offers. */
export interface FilterOffer {
  allergens: boolean
  dietary: boolean
  cuisines: boolean
  nutrients: readonly NutrientFilter[]
  /** Ids of the labels that its menu names, whether they hold for a dish or not. */
  dietaryIds: ReadonlySet<number>
}

/** Filters of a store: those that its menu says something about, whatever the day. */
export function filterOffer(
  menu: StoreMenu,
  store: Pick<Store, 'showAllergensFilter' | 'showDietaryLabelsFilter' | 'showCuisinesFilter'>,
): FilterOffer {
  const levels = levelsOf(menu)
  const nutrientIds = new Set(levels.flatMap(({ otherNutrients }) => otherNutrients.map(({ id }) => id)))
  return {
    allergens: store.showAllergensFilter && levels.some(({ allergens }) => allergens.some(isPresent)),
    dietary:
      store.showDietaryLabelsFilter && levels.some(({ dietaryLabels }) => dietaryLabels.some(isDeserved)),
    cuisines: store.showCuisinesFilter && levels.some(({ cuisines }) => cuisines.length > 0),
    nutrients: nutrientFilters.filter(({ id }) => nutrientIds.has(id)),
    dietaryIds: new Set(levels.flatMap(({ dietaryLabels }) => dietaryLabels.map(({ id }) => id))),
  }
}

/** Filters in force in a store. One that can't be seen or changed there doesn't count, except for allergens. */
export function filtersInForce(filters: MenuFilters, offer: FilterOffer): MenuFilters {
  const { protein, carbohydrates, fat, fibre } = filters.nutrientThreshold
  const limits = { protein, carbohydrates, fat, fibre }
  for (const { label } of nutrientFilters)
    if (!offer.nutrients.some((each) => each.label === label)) limits[label] = 0
  return {
    ...filters,
    dietary: offer.dietary ? filters.dietary : [],
    cuisines: offer.cuisines ? filters.cuisines : [],
    nutrientThreshold: limits,
  }
}

/** Number of sizes that each choice of a filter stands for, by its id. */
export interface FilterCounts {
  allergens: ReadonlyMap<number, number>
  dietary: ReadonlyMap<number, number>
  cuisines: ReadonlyMap<number, number>
  /** End of the slider, in kilograms; 0: nothing is known. */
  maxCarbonFootprint: number
}

/** Counts for each choice. A dish counts again in each part of the menu that lists it. */
export function filterCounts(menu: StoreMenu, index: AllergenIndex): FilterCounts {
  const levels = levelsOf(menu)
  const parentsIn = ({ allergens }: MenuItemLevel) =>
    new Set(allergens.filter(isPresent).map(({ id }) => getParentAllergenId(index, id)))
  const heaviest = Math.max(0, ...levels.map(({ carbonFootprint }) => carbonFootprint))
  return {
    allergens: counted(levels, parentsIn),
    dietary: counted(levels, ({ dietaryLabels }) => dietaryLabels.filter(isDeserved).map(({ id }) => id)),
    cuisines: counted(levels, ({ cuisines }) => cuisines.map(({ id }) => id)),
    maxCarbonFootprint: Math.ceil(heaviest / 10) / 100,
  }
}

function counted(
  levels: readonly MenuItemLevel[],
  idsOf: (level: MenuItemLevel) => Iterable<number>,
): ReadonlyMap<number, number> {
  const counts = new Map<number, number>()
  for (const level of levels) for (const id of idsOf(level)) counts.set(id, (counts.get(id) ?? 0) + 1)
  return counts
}

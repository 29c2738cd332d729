import { weightUnitToGramsRate } from '../../foundation/values/measures'
import { kilocalories } from '../items/kilocalories'
import type { Avoids } from '../nutrition/avoidance'
import { isDeserved } from '../nutrition/labels'
import type { MenuFilters } from '../nutrition/MenuFilterService'
import type { MenuItem, MenuItemLevel } from '../records/menu'

/** The nutrients that can be limited, by the id under which menus list them. */
export const nutrientFilters = [
  { id: 1, label: 'protein', name: 'PROTEIN' },
  { id: 3, label: 'fat', name: 'FAT' },
  { id: 7, label: 'carbohydrates', name: 'CARBOHYDRATES' },
  { id: 8, label: 'fibre', name: 'FIBRE' },
] as const

export type NutrientFilter = (typeof nutrientFilters)[number]

type Levels = Pick<MenuItem, 'menuItemLevels'>
type Test = (item: Levels) => boolean

/** Whether a dish has no avoided allergen in any size: nobody should have to look for the safe one. */
export const isFreeOf =
  (avoids: Avoids): Test =>
  ({ menuItemLevels }) =>
    !menuItemLevels.some(({ allergens }) => allergens.some(avoids))

/** Whether a dish passes the customer's filters, except those for allergens. */
export function filterTest(filters: MenuFilters): Test {
  const { calorieThreshold, carbonFootprintThreshold, nutrientThreshold } = filters
  const tests = [
    filters.dietary.length &&
      everySize((level) => carries(level.dietaryLabels.filter(isDeserved), filters.dietary)),
    filters.cuisines.length && everySize((level) => carries(level.cuisines, filters.cuisines)),
    calorieThreshold > 0 &&
      someSize(({ energyLevels }) => (kilocalories(energyLevels) ?? Infinity) <= calorieThreshold),
    carbonFootprintThreshold > 0 &&
      someSize(({ carbonFootprint }) => toKilograms(carbonFootprint) <= carbonFootprintThreshold),
    ...nutrientFilters.map(({ id, label }) => {
      const most = nutrientThreshold[label]
      return most > 0 && someSize((level) => level.otherNutrients.length > 0 && gramsOf(level, id) <= most)
    }),
  ].filter((test) => typeof test === 'function')
  return (item) => tests.every((test) => test(item))
}

const everySize =
  (test: (level: MenuItemLevel) => boolean): Test =>
  ({ menuItemLevels }) =>
    menuItemLevels.every(test)

const someSize =
  (test: (level: MenuItemLevel) => boolean): Test =>
  ({ menuItemLevels }) =>
    menuItemLevels.some(test)

const carries = (entries: readonly { id: number }[], wanted: readonly string[]): boolean =>
  wanted.every((id) => entries.some((entry) => String(entry.id) === id))

/** A carbon footprint as filters show it: to two places. */
const toKilograms = (grams: number): number => Math.round(grams / 10) / 100

/** Grams of a nutrient in a size. One that lists other nutrients has none of this. */
function gramsOf({ otherNutrients }: MenuItemLevel, id: number): number {
  const rows = otherNutrients.filter((nutrient) => nutrient.id === id)
  const row = rows.find(({ unit }) => unit === 'g') ?? rows[0]
  return (row?.amount ?? 0) * (row?.unit ? weightUnitToGramsRate(row.unit) : 1)
}

import type { NutrientFilter } from '../../catalogue/menu/filters'
import { withNutrientLimit } from '../../catalogue/nutrition/filterChanges'
import type { FilterChange, MenuFilters } from '../../catalogue/nutrition/MenuFilterService'
import type { TextKey } from '../../foundation/texts/keys'

/** The most that a dish may have, as a slider sets it: 0 turns the limit off. */
export interface Limit {
  id: string
  name: TextKey
  /** A text's key, or the unit itself. */
  unit: string
  max: number
  step: number
  read(filters: MenuFilters): number
  change(value: number): FilterChange
}

export const calorieLimit: Limit = {
  id: 'calories',
  name: 'SET_MAXIMUM_CALORIE_VALUE',
  unit: 'KCAL',
  max: 1000,
  step: 1,
  read: ({ calorieThreshold }) => calorieThreshold,
  change: (calorieThreshold) => () => ({ calorieThreshold }),
}

/** The most carbon that a dish may cost, in kilograms up to `heaviest`; German stores count in grams. */
export function carbonLimit(heaviest: number, isGermanyStore: boolean): Limit {
  const scale = isGermanyStore ? 1000 : 1
  const shown = (kilograms: number) => (isGermanyStore ? Math.round(kilograms * scale) : kilograms)
  return {
    id: 'carbon',
    name: 'SET_MAXIMUM_CARBON_FOOTPRINT_VALUE',
    unit: isGermanyStore ? 'G_CO2' : 'KG_CO2',
    max: shown(heaviest),
    step: shown(0.01),
    read: ({ carbonFootprintThreshold }) => shown(carbonFootprintThreshold),
    change: (value) => () => ({ carbonFootprintThreshold: value / scale }),
  }
}

export const nutrientLimit = ({ label, name }: NutrientFilter): Limit => ({
  id: label,
  name,
  unit: 'g',
  max: 100,
  step: 1,
  read: ({ nutrientThreshold }) => nutrientThreshold[label],
  change: (grams) => withNutrientLimit(label, grams),
})

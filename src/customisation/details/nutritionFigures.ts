import { exact } from '../../catalogue/items/exact'
import type { NutritionRows } from '../../catalogue/items/nutritionRows'
import type { EnergyLevel, Nutrient } from '../../catalogue/records/menu'
import type { Store } from '../../catalogue/records/store'

type TableStore = Pick<Store, 'country' | 'isGermanyStore' | 'tarnfield'>

/** One row of a nutrition table. */
export interface NutritionFigure {
  id: string
  /** A key of the texts, or a name. */
  name: string
  /** The name with markup, shown instead of `name`. It may only be drawn through the sanitising binding. */
  unsafeName: string
  bold: boolean
  amount: number
  decimalPlaces: number
  /** A key of the texts, or a unit. */
  unit: string
  /** What a person should have in a day. Null: it isn't shown. */
  reference: number | null
  /** The percentage of `reference`. Null: it isn't shown. */
  share: number | null
}

/** The weight of the portion if the table is for 100 of its units. Null: it is for the portion. */
type PerHundredOf = number | null

/** The figures of a size or a modifier with all that is chosen, rounded down so as not to promise too much. */
export function nutritionFigures(
  { energyLevels, otherNutrients }: NutritionRows,
  store: TableStore,
  netWeight: PerHundredOf = null,
): NutritionFigure[] {
  const figure = (row: EnergyLevel | Nutrient, modifierAmount = 0, decimalPlaces = 0) => {
    const whole = (row.amount ?? 0) + modifierAmount
    const amount = roundedDown(netWeight ? (whole / netWeight) * 100 : whole, decimalPlaces)
    const daily = row.dailyRecommended || null
    return {
      id: `${row.id}-${row.name}-${row.unit}`,
      unsafeName: row.unsafeName ?? '',
      amount,
      decimalPlaces,
      reference: showsReference(store) ? daily : null,
      share: daily && showsShare(store) ? roundedDown(((netWeight ? amount : whole) * 100) / daily, 0) : null,
    }
  }
  return [
    ...energyLevels.map((row) => ({
      ...figure(row, row.modifierAmount),
      name: energyName(row, store),
      bold: false,
      unit: row.unitKeyword ?? row.unit,
    })),
    ...otherNutrients.map((row) => ({
      ...figure(row, row.modifierAmount, row.decimalPlaces ?? 2),
      name: nationalName(row, store),
      bold: row.bold ?? false,
      unit: row.unit ?? '',
    })),
  ]
}

/** Whether a table tells the share of a day's food. */
export const showsShare = ({ isGermanyStore, tarnfield }: TableStore): boolean =>
  !isGermanyStore && !tarnfield

const showsReference = (store: TableStore): boolean => showsShare(store) && store.country !== 'US'

function roundedDown(value: number, decimalPlaces: number): number {
  const ratio = 10 ** decimalPlaces
  return Math.floor(exact(value * ratio)) / ratio
}

function energyName({ name, unit, unitKeyword }: EnergyLevel, { isGermanyStore }: TableStore): string {
  if (isGermanyStore) return name
  return unit === 'Kcal' ? 'CALORIES' : (unitKeyword ?? unit)
}

function nationalName(row: Nutrient, { country }: TableStore): string {
  const own = (row as unknown as Record<string, { name?: string } | null | undefined>)[country.toLowerCase()]
  return own?.name || row.name
}

import type { TextService } from '../../foundation/texts/TextService'
import { relabelled } from '../../foundation/texts/relabel'
import type { EnergyLevel, Nutrient } from '../records/menu'
import type { Store } from '../records/store'
import { nationalLabels } from './nationalLabels'

/** A row with the amount of the level alone, and beside it what the chosen modifiers add. */
type Row<Kind> = Kind & { modifierAmount?: number }

export interface NutritionRows {
  energyLevels: Row<EnergyLevel>[]
  otherNutrients: Row<Nutrient>[]
}

/** The reader of a nutrition table: their store's country and their language decide how it is written. */
export interface NutritionReader {
  store: Pick<Store, 'fourthTag' | 'isGermanyStore' | 'country'> | null
  texts: Pick<TextService, 't' | 'state'>
}

const unitKeywords: Readonly<Record<string, string>> = { Kjoules: 'KJOULES', Kcal: 'KCAL' }

interface Nutrients {
  ids: readonly number[]
  names: readonly string[]
}
const bold: Nutrients = {
  ids: [1, 3, 6, 7, 12],
  names: ['salt', 'fat', 'cholesterol', 'carbohydrate', 'protein'],
}
const coarse: Nutrients = { ids: [1, 3, 7], names: ['fat', 'carbohydrate', 'protein'] }

const isOneOf = ({ ids, names }: Nutrients, { id, name }: Nutrient): boolean =>
  ids.includes(id) || names.includes(name.toLowerCase())

/** Rows of the nutrition table for a level or a modifier. */
export function nutritionRows(record: NutritionRows, { store, texts }: NutritionReader): NutritionRows {
  const { energyLevels, otherNutrients } = nationalLabels(record, store, texts)
  const { language } = texts.state
  return {
    energyLevels: inOrder(energyLevels).map((row) => ({
      ...row,
      unitKeyword: unitKeywords[row.unit] ?? row.unit,
    })),
    otherNutrients: inOrder(otherNutrients).map((row) => ({
      ...relabelled(row, language, ['name']),
      bold: isOneOf(bold, row),
      decimalPlaces: store?.fourthTag && isOneOf(coarse, row) ? 1 : 2,
    })),
  }
}

function inOrder<Kind extends { ordinality?: number | null }>(rows: readonly Kind[]): Kind[] {
  return rows.toSorted((a, b) => (a.ordinality ?? 0) - (b.ordinality ?? 0))
}

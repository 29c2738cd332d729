import type { TextService } from '../../foundation/texts/TextService'
import type { EnergyLevel, Nutrient } from '../records/menu'
import type { Store } from '../records/store'
import type { NutritionRows } from './nutritionRows'

type Texts = Pick<TextService, 't'>

const INDENT = '&nbsp;'.repeat(4)
const KILOCALORIES = 4
const KILOJOULES = 9

/** Rows with the names and in the order that the store's country asks for. */
export function nationalLabels(
  rows: NutritionRows,
  store: Pick<Store, 'isGermanyStore' | 'country'> | null,
  texts: Texts,
): NutritionRows {
  // The rows without markup in their names: only the app's own markup is shown, never the backend's.
  const plain: NutritionRows = {
    energyLevels: rows.energyLevels.map((row) => ({ ...row, unsafeName: '' })),
    otherNutrients: rows.otherNutrients.map((row) => ({ ...row, unsafeName: '' })),
  }
  if (store?.isGermanyStore) return germanLabels(plain, texts)
  if (store?.country === 'US') return { ...plain, otherNutrients: plain.otherNutrients.map(americanLabel) }
  return plain
}

/**
 * Rows as German labels have them: kilojoules first, kilocalories beside them in brackets, parts indented below their
 * whole, salt last.
 */
function germanLabels({ energyLevels, otherNutrients }: NutritionRows, texts: Texts): NutritionRows {
  const hasKilojoules = energyLevels.some(({ id }) => id === KILOJOULES)
  const energy = (row: EnergyLevel): EnergyLevel => {
    if (row.id === KILOJOULES) return { ...row, ordinality: 0, name: texts.t('ENERGY_KJ') }
    if (row.id !== KILOCALORIES) return row
    const unsafeName = hasKilojoules ? `${INDENT}(${texts.t('KCAL')})` : texts.t('ENERGY_KCAL')
    return { ...row, ordinality: 10, unsafeName }
  }
  const nutrient = (row: Nutrient): Nutrient => {
    const is = (name: string, id: number) => row.name === name || row.id === id
    if (is('Saturates', 5)) return { ...row, unsafeName: INDENT + texts.t('OF_WHICH_SATURATES') }
    if (is('Sugar', 2)) return { ...row, unsafeName: INDENT + texts.t('OF_WHICH_SUGARS') }
    if (is('Salt', 6) && !is('Protein', 1)) return { ...row, ordinality: 180 }
    return row
  }
  return { energyLevels: energyLevels.map(energy), otherNutrients: otherNutrients.map(nutrient) }
}

const americanParts: Readonly<Record<string, string>> = {
  'saturated fat': 'Saturated Fat',
  'trans fat': '<i>Trans</i> Fat',
  'dietary fiber': 'Dietary Fiber',
  'total sugars': 'Total Sugars',
}

function americanLabel(row: Nutrient): Nutrient {
  const label = americanParts[row.us?.name?.toLowerCase() ?? '']
  return label ? { ...row, unsafeName: INDENT + label } : row
}

import type { EnergyLevel, MenuItem, Nutrient } from '../records/menu'
import type { Modifier } from '../records/modifiers'
import { chosenGroups, type ChosenGroup } from './chosenModifiers'
import { selectedLevel, type MenuItemData } from './menuItemData'
import { nutritionRows, type NutritionReader, type NutritionRows } from './nutritionRows'

/** The nutrition table of the chosen level, with rows for all that its modifiers bring. */
export function itemNutrition(data: MenuItemData, reader: NutritionReader): NutritionRows {
  const level = selectedLevel(data)
  if (!level) return { energyLevels: [], otherNutrients: [] }
  const energy: EnergyLevel[] = []
  const nutrients: Nutrient[] = []
  for (const group of chosenGroups(data.choices, data.selectedModifiers))
    for (const { modifier, quantity } of group.chosen) {
      const factors = factorsOf(group, modifier, amountInLevel(data.menuItem, level.id, modifier))
      energy.push(...timesAmount(modifier.energyLevels, factors.energy * quantity))
      nutrients.push(...timesAmount(modifier.otherNutrients, factors.nutrients * quantity))
    }
  const rows = {
    energyLevels: withAdditions(level.energyLevels, energy, (row) => row.unit),
    otherNutrients: withAdditions(level.otherNutrients, nutrients, (row) => row.name),
  }
  return nutritionRows(rows, reader)
}

/** Units of a modifier that a level holds, such as three shots in the large cup; 1 when it doesn't say. */
export function amountInLevel(item: MenuItem, levelId: number, modifier: Modifier): number {
  return item.menuItemLevelNutrientAmounts?.[levelId]?.[modifier.id] || 1
}

/** Factors by which a modifier that stands for one unit follows the level. Menus are written for these differences. */
function factorsOf({ choice, isNested }: ChosenGroup, modifier: Modifier, amount: number) {
  if (!modifier.perUnit) return { energy: 1, nutrients: 1 }
  if (choice.isSingle && !isNested) return { energy: amount, nutrients: amount }
  return { energy: typeof modifier.calories === 'number' ? amount : 1, nutrients: 1 }
}

function timesAmount<Row extends EnergyLevel | Nutrient>(rows: readonly Row[], factor: number): Row[] {
  return rows.map((row) => ({ ...row, amount: (row.amount ?? 0) * factor }))
}

function withAdditions<Row extends EnergyLevel | Nutrient>(
  rows: readonly Row[],
  additions: readonly Row[],
  nameOf: (row: Row) => string,
): (Row & { modifierAmount: number })[] {
  const added = new Map<string, number>()
  for (const row of additions) added.set(nameOf(row), (added.get(nameOf(row)) ?? 0) + (row.amount ?? 0))
  const known = new Set(rows.map(nameOf))
  const missing = additions.filter((row) => !known.has(nameOf(row)) && known.add(nameOf(row)))
  return [...rows, ...missing.map((row) => ({ ...row, amount: 0 }))].map((row) => ({
    ...row,
    modifierAmount: added.get(nameOf(row)) ?? 0,
  }))
}

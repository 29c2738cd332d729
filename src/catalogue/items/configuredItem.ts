import { sumOf } from '../../foundation/values/lists'
import { mergedLists, presenceLists, type PresenceLists } from './presence'
import type { AllergenIndex } from '../nutrition/mergeAllergens'
import type { Additive, DietaryLabel, MergedAllergen } from '../records/nutrition'
import { chosenGroups } from './chosenModifiers'
import { dietaryLabelLists, type DietaryLabelLists } from './dietaryLabels'
import { itemAllergens, type DeclaredAllergens } from './itemAllergens'
import { itemNutrition } from './itemNutrition'
import { itemPrice, type ItemPrice } from './itemPrice'
import { levelsToShow, selectedLevel, type MenuItemData } from './menuItemData'
import type { NutritionReader, NutritionRows } from './nutritionRows'

/** Lists against which the figures of an item are read. */
export interface ItemReference extends NutritionReader {
  /** Allergens of all loaded stores, for names and parents. */
  allergens: AllergenIndex
  declaredAllergens: DeclaredAllergens
  additives: ReadonlyMap<number, Additive>
  dietaryLabels: ReadonlyMap<number, DietaryLabel>
}

/** Figures that follow from an item and the choices made in it. */
export interface ConfiguredItem {
  /** Price of the item; null until a size is chosen. */
  price: ItemPrice | null
  /** Grams of CO2e. */
  displayCarbonFootprint: number
  selectedLevelEcoScore: string
  nutrition: NutritionRows
  allergens: PresenceLists
  displayAllergens: PresenceLists<MergedAllergen>
  additives: PresenceLists
  /** Labels of all its sizes together. */
  dietaryLabels: DietaryLabelLists
}

export function configuredItem(data: MenuItemData, reference: ItemReference): ConfiguredItem {
  const level = selectedLevel(data)
  const allergens = itemAllergens(data, reference.declaredAllergens, reference.allergens)
  return {
    price: itemPrice(data),
    displayCarbonFootprint: carbonFootprint(data),
    selectedLevelEcoScore: level?.ecoScore ?? '',
    nutrition: itemNutrition(data, reference),
    allergens,
    displayAllergens: mergedLists(reference.allergens, allergens),
    additives: presenceLists(
      levelsToShow(data).flatMap((each) => each.additives),
      reference.additives,
    ),
    dietaryLabels: dietaryLabelLists(
      data.menuItem.menuItemLevels.flatMap(({ dietaryLabels }) => dietaryLabels),
      reference.dietaryLabels,
    ),
  }
}

function carbonFootprint(data: MenuItemData): number {
  const modifiers = chosenGroups(data.choices, data.selectedModifiers).flatMap(({ chosen }) => chosen)
  return (
    (selectedLevel(data)?.carbonFootprint ?? 0) +
    sumOf(modifiers, ({ modifier, quantity }) => modifier.carbonFootprint * quantity)
  )
}

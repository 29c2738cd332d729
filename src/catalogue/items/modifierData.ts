/*
 * Gathers what the details window of a modifier shows, by handing the modifier's record to one
 * helper per section together with the lookups in `reference`. Allergens take the longest path:
 * they are filtered to the declared ones, sorted into lists by presence, then merged under their
 * parents.
 */
import type { Modifier, ModifierGroup, PriceBand } from '../records/modifiers'
import type { MergedAllergen } from '../records/nutrition'
import type { ItemReference } from './configuredItem'
import { dietaryLabelLists, type DietaryLabelLists } from './dietaryLabels'
import { processMenuItemIngredients } from './ingredients'
import { isDeclaredBy } from './itemAllergens'
import { nutritionRows, type NutritionRows } from './nutritionRows'
import { allergenLists, mergedLists, presenceLists, type PresenceLists } from './presence'

/** Data for the details window of a modifier. */
export interface ModifierData {
  modifier: Modifier
  /** Bands of prices. Those of its group go before its own. */
  priceBands: readonly PriceBand[]
  /** Ingredients, which are markup from outside: show them through the sanitising binding. */
  processedIngredients: string
  nutrition: NutritionRows
  displayAllergens: PresenceLists<MergedAllergen>
  dietaryLabels: DietaryLabelLists
  /**
   * Ids only, each in a single list by its worst presence.
   */
  additives: PresenceLists
}

export function setupModifierData(
  modifier: Modifier,
  group: ModifierGroup | null,
  reference: ItemReference,
): ModifierData {
  const { declaredAllergens, additives, dietaryLabels } = reference
  // Must come before the listing, which doesn't check what is declared. A modifier without
  // allergens gets empty lists.
  const declared = (modifier.allergens ?? []).filter(isDeclaredBy(declaredAllergens))
  // A group's bands replace the modifier's own and are never mixed with them; an empty list or no
  // group leaves the own ones.
  return {
    modifier,
    priceBands: group?.priceBands.length ? group.priceBands : modifier.priceBands,
    processedIngredients: processMenuItemIngredients(modifier, declaredAllergens ?? reference.allergens),
    nutrition: nutritionRows(modifier, reference),
    displayAllergens: mergedLists(reference.allergens, allergenLists(declared, reference.allergens)),
    dietaryLabels: dietaryLabelLists(modifier.dietaryLabels ?? [], dietaryLabels),
    additives: presenceLists(modifier.additives ?? [], additives),
  }
}

import type { CustomerAllergy } from '../../customer/customer'
import { PARTNERS_WITHOUT_ALLERGY_WARNINGS } from '../../foundation/settings/clients/menus'
import { isAllergenOrParentMatch } from '../nutrition/allergens'
import type { AllergenIndex } from '../nutrition/mergeAllergens'
import type { MenuItemLevel } from '../records/menu'
import type { Modifier, ModifierObject } from '../records/modifiers'
import type { AllergenEntry } from '../records/nutrition'
import { isPresent, presentAllergens } from './itemAllergens'
import type { MenuItemData } from './menuItemData'

/** Against what a dish is checked. */
export interface AllergyCheck {
  allergies: readonly CustomerAllergy[]
  /** Of all loaded stores: a parent may have come with another one. */
  allergens: AllergenIndex
  /** The store's own list is among them. Until it is, an unknown allergen may be a kind of what the customer avoids. */
  isComplete: boolean
  partnerId: number
}

/** Whether the configured item contains or may contain what the customer is allergic to. */
export function allergicTo(data: MenuItemData, check: AllergyCheck): boolean {
  return isAllergicTo(presentAllergens(data), check)
}

/** The same of a line of an earlier order. */
export function allergicToTradeItem(
  level: MenuItemLevel | null,
  modifierObjects: readonly ModifierObject[],
  getModifierById: (id: number) => Modifier | null,
  check: AllergyCheck,
): boolean {
  const modifiers = modifierObjects.flatMap(({ modifierId }) => getModifierById(modifierId)?.allergens ?? [])
  return isAllergicTo([...(level?.allergens ?? []), ...modifiers].filter(isPresent), check)
}

function isAllergicTo(
  present: readonly AllergenEntry[],
  { allergies, allergens, isComplete, partnerId }: AllergyCheck,
): boolean {
  if (PARTNERS_WITHOUT_ALLERGY_WARNINGS.includes(partnerId)) return false
  const avoided = allergies.filter(({ allergic }) => allergic).map(({ allergenId }) => allergenId)
  const mayBeAvoided = (id: number) => !isComplete && avoided.length > 0 && !allergens.has(id)
  return present.some(({ id }) => mayBeAvoided(id) || isAllergenOrParentMatch(allergens, avoided, id))
}

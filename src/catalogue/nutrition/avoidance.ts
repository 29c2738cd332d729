import { onceEach } from '../../foundation/values/onceEach'
import { isPresent } from '../items/itemAllergens'
import type { AllergenEntry } from '../records/nutrition'
import { getParentAllergenId, isAllergenOrParentMatch } from './allergens'
import type { AllergenIndex } from './mergeAllergens'

/** Whether an allergen keeps what holds it away from the customer. */
export type Avoids = (entry: AllergenEntry) => boolean

/**
 * The test for what the customer avoids. `allergies` cover all kinds of an allergen, `filtered` (ids as texts) only the
 * kinds below it. People who avoid nothing get null, which spares looking through the menu.
 */
export function avoidance(
  index: AllergenIndex,
  allergies: readonly number[],
  filtered: readonly string[] = [],
): Avoids | null {
  if (!allergies.length && !filtered.length) return null
  const isAvoided = onceEach(
    (id: number) =>
      isAllergenOrParentMatch(index, allergies, id) ||
      [id, getParentAllergenId(index, id)].some((each) => filtered.includes(String(each))),
  )
  return (entry) => isPresent(entry) && isAvoided(entry.id)
}

import { declaredAllergens } from '../items/itemAllergens'
import type { Allergen } from '../records/nutrition'
import type { Store } from '../records/store'

/** Allergens that people can name: no kinds of a wider one, and none that a nutrition service has added. */
export function allergenOptions(
  allergens: readonly Allergen[],
  partnerId: number,
  store: Pick<Store, 'country'> | null,
): readonly Allergen[] {
  return [...(declaredAllergens(allergens, partnerId, store)?.values() ?? [])].filter(
    ({ addedByParsley, addedByKafoodle, parentAllergenId }) =>
      !addedByParsley && !addedByKafoodle && !parentAllergenId,
  )
}

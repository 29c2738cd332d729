import type { AllergenDisplay } from '../../catalogue/records/nutrition'
import type { Services } from '../../foundation/services'
import AllergenSheet from './AllergenSheet.vue'

/** All that a dish, a line or a modifier contains and may contain, in words. */
export function openAllergens(
  { dishAllergens, platform }: Services,
  { allergensToShow, allergensToShowMaybe }: AllergenDisplay,
): void {
  const { activeAllergens, activeAllergensMaybe } = dishAllergens.processAllergenArraysForPopup(
    allergensToShow,
    allergensToShowMaybe,
  )
  platform.windows.open(AllergenSheet, { contained: activeAllergens, maybe: activeAllergensMaybe })
}

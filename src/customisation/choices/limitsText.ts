import type { ChoiceGroup } from '../../catalogue/items/choiceGroups'
import type { Services } from '../../foundation/services'

/** How many must and may be chosen. Empty: none must. */
export function limitsText(
  { texts }: Services,
  { group: { minLimit: min, maxLimit: max } }: ChoiceGroup,
): string {
  if (!min) return ''
  return max
    ? texts.t('SELECT_BETWEEN__MIN__AND__MAX_', { min, max })
    : texts.t('SELECT_AT_LEAST__MIN__', { min })
}

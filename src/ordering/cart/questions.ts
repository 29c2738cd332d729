import type { MenuItemData } from '../../catalogue/items/menuItemData'

/** What is asked before a dish goes into the basket. */
export type Question = 'alcohol' | 'age' | 'allergy' | 'price'

/** What may harm somebody. */
export const aboutPerson: readonly Question[] = ['alcohol', 'age', 'allergy']

/** The price, in the lowest unit, above which somebody may have tapped too often. */
const HIGH_PRICE = 100_000

/** All that must be answered with yes, one after the other. */
export function questionsOf(
  { menuItem }: Pick<MenuItemData, 'menuItem'>,
  { isAllergic, total }: { isAllergic: boolean; total: number },
): Question[] {
  const questions: Question[] = []
  if (menuItem.alcoholABV > 0) questions.push('alcohol')
  else if (menuItem.ageRestriction > 0) questions.push('age')
  if (isAllergic) questions.push('allergy')
  if (!questions.length && total > HIGH_PRICE) questions.push('price')
  return questions
}

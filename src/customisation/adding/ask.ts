import { modifierObjects } from '../../catalogue/items/chosenModifiers'
import type { MenuItemData } from '../../catalogue/items/menuItemData'
import type { Services } from '../../foundation/services'
import { capitalizeFirstLetter } from '../../foundation/values/text'
import { askAboutAllergy } from '../../ordering/cart/allergyQuestions'
import type { Question } from './questions'

type Uses = Pick<Services, 'items' | 'notices' | 'platform' | 'texts'>

/** A question before a dish goes into the basket. Who closes it has said no. */
export function ask(use: Uses, question: Question, data: MenuItemData, price: string): Promise<boolean> {
  const { texts } = use
  const { ageRestriction: ageLimit, name } = data.menuItem
  const aboutAge = capitalizeFirstLetter(texts.t('AGE_RESTRICTION_LIMIT_', { alcoholAgeLimit: ageLimit }))
  if (question === 'allergy') {
    const modifiers = modifierObjects(data.choices, data.selectedModifiers)
    return askAboutAllergy(use, name, {
      menuItemLevelId: data.selectedLevelId ?? 0,
      modifierObjects: modifiers,
    })
  }
  const [message, title] = {
    alcohol: [
      texts.t('BY_ADDING_THIS_PRODUCT___ALCOHOL_AGE_LIMIT_', { alcoholAgeLimit: ageLimit }),
      aboutAge,
    ],
    age: [texts.t('AGE_RESTRICTED_PRODUCT_CONFIRMATION___AGE_LIMIT_', { ageLimit }), aboutAge],
    price: [
      texts.t('HIGH_PRICE__PRICE__WARNING_MESSAGE', { price }),
      capitalizeFirstLetter(texts.t('PRICE')),
    ],
  }[question] as [string, string]
  return use.notices.confirm(message, title, toContinue)
}

export const toContinue = { no: 'CANCEL', yes: 'CONTINUE' } as const

import type { Services } from '../../foundation/services'

export function tellMinimum({ platform, texts }: Services): Promise<unknown> {
  return platform.dialogs.alert({
    title: texts.title('CRITERION_NOT_MET'),
    message: texts.sentence('MINIMUM_BASKET_AMOUNT_NOT_REACHED'),
    buttons: [{ text: texts.t('ADD_MORE_ITEMS'), answer: true }],
  })
}

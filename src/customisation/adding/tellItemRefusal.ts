/*
 * Turns the reason why a dish was refused into one message to the person. The check picks an entry
 * from a table of functions, and the values that came with it fill the gaps in the texts.
 * Depending on the entry, the message is a toast, an alert or a ready-made popup. soldOutNotice
 * only returns its text, and shares the wording of outOfStock with the table.
 */
import type { TextValues } from '../../foundation/texts/fill'
import type { TextKey } from '../../foundation/texts/keys'
import type { Services } from '../../foundation/services'
import type { ItemRefusal } from './checks'

/** Says what is missing or wrong. */
export function tellItemRefusal(use: Services, { check, values }: ItemRefusal): void {
  const { commonAlerts, notices, texts } = use
  const sentence = (key: TextKey) => texts.sentence(key, values)
  // The entries are functions, so that only the notice of the given check is built and shown. The
  // satisfies clause at the end makes a check without an entry a type error.
  const tell = {
    harmful: () =>
      notices.alert(
        texts.t('YOU_HAVE_SCANNED_AN_ITEM_WITH_ALLERGENS_MESSAGE'),
        texts.title('SCAN_UNSUCCESSFUL'),
      ),
    // The two sentences are joined with nothing between them, so a space can come only from the
    // end of the first. That is why only the second is trimmed.
    closed: () =>
      notices.toast(
        sentence('_ITEM_IS_CURRENTLY_UNAVAILABLE') + sentence('WE_APOLOGISE_FOR_THE_INCONVENIENCE').trim(),
      ),
    choices: () =>
      notices.toast(
        sentence('YOU_MUST_SELECT_ALL_REQUIRED_MODIFIERS_BEFORE_YOU_CAN_ADD_THIS_ITEM_TO_THE_BASKET').trim(),
      ),
    soldOut: () => notices.alert(outOfStock(use, values.name), texts.title('ITEM_OUT_OF_STOCK')),
    size: () => notices.toast(texts.t('CHOOSE_SIZE')),
    menu: () =>
      notices.alert(
        texts.t('THE_FOLLOWING_ITEMS_ARE_CURRENTLY_UNAVAILABLE__ITEMS__', values),
        texts.title('ITEM_CURRENTLY_UNAVAILABLE'),
      ),
    minimum: () => notices.tellProblem('CRITERION_NOT_MET', 'MINIMUM_BASKET_AMOUNT_NOT_REACHED'),
    maximum: () =>
      notices.alert(texts.t('ONLY__NUMBER__ALLOWED_AT_ONCE', values), texts.t('MAXIMUM_AMOUNT_REACHED')),
    stock: () =>
      notices.alert(
        texts.t('THIS_ITEM_ONLY_HAS__NUMBER__LEFT_IN_STOCK', values),
        texts.t('MAXIMUM_AMOUNT_REACHED'),
      ),
    dailyLimit: () => notices.toast(texts.t('MAXIMUM_NUMBER_OF_ITEMS_IN_MENU_SUBCATEGORY_ALREADY_SELECTED')),
    tooLong: () => commonAlerts.inputLengthExceedsMaxPopup('SPECIAL_INSTRUCTIONS', Number(values.max)),
    tooShort: () => commonAlerts.inputLengthTooShortMinPopup('SPECIAL_INSTRUCTIONS', Number(values.min)),
    // A maximum_quantity of 0 or none picks the text without an upper bound, so nobody reads "2 to
    // 0".
    tooFew: () => notices.alert(tooFewText(use, values)),
    comingSoon: () => notices.alert(sentence('PLEASE_CHECK_BACK_SHORTLY'), texts.t('WILL_SOON_BE_LIVE')),
    outOfReach: () =>
      notices.alert(
        texts.t('DELIVERY_IS_NOT_AVAILABLE_FOR_THIS_STORE'),
        texts.title('DELIVERY_NOT_POSSIBLE'),
      ),
    unweighed: () => notices.alert(texts.t('THIS_IS_A_WEIGHED_PRODUCT__'), texts.t('WEIGHED_PRODUCT')),
    // This weight is what remains without the box or plate, so it can be negative: 0.3 kg on a
    // plate of 480 g gives -0.18 kg.
    misweighed: () =>
      notices.alert(
        `${texts.t('SANS_CONTAINER_INVALID_WEIGHT__WEIGHT__MESSAGE', values)} ${sentence('PLEASE_TRY_AGAIN')}`,
        texts.t('WEIGHT'),
      ),
  } satisfies Record<ItemRefusal['check'], () => unknown>
  // Callers don't wait for the notice: whatever the entry returns is dropped.
  void tell[check]()
}

const outOfStock = ({ texts }: Services, name: TextValues[string]): string =>
  `${name} ${texts.t('IS_CURRENTLY_OUT_OF_STOCK').toLowerCase()}${texts.t('FULL_STOP')}`

/** The message after a tap on a dish that has sold out. */
export const soldOutNotice = (use: Services, name: string): string =>
  `${outOfStock(use, name).trim()} ${use.texts.sentence('WE_APOLOGISE_FOR_THE_INCONVENIENCE')}`.trim()

/** The message about a group of which more must be chosen. */
const tooFewText = ({ texts }: Services, values: TextValues): string =>
  texts.t(
    values.maximum_quantity
      ? 'SELECTION_REQUIREMENT_FOR__MODIFIER_GROUP__NOT_MET_PLEASE_SELECT__MINIMUM_QUANTITY__TO__MAXIMUM_QUANTITY'
      : 'SELECTION_REQUIREMENT_FOR__MODIFIER_GROUP__NOT_MET_PLEASE_SELECT__MINIMUM_QUANTITY',
    values,
  )

import type { MenuItem } from '../../catalogue/records/menu'
import type { Services } from '../../foundation/services'
import { uniqueArray } from '../../foundation/values/lists'
import type { CartLine } from './cartLine'
import type { Question } from './questions'

/** What somebody is about to order. */
interface Dish {
  item: Pick<MenuItem, 'ageRestriction' | 'id' | 'name'>
  line: Pick<CartLine, 'menuItemLevelId' | 'modifierObjects'>
  /** Price in the lowest unit of `currency`, where it may be too high. */
  price?: number
  currency?: string
}

/** A question before a dish goes into the basket. Whoever closes it has said no. */
export async function ask(use: Services, type: Question, dish: Dish): Promise<boolean> {
  const isConfirmed = await (type === 'allergy' ? askAboutAllergy(use, dish) : askToContinue(use, type, dish))
  const { item, price } = dish
  const about = type === 'price' ? { menuItemId: item.id, price, type } : { menuItemId: item.id, type }
  use.actions.record(`Add to cart warning ${isConfirmed ? 'confirmed' : 'cancelled'}`, about)
  return isConfirmed
}

/** The question says to what somebody is allergic, and in which part of the dish, if anybody knows. */
async function askAboutAllergy(
  { cart, items, notices, texts }: Services,
  { item: { name }, line }: Dish,
): Promise<boolean> {
  const want = cart.warn(line)
  const found = items
    .avoidedParts(line)
    .map(({ allergen, modifier }) => texts.t('_ALLERGEN__IN__PART_', { allergen, part: modifier ?? name }))
  const question = texts.t('YOU_ARE_ALLERGIC_TO_INGREDIENTS_IN_NAME___', { name })
  const isWanted = await notices.confirm(
    [...uniqueArray(found), question].join('\n'),
    texts.title('ALLERGEN_WARNING'),
  )
  if (isWanted) want()
  return isWanted
}

function askToContinue(
  { currency, notices, texts }: Services,
  type: Exclude<Question, 'allergy'>,
  { currency: code = '', item: { ageRestriction: ageLimit }, price = 0 }: Dish,
): Promise<boolean> {
  const aboutAge = texts.title('AGE_RESTRICTION_LIMIT_', { alcoholAgeLimit: ageLimit })
  const [message, title] = {
    alcohol: [
      texts.t('BY_ADDING_THIS_PRODUCT___ALCOHOL_AGE_LIMIT_', { alcoholAgeLimit: ageLimit }),
      aboutAge,
    ],
    age: [texts.t('AGE_RESTRICTED_PRODUCT_CONFIRMATION___AGE_LIMIT_', { ageLimit }), aboutAge],
    price: [
      texts.t('HIGH_PRICE__PRICE__WARNING_MESSAGE', { price: currency.format(price, code) }),
      texts.title('PRICE'),
    ],
  }[type] as [string, string]
  return notices.confirm(message, title, toContinue)
}

export const toContinue = { no: 'CANCEL', yes: 'CONTINUE' } as const

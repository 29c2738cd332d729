import { strengthText } from '../../catalogue/items/strength'
import type { MenuItem } from '../../catalogue/records/menu'
import type { CustomerPromotion } from '../../catalogue/records/promotions'
import { sizePrice } from '../../customisation/choosing/sizePrice'
import type { TextService } from '../../foundation/texts/TextService'

/** What a card says of a dish beside its name and its pictures. */
export interface DishFacts {
  alcohol?: string
  price?: string
  /** The price with an offer. */
  offerPrice?: string
  deposit?: string
  /** When the dish can be had, where that isn't always. */
  available?: string
  notice?: string
  preparationTime?: string
  left?: string
  /** Points that the dish earns. */
  points?: number
  /** Why the dish costs less, or nothing. */
  reasons?: string[]
}

/** What a card depends on beside the dish itself. */
export interface CardContext {
  /** Writes an amount; empty where prices aren't shown. */
  money: (amount: number) => string
  texts: Pick<TextService, 't'>
  available: string
  hidesNotice: boolean
  hidesLoyalty: boolean
  hidesPreparationTime: boolean
  /** The discount of the whole basket that covers the dish. */
  basketOffer?: CustomerPromotion
  /** The name of an offer on the dish alone. */
  itemOffer?: string
  isFirstOrderFree: boolean
  isInAllowance: boolean
}

const HOUR = 3600

/** The facts of an item as `menuDisplay.displayItem` makes it. */
export function dishFacts(item: MenuItem, context: CardContext): DishFacts {
  const { basketOffer, money, texts } = context
  const { displayDeposit, hidden, menuItemLevels: levels } = item
  const inventory = levels.reduce((sum, level) => sum + (level.inventoryLevel ?? 0), 0)
  const notice = Math.round((item.requiredNoticeInSeconds ?? 0) / HOUR)
  return {
    alcohol: strengthText(item),
    price: hidden ? pricesOf(item, money) : money(item.displayPrice ?? 0),
    offerPrice: !hidden && basketOffer && lowersPrice(basketOffer) ? pricesOf(item, money, basketOffer) : '',
    deposit:
      !hidden && displayDeposit && money(displayDeposit)
        ? texts.t('DEPOSIT__MONEY__', { money: money(displayDeposit) })
        : '',
    available: context.available && `${texts.t('AVAILABLE')} ${context.available}`,
    notice:
      notice && !context.hidesNotice
        ? `${texts.t('REQUIRED_NOTICE')}${texts.t('COLON')}${notice} ${texts.t('HOURS')}`
        : '',
    preparationTime: context.hidesPreparationTime ? '' : item.displayPreparationTime,
    left: inventory > 0 ? texts.t('_NUMBER__LEFT', { number: inventory }) : '',
    points: context.hidesLoyalty ? 0 : item.defaultLoyaltyScheme?.pointsValue,
    reasons: [
      basketOffer?.name,
      context.itemOffer,
      item.tesselMealPlan && texts.t('ELIGIBLE_UNDER_MEAL_PLAN'),
      context.isFirstOrderFree && texts.t('FREE_UNDER_FIRST_ORDER_PROMOTION'),
      item.loyaltySchemes.some((scheme) => scheme.eligibleForRedemption) &&
        texts.t('ELIGIBLE_FOR_FREE_REDEMPTION'),
      context.isInAllowance && texts.t('ELIGIBLE_FOR_CREDIT_ALLOWANCE'),
    ].filter((reason) => typeof reason === 'string'),
  }
}

const lowersPrice = ({ fixedDiscount = 0, percentageDiscount = 0 }: CustomerPromotion): boolean =>
  fixedDiscount > 0 || percentageDiscount > 0

/** The prices of all sizes, each once. */
function pricesOf(item: MenuItem, money: CardContext['money'], offer?: CustomerPromotion): string {
  const prices = item.menuItemLevels.map((level) => money(sizePrice(item, level, offer).price))
  return [...new Set(prices)].join(' / ')
}

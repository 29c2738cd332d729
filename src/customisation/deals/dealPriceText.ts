import { discountTypeOf, MEAL_DEAL_DISCOUNT, type MealDeal } from '../../catalogue/records/promotions'
import type { TextService } from '../../foundation/texts/TextService'

interface Words {
  texts: Pick<TextService, 't'>
  money: (amount: number) => string
  /** True: the customer has a campus card whose vouchers pay whole deals. */
  hasMealPlan: boolean
}

/** What a deal costs or saves, before its dishes are chosen. */
export function dealPriceText(deal: MealDeal, { texts, money, hasMealPlan }: Words): string {
  const { fixedDiscount = 0, percentageDiscount = 0 } = deal
  const discountType = discountTypeOf(deal)
  if (discountType === MEAL_DEAL_DISCOUNT.fixed) return `${money(fixedDiscount)} Off`
  if (discountType === MEAL_DEAL_DISCOUNT.percentage) return `${Math.round(percentageDiscount * 100)}% Off`
  if (discountType !== MEAL_DEAL_DISCOUNT.dealPrice) return ''
  return hasMealPlan && deal.hasMealPlanTender ? texts.t('ONE_VOUCHER') : money(deal.price)
}

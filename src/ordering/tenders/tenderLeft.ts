import { AllowanceType, type Allowance } from '../../customer/allowance'
import type { Services } from '../../foundation/services'
import { PAYS_ANY_AMOUNT, type BadgePayWallet, type TesselWallet } from './purses'

/** Writes an amount in the lowest unit as people read it. */
type Money = (amount: number) => string

/** What an allowance still holds once it has `paid` its part, or what it is as a part of the price. */
export function allowanceLeft(
  { texts }: Pick<Services, 'texts'>,
  allowance: Allowance,
  paid: number,
  money: Money,
): string {
  const { amountLimit, amountSpent, percentageDiscount, type } = allowance
  if (type === AllowanceType.SalaryDeduction)
    return texts.t('_NUMBER__SALARY_SPENT', { number: money(amountSpent) })
  if (percentageDiscount) return `−${percentageDiscount}%`
  return texts.t('_MONEY__REMAINING', { money: money(amountLimit - amountSpent - paid) })
}

/** What a badge still holds once it has `paid` its part. One that is settled later tells what it will have spent. */
export const badgeLeft = (
  { texts }: Pick<Services, 'texts'>,
  { amount, paymentTypeId }: BadgePayWallet,
  paid: number,
  money: Money,
): string =>
  paymentTypeId === PAYS_ANY_AMOUNT
    ? texts.t('_NUMBER__SPENT', { number: money(Math.abs(amount) + paid) })
    : texts.t('_MONEY__REMAINING', { money: money(amount - paid) })

/** What a purse of the campus card holds before it pays, in its issuer's words. */
export function purseHolds({ texts }: Pick<Services, 'texts'>, purse: TesselWallet): string {
  const { balanceTextCheckout, isUlmoAccount, mealTenderUnlimited } = purse
  if (isUlmoAccount) return texts.t('BALANCE_INFO_NOT_AVAILABLE')
  if (mealTenderUnlimited) return texts.t('UNLIMITED_MEAL_TENDER')
  return balanceTextCheckout === 'N/A' ? '' : balanceTextCheckout.toLowerCase()
}

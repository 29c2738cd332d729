import type { LinkedTesselTender } from '../../catalogue/records/store'
import { AllowanceType, type Allowance } from '../../customer/allowance'
import type { TextKey } from '../../foundation/texts/keys'
import type { TextValues } from '../../foundation/texts/fill'

/** What people should know of something that pays for them. */
export interface Limit {
  /** True: the limit holds nobody back. */
  isFine: boolean
  text: TextKey
  values: TextValues
}

export function campusCardLimits(name: string, tender: LinkedTesselTender): Limit[] {
  const limit = (isFine: boolean, fine: TextKey, else_: TextKey, most?: number | null): Limit => ({
    isFine,
    text: isFine ? fine : else_,
    values: { name, limit: most },
  })
  return [
    limit(
      !tender.hasTransactionLimit,
      'CAMPUS_CARD_PAYS_ANY_TRANSACTION___',
      'CAMPUS_CARD_PAYS__LIMIT__PER_TRANSACTION___',
      tender.perTransactionLimit,
    ),
    limit(
      !tender.hasDayLimit,
      'CAMPUS_CARD_PAYS_ANY_TIMES_A_DAY___',
      'CAMPUS_CARD_PAYS__LIMIT__TIMES_A_DAY___',
      tender.perDayLimit,
    ),
    limit(!!tender.isCutleryIncluded, 'CAMPUS_CARD_PAYS_CUTLERY___', 'CAMPUS_CARD_PAYS_NO_CUTLERY___'),
    limit(!!tender.isDeliveryIncluded, 'CAMPUS_CARD_PAYS_DELIVERY___', 'CAMPUS_CARD_PAYS_NO_DELIVERY___'),
    limit(!!tender.isServiceFeeIncluded, 'CAMPUS_CARD_PAYS_SERVICE___', 'CAMPUS_CARD_PAYS_NO_SERVICE___'),
    limit(!!tender.applyToAllItems, 'CAMPUS_CARD_PAYS_ALL_ITEMS___', 'CAMPUS_CARD_PAYS_SOME_ITEMS___'),
  ]
}

const kinds: Record<AllowanceType, TextKey> = {
  [AllowanceType.UseOrLose]: 'ALLOWANCE_IS_LOST___',
  [AllowanceType.Cumulative]: 'ALLOWANCE_ADDS_UP___',
  [AllowanceType.FirstOrder]: 'ALLOWANCE_PAYS_FIRST_ORDER___',
  [AllowanceType.Subscription]: 'ALLOWANCE_NEEDS_SUBSCRIPTION___',
  [AllowanceType.SalaryDeduction]: 'ALLOWANCE_COMES_OFF_SALARY___',
}

/** `money` writes an amount in the lowest unit as people read it. */
export function allowanceLimits(allowance: Allowance, money: (amount: number) => string): Limit[] {
  const { allItems, amountLimit, amountSpent, customerPaysFirst, frequency, percentageDiscount, type } =
    allowance
  const values = {
    name: allowance.allowanceName,
    frequency,
    limit: money(amountLimit),
    spent: money(amountSpent),
    first: money(customerPaysFirst),
    percentage: percentageDiscount,
  }
  const limit = (isFine: boolean, fine: TextKey, else_: TextKey = fine): Limit => ({
    isFine,
    text: isFine ? fine : else_,
    values,
  })
  const isUnlimited = type === AllowanceType.SalaryDeduction || !amountLimit
  return [
    ...(frequency ? [limit(frequency === 'Unlimited', 'ALLOWANCE_IS_FOR__FREQUENCY___')] : []),
    ...(percentageDiscount
      ? [limit(true, 'ALLOWANCE_PAYS__PERCENTAGE___')]
      : [
          limit(isUnlimited, 'ALLOWANCE_PAYS_ANY_AMOUNT___', 'ALLOWANCE_PAYS_UP_TO__LIMIT___'),
          limit(!amountSpent, 'ALLOWANCE_IS_UNSPENT___', 'ALLOWANCE_HAS_SPENT__SPENT___'),
        ]),
    ...(kinds[type] ? [limit(false, kinds[type])] : []),
    limit(allItems, 'ALLOWANCE_PAYS_ANY_ITEM___', 'ALLOWANCE_PAYS_ELIGIBLE_ITEMS___'),
    limit(allowance.includeDelivery, 'ALLOWANCE_PAYS_DELIVERY___', 'ALLOWANCE_PAYS_NO_DELIVERY___'),
    limit(allowance.includeService, 'ALLOWANCE_PAYS_SERVICE___', 'ALLOWANCE_PAYS_NO_SERVICE___'),
    limit(allItems, 'ALLOWANCE_PAYS_ALL_ITEMS___', 'ALLOWANCE_PAYS_SOME_ITEMS___'),
    limit(!customerPaysFirst, 'ALLOWANCE_PAYS_AT_ONCE___', 'ALLOWANCE_PAYS_AFTER__FIRST___'),
  ]
}

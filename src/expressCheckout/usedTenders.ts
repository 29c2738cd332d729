import type { Services } from '../foundation/services'
import type { TendersCtrl } from '../ordering/tenders/TendersCtrl'
import { allowanceLeft, badgeLeft, purseHolds } from '../ordering/tenders/tenderLeft'
import { isSpent, TENDER_TYPE } from '../ordering/tenders/purses'

interface UsedTender {
  id: string
  name: string
  /** What it pays, as people read it; empty: nothing. */
  paid: string
  /** What the tender still holds once this order is paid. */
  left: string
}

/**
 * The tenders that pay beside the chosen method. `money` writes an amount in the lowest unit as people read it.
 * `showsCredit`: credit is among them.
 */
export function usedTenders(
  use: Services,
  { split, usableMeans }: Pick<TendersCtrl, 'split' | 'usableMeans'>,
  money: (amount: number) => string,
  showsCredit: boolean,
): UsedTender[] {
  const { texts } = use
  const paidBy = (amount: number) => (amount > 0 ? money(amount) : '')
  const allowances = split.allowances.chosen.map((allowance) => {
    const { allowanceId: id, allowanceName } = allowance
    const paid = split.allowances.creditAllowanceMap[id] ?? 0
    const name = texts.lookUp(allowanceName || 'USE_ALLOWANCE')
    const left = allowanceLeft(use, allowance, paid, money)
    return { id: `allowance ${id}`, name, paid: paidBy(paid), left }
  })
  const purses = split.campusCards.shares.map(({ amount, mealDealCount: num, purse }) => {
    const meals = purse.tenderType === TENDER_TYPE.meals
    const vouchers = meals
      ? [texts.t('USAGE_AMOUNT_MEAL_DEALS'), texts.message('_NUM__VOUCHERS_V2', { num })]
      : []
    const left = [purseHolds(use, purse), vouchers.join(' ')].filter(Boolean).join(', ')
    return { id: `purse ${purse.databaseId}`, name: purse.name, paid: paidBy(amount), left }
  })
  const badges = usableMeans.badgePay
    .filter((badge) => !isSpent(badge))
    .map((badge) => {
      const { name, storePaymentTenderId: id } = badge
      const paid = split.badgePay[id] ?? 0
      return { id: `badge ${id}`, name, paid: paidBy(paid), left: badgeLeft(use, badge, paid, money) }
    })
  const { amount } = split.credit
  const left = texts.t('_MONEY__REMAINING', { money: money(usableMeans.credit - amount) })
  const credit = { id: 'credit', name: texts.t('CREDIT'), paid: paidBy(amount), left }
  return [...allowances, ...purses, ...badges, ...(showsCredit && usableMeans.credit > 0 ? [credit] : [])]
}

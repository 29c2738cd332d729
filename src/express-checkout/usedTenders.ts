/*
 * Tells people what their allowances, purses and badges still hold once the order is paid. It
 * takes the shares that the split has worked out, turns them into rows of name and text, and
 * changes nothing. Allowances come first, then purses, then badges.
 */
import type { Services } from '../foundation/services'
import type { TendersCtrl } from '../ordering/tenders/TendersCtrl'
import { allowanceLeft, badgeLeft, purseHolds } from '../ordering/tenders/tenderLeft'
import { isSpent, TENDER_TYPE } from '../ordering/tenders/purses'

type Uses = Pick<Services, 'texts'>

interface UsedTender {
  id: string
  name: string
  /** What the tender still holds once this order is paid. */
  left: string
}

/** The tenders that pay beside the chosen method. `money` writes an amount in the lowest unit as people read it. */
export function usedTenders(
  use: Uses,
  { split, usableMeans }: Pick<TendersCtrl, 'split' | 'usableMeans'>,
  money: (amount: number) => string,
): UsedTender[] {
  const { texts } = use
  const allowances = split.allowances.chosen.map((allowance) => {
    const { allowanceId: id, allowanceName } = allowance
    const paid = split.allowances.creditAllowanceMap[id] ?? 0
    const name = texts.lookUp(allowanceName || 'USE_ALLOWANCE')
    // The kind is part of the id: an allowance 5 and a badge 5 would otherwise be the same row.
    return { id: `allowance ${id}`, name, left: allowanceLeft(use, allowance, paid, money) }
  })
  const purses = split.campusCards.shares.map(({ mealDealCount: num, purse }) => {
    const meals = purse.tenderType === TENDER_TYPE.meals
    const vouchers = meals
      ? [texts.t('USAGE_AMOUNT_MEAL_DEALS'), texts.message('_NUM__VOUCHERS_V2', { num })]
      : []
    // Empty parts go before the comma is set. A purse that isn't for meals has no vouchers, so its
    // text ends without a stray comma.
    const left = [purseHolds(use, purse), vouchers.join(' ')].filter(Boolean).join(', ')
    return { id: `purse ${purse.databaseId}`, name: purse.name, left }
  })
  // These come from what is usable, not from the shares, so a badge that pays nothing here is
  // listed too, with 0 as its part.
  const badges = usableMeans.badgePay
    .filter((badge) => !isSpent(badge))
    .map((badge) => {
      const { name, storePaymentTenderId: id } = badge
      return { id: `badge ${id}`, name, left: badgeLeft(use, badge, split.badgePay[id] ?? 0, money) }
    })
  return [...allowances, ...purses, ...badges]
}

import type { Allowance } from '../../customer/allowance'
import type { Payable, PayableDeal, PayableLine } from './payables'

export interface Dish {
  menuItemId: number
  menuItemLevelId: number
}

function covers(allowance: Allowance, { menuItemId, menuItemLevelId }: Dish): boolean {
  if (allowance.allItems) return true
  if (allowance.invalidMenuItemLevels.includes(menuItemLevelId)) return false
  return allowance.validMenuItemLevels.includes(menuItemLevelId) || allowance.validItems.includes(menuItemId)
}

/** Whether one of the chosen allowances covers a dish, whatever is left of it. */
export const checkItemAllowanceEligibility = (dish: Dish, chosen: readonly Allowance[]): boolean =>
  chosen.some((allowance) => covers(allowance, dish))

/** The most that an allowance may pay of a part of the bill. */
interface Claim {
  on: Payable
  amount: number
}

/** The claims on each deal and line that the allowance covers; 0 where it has no units left for them. */
export function claimsOn(
  deals: readonly PayableDeal[],
  lines: readonly PayableLine[],
  allowance: Allowance,
): Claim[] {
  let unitsLeft = unitsOf(allowance)
  const claims: Claim[] = []
  for (const deal of deals) {
    if (!allowance.allItems && !allowance.validMealDeals.includes(deal.id)) continue
    const fits = deal.units <= unitsLeft
    if (fits) unitsLeft -= deal.units
    claims.push({ on: deal, amount: fits ? deal.unpaid : 0 })
  }
  for (const line of lines) {
    if (!covers(allowance, line)) continue
    const units = Math.min(line.units, unitsLeft)
    unitsLeft -= units
    const uncovered = allowance.validItemsWithoutModifiers?.includes(line.menuItemId)
      ? line.modifiersPrice
      : 0
    const amount = (line.price * units) / line.units - uncovered * units
    claims.push({ on: line, amount: Math.max(0, Math.min(amount, line.unpaid)) })
  }
  return claims
}

/** How many units the tightest period of an allowance still allows. */
function unitsOf({ validTimePeriods }: Allowance): number {
  const left = validTimePeriods
    .filter(({ perItem }) => perItem)
    .map((period) => period.redemptionsPerPeriod - (period.countAlreadyRedeemed ?? 0))
  return Math.max(0, Math.min(Infinity, ...left))
}

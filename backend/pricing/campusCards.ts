import { sumOf } from '../../src/foundation/values/lists'
import type { BackendCartMealDeal } from '../../src/ordering/prices/backendCart'
import type { CampusWallet } from '../site/accounts'

/** Pays deals with vouchers of a meal plan. */
const MEAL_TENDER = 3
/** Has no balance: what it pays is settled later. */
const INCLINING = 1

/** What the customer's campus cards may pay of a basket. */
export function campusCardShares(
  wallets: readonly CampusWallet[],
  mealDeals: readonly BackendCartMealDeal[],
  cartPrice: number,
) {
  const byVoucher = sumOf(
    mealDeals.filter(({ hasMealPlanTender }) => hasMealPlanTender),
    ({ price }) => price,
  )
  const shares = wallets.map(({ databaseId, tenderType, balance, isTypeUnits, unitValue }) => {
    const worth = isTypeUnits ? balance * unitValue : balance
    const most = tenderType === MEAL_TENDER ? byVoucher : tenderType === INCLINING ? cartPrice : worth
    return [databaseId, Math.min(most, cartPrice)] as const
  })
  const usable = shares.filter(([, most]) => most > 0)
  return {
    possibleTesselTenderIds: usable.map(([id]) => id),
    possibleTesselDatabaseIdsMapMultiple: Object.fromEntries(usable),
    possibleTesselTotalAmount: usable.length ? cartPrice : 0,
  }
}

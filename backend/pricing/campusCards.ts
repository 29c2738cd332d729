/*
 * Finds out how much of a basket each campus card can pay. The limit depends on the kind of card,
 * the price of the basket caps it, and cards that can pay nothing drop out of the result.
 */
import { sumOf } from '../../src/foundation/values/lists'
import type { BackendCartMealDeal } from '../../src/ordering/prices/backendCart'
import { TENDER_TYPE } from '../../src/ordering/tenders/purses'
import type { CampusPurse } from '../site/purses'

/** Amounts that the customer's campus cards may pay of a basket. */
export function campusCardShares(
  purses: readonly CampusPurse[],
  mealDeals: readonly BackendCartMealDeal[],
  cartPrice: number,
) {
  const byVoucher = sumOf(
    mealDeals.filter(({ hasMealPlanTender }) => hasMealPlanTender),
    ({ price }) => price,
  )
  // A balance may count units instead of money: 5 units of 200 are worth 1000, of which a basket
  // of 960 takes 960. Units without a value are worth 0, so such a card is left out unless its
  // kind sets another limit.
  const shares = purses.map(({ databaseId, tenderType, balance, isTypeUnits, unitValue = 0 }) => {
    const worth = isTypeUnits ? balance * unitValue : balance
    const most =
      tenderType === TENDER_TYPE.meals ? byVoucher : tenderType === TENDER_TYPE.unlimited ? cartPrice : worth
    return [databaseId, Math.min(most, cartPrice)] as const
  })
  const usable = shares.filter(([, most]) => most > 0)
  return {
    possibleTesselDatabaseIdsMapMultiple: Object.fromEntries(usable),
    possibleTesselTotalAmount: usable.length ? cartPrice : 0,
  }
}

import { exact } from '../../catalogue/items/exact'
import type { LinkedTesselTender } from '../../catalogue/records/store'
import type { BackendCart } from '../prices/backendCart'
import { TENDER_TYPE, type TesselWallet } from './purses'

type CartForCampusCards = Pick<
  BackendCart,
  'mealDeals' | 'possibleTesselDatabaseIdsMapMultiple' | 'possibleTesselTotalAmount'
>

/** What decides how much a campus card pays. */
export interface CampusCardTerms {
  cart: CartForCampusCards
  /** What the store says of the tenders that it takes. */
  tenders: readonly LinkedTesselTender[]
  /** When the order is wanted: some limits are those of the weekday. */
  time: Date
  /** How many units a purse spends that counts in units. */
  units: number
}

/** What is left for campus cards to pay. */
export interface Unpaid {
  amount: number
  mealDeals: number
}

export interface CampusCardShare {
  amount: number
  /** What the bill is cheaper by when the purse pays. */
  discount: number
  /** Meal deals, units, or 1 for the day: what a meal plan counts. */
  mealDealCount: number
  /** What is left for the next purse. */
  left: Unpaid
}

export const unpaidOf = ({ mealDeals, possibleTesselTotalAmount }: CartForCampusCards): Unpaid => ({
  amount: possibleTesselTotalAmount,
  mealDeals: mealDeals.some(({ hasMealPlanTender }) => hasMealPlanTender) ? mealDeals.length : 0,
})

/**
 * What a purse pays of what is left. `isCheck`: nobody pays yet, it is only looked at which purses could. Then a meal
 * plan without limit takes no more than it holds, so that those after it stay in use.
 */
export function campusCardShare(
  purse: TesselWallet,
  unpaid: Unpaid,
  terms: CampusCardTerms,
  isCheck = false,
): CampusCardShare {
  const { databaseId, hasMaxLimit, isTypeUnits, unitValue = 0 } = purse
  const { cart, tenders, units } = terms
  const tender = tenders.find(({ id }) => id === databaseId)
  const payable = Math.min(cart.possibleTesselDatabaseIdsMapMultiple[databaseId] ?? 0, unpaid.amount)
  const dealsLeft = Math.min(cart.mealDeals.length, unpaid.mealDeals)
  const deals = Math.min(dealsPaidBy(purse), dealsLeft, isTypeUnits ? units : Infinity)

  const amountOf = (): number => {
    const held = heldBy(purse, tender, terms)
    if (purse.tenderType !== TENDER_TYPE.meals) return Math.min(held, payable)
    // Beside deals, a meal plan pays only in units or up to the day's limit.
    if (!unpaid.mealDeals && !hasMaxLimit && !isTypeUnits) return 0
    if (purse.mealTenderUnlimited && isCheck) return held
    if (purse.mealTenderUnlimited || !isTypeUnits) return hasMaxLimit ? Math.min(held, payable) : payable
    return Math.min(deals ? (units - deals) * unitValue : held, payable)
  }
  const whole = amountOf()
  const discount = Math.round(exact((whole * (tender?.discountPercent ?? 0)) / 100))
  const amount = whole - discount
  return {
    amount,
    discount,
    mealDealCount: isTypeUnits ? units : hasMaxLimit ? Math.sign(amount) : deals,
    left: { amount: Math.max(unpaid.amount - whole, 0), mealDeals: unpaid.mealDeals - deals },
  }
}

function heldBy(
  { balance, hasMaxLimit, isTypeUnits, tenderType, unitValue = 0 }: TesselWallet,
  tender: LinkedTesselTender | undefined,
  { time, units }: CampusCardTerms,
): number {
  if (hasMaxLimit) return tender ? dayLimitOf(tender, time) : 0
  if (tenderType === TENDER_TYPE.unlimited) return Infinity
  return isTypeUnits ? units * unitValue : balance
}

const DAYS = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'] as const

const dayLimitOf = (tender: LinkedTesselTender, time: Date): number =>
  tender[`${DAYS[time.getDay() as 0]}MaxLimit`] ?? 0

/** How many deals a meal plan pays. The backend tells it only in words. Without a number there is no limit. */
function dealsPaidBy({ balanceTextCheckout, tenderType }: TesselWallet): number {
  return tenderType === TENDER_TYPE.meals ? Number(/\d+/.exec(balanceTextCheckout)?.[0] ?? Infinity) : 0
}

import { sumOf } from '../../foundation/values/lists'
import { TENDER_TYPE, type TesselWallet } from './purses'
import { campusCardShare, unpaidOf, type CampusCardShare, type CampusCardTerms } from './campusCardShare'

export interface CampusCardSplit {
  shares: readonly CampusCardPayment[]
  /** What the purses pay together. */
  amount: number
  discount: number
  /** True: one purse has no limit, so nobody else has to pay. */
  paysAll: boolean
  /** True: some deals can only be paid by a meal plan, and none pays them. */
  leavesMealDeals: boolean
  /** True: the purses hold less than they have to pay, so none pays. */
  isTooSmall: boolean
}

export interface CampusCardPayment extends Omit<CampusCardShare, 'left'> {
  purse: TesselWallet
}

/** Lets the purses in use pay one after the other, together no more than `payable`. */
export function splitCampusCards(
  purses: readonly TesselWallet[],
  terms: CampusCardTerms,
  payable: number,
): CampusCardSplit {
  const start = unpaidOf(terms.cart)
  let unpaid = start
  const shares = purses.map((purse) => {
    const { left, ...share } = campusCardShare(purse, unpaid, terms)
    unpaid = left
    return { purse, ...share }
  })
  const held = sumOf(shares, ({ amount }) => amount)
  // Units are the person's own choice, and may be too few.
  if (unpaid.amount > 0 && held > 0 && !purses.at(-1)?.isTypeUnits)
    return { ...nobody, leavesMealDeals: start.mealDeals > 0, isTooSmall: true }

  // Where others pay all, there is nothing to take off.
  const discount = Math.min(
    sumOf(shares, (share) => share.discount),
    Math.max(payable, 0),
  )
  const due = Math.max(payable - discount, 0)
  const paysAll = purses.some(({ tenderType }) => tenderType === TENDER_TYPE.unlimited)
  const amount = paysAll ? due : Math.min(due, held)
  return {
    shares: trim(shares, held - amount),
    amount,
    discount,
    paysAll,
    leavesMealDeals: unpaid.mealDeals > 0,
    isTooSmall: false,
  }
}

const nobody = { shares: [], amount: 0, discount: 0, paysAll: false }

/** Takes what is too much off all alike. What one can't give up comes off the others, the first before the next. */
function trim(shares: readonly CampusCardPayment[], excess: number): CampusCardPayment[] {
  const each = Math.floor(excess / shares.length)
  let left = excess
  const less = (share: CampusCardPayment, most: number) => {
    const given = Math.max(Math.min(share.amount, most), 0)
    left -= given
    return { ...share, amount: share.amount - given }
  }
  return shares.map((share) => less(share, each)).map((share) => less(share, left))
}

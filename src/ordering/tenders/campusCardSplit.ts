import { sumOf } from '../../foundation/values/lists'
import { TENDER_TYPE, type TesselWallet } from './wallets'
import { campusCardShare, unpaidOf, type CampusCardShare, type CampusCardTerms } from './campusCardShare'

export interface CampusCardSplit {
  shares: readonly CampusCardPayment[]
  /** What the wallets pay together. */
  amount: number
  discount: number
  /** One wallet has no limit, so nobody else has to pay. */
  paysAll: boolean
  /** Some deals can only be paid by a meal plan, and none pays them. */
  leavesMealDeals: boolean
  /** The wallets hold less than they have to pay, so none pays. */
  isTooSmall: boolean
}

export interface CampusCardPayment extends Omit<CampusCardShare, 'left'> {
  wallet: TesselWallet
}

/** Lets the wallets in use pay one after the other, together no more than `payable`. */
export function splitCampusCards(
  wallets: readonly TesselWallet[],
  terms: CampusCardTerms,
  payable: number,
): CampusCardSplit {
  const start = unpaidOf(terms.cart)
  let unpaid = start
  const shares = wallets.map((wallet) => {
    const { left, ...share } = campusCardShare(wallet, unpaid, terms)
    unpaid = left
    return { wallet, ...share }
  })
  const held = sumOf(shares, ({ amount }) => amount)
  // Units are the person's own choice, and may be too few.
  if (unpaid.amount > 0 && held > 0 && !wallets.at(-1)?.isTypeUnits)
    return { ...nobody, leavesMealDeals: start.mealDeals > 0, isTooSmall: true }

  // Where others pay all, there is nothing to take off.
  const discount = Math.min(
    sumOf(shares, (share) => share.discount),
    Math.max(payable, 0),
  )
  const due = Math.max(payable - discount, 0)
  const paysAll = wallets.some(({ tenderType }) => tenderType === TENDER_TYPE.unlimited)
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

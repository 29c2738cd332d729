import { hasTaxOnTop } from '../../catalogue/stores/taxOnTop'
import type { Allowance } from '../../customer/allowance'
import { sumOf } from '../../foundation/values/lists'
import type { PricedCart } from '../prices/pricedCart'
import { doAllowanceDiscountCalculations, type AllowanceAllocation } from '../allowances/allocate'
import { PAYS_ANY_AMOUNT, type BadgePayWallet, type TesselWallet } from './purses'
import { chosenAllowances } from './allowanceChoices'
import { depositsForCard, isCreditOnly, openForOthers, settledBefore, type OpenBill } from './bill'
import { splitCampusCards, type CampusCardSplit } from './campusCardSplit'
import { withoutPaid } from './earlierPayment'
import type { TenderChoices } from './tenderChoices'

/** What the customer has. Amounts are in the lowest unit. */
export interface Means {
  allowances: readonly Allowance[]
  campusCards: readonly TesselWallet[]
  badgePay: readonly BadgePayWallet[]
  credit: number
  /** What the card holds, and how much of it is wanted. */
  giftCard: { balance: number; amount: number } | null
}

/** Who pays how much. */
export interface Split {
  allowances: AllowanceAllocation & { chosen: readonly Allowance[] }
  campusCards: CampusCardSplit
  /** Amounts by `storePaymentTenderId`. */
  badgePay: Readonly<Record<number, number>>
  credit: { amount: number; max: number }
  giftCard: GiftCardShare | null
  /** What the chosen method is charged. What it paid for a replaced order comes back to it. */
  due: number
  /** What the method pays beyond what comes back to it. At 0 or below, nobody needs a method. */
  left: number
}

interface GiftCardShare {
  amount: number
  max: number
  /** What the card loses, as a discount pays a part. */
  charge: number
  discount: number
  /** What stays on the card. */
  left: number
}

/** Splits a bill. Each of the means pays what those before it have left. */
export function splitBill(bill: OpenBill, means: Means, choices: TenderChoices): Split {
  const { cart, store } = bill
  const deposits = depositsForCard(bill)
  const before = settledBefore(bill)
  const chosen = chosenAllowances(means.allowances, choices.allowances)
  const allowances = doAllowanceDiscountCalculations(chosen, {
    cart,
    tradeType: bill.tradeType,
    payableLimit: cart.cartPrice - deposits,
    alreadyPaid: before.amount,
    alreadyGiven: bill.earlier.byAllowances,
    taxOnTop: hasTaxOnTop(store),
    excludeDeposits: store.requireCardForDeposit,
  })
  const afterAllowances = openForOthers(bill) - allowances.totalAllowanceRedeemed

  const purses = means.campusCards.filter(({ databaseId }) => !choices.idleCampusCards.includes(databaseId))
  const unpaid = withoutPaid(cart, before.amount)
  const terms = {
    cart: unpaid,
    tenders: store.linkedTesselTenders,
    time: bill.time,
    units: choices.units.count,
  }
  const campusCards = splitCampusCards(purses, terms, afterAllowances)
  const afterCampusCards = afterAllowances - campusCards.amount - campusCards.discount

  const badgePay = splitBadgePay(means.badgePay, choices.badgePay, afterCampusCards)
  const afterBadges = afterCampusCards - sumOf(Object.values(badgePay), (amount) => amount)

  // Deposits to the card, donation and tip are for the chosen method. Where there is none, credit pays them too.
  const rest = afterBadges + deposits + bill.donation + bill.tip
  const charge = giftCardShare(means.giftCard, cart, rest)?.charge ?? 0
  const forCredit = (isCreditOnly(store) ? rest : afterBadges) - charge
  const max = Math.max(Math.min(means.credit, forCredit), 0)
  const credit = { max, amount: isCreditOnly(store) ? max : Math.min(choices.credit ?? max, max) }
  const open = rest - credit.amount - charge
  const left = campusCards.paysAll ? Math.min(open, 0) : open
  return {
    allowances: { ...allowances, chosen },
    campusCards: { ...campusCards, discount: campusCards.discount + before.discount },
    badgePay,
    credit,
    giftCard: giftCardShare(means.giftCard, cart, rest - credit.amount),
    due: campusCards.paysAll ? 0 : left + bill.earlier.byMethod,
    left,
  }
}

function splitBadgePay(
  badges: readonly BadgePayWallet[],
  wanted: TenderChoices['badgePay'],
  payable: number,
): Record<number, number> {
  const shares: Record<number, number> = {}
  let left = payable
  for (const { amount: balance, paymentTypeId, storePaymentTenderId: id } of badges) {
    const held = paymentTypeId === PAYS_ANY_AMOUNT ? left : balance
    const share = Math.max(Math.min(left, held, wanted[id] ?? left), 0)
    shares[id] = share
    left -= share
  }
  return shares
}

function giftCardShare(card: Means['giftCard'], cart: PricedCart, due: number): GiftCardShare | null {
  if (!card) return null
  const discount = cart.vanteeDiscountAmount ?? 0
  const most = cart.maxVanteeGiftCardDebitAmount || card.balance
  const max = Math.max(Math.min(most, due + discount), 0)
  const amount = Math.max(Math.min(card.amount, max), 0)
  const charge = Math.max(amount - discount, 0)
  return { amount, max, charge, discount, left: card.balance - charge }
}

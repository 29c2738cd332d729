import type { Split } from '../../ordering/tenders/splitBill'
import type { Bill } from '../payingHost'

/**
 * What the ways to pay have to charge. Whoever changes an order pays the whole of the new one, and gets back what the old
 * one has cost: screens show only the difference, `split.due`.
 */
export function billOf({ campusCards, due, giftCard }: Split, alreadyPaid: number): Bill {
  return { due: campusCards.paysAll ? 0 : due + alreadyPaid, giftCard }
}

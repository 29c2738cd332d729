import type { Split } from '../../ordering/tenders/splitBill'
import type { Bill } from '../payingHost'

export const billOf = ({ charged, due, giftCard }: Split): Bill => ({ due: charged, left: due, giftCard })

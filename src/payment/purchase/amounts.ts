import type { Services } from '../../foundation/services'
import { currencyOf, isOrder, type Purchase } from './purchase'

/** The sum that is paid in a frame or on a page: a gift card on the bill counts there like the rest. */
const wholeAmount = ({ amount, buys }: Purchase): number =>
  isOrder(buys) ? amount + (buys.bill.giftCard?.charge ?? 0) : amount

/** The whole sum as providers write it, such as `12.50`. */
export const amountText = ({ currency }: Services, what: Purchase): string =>
  currency.unitsOf(wholeAmount(what), currencyOf(what)).toFixed(2)

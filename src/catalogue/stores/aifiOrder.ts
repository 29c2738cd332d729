import { isJsonString } from '../../foundation/values/text'
import {
  anAmount,
  aNumber,
  aText,
  aTime,
  each,
  listOf,
  recordOf,
  type Reader,
} from '../../foundation/values/reader'

/** A paid visit to a shop without tills. Amounts are whole dollars with decimals, unlike all others. */
export interface AifiOrder extends PaidOrder, Payment {}

interface PaidOrder {
  orderId: string
  /** Milliseconds since the epoch. */
  timeOfIssue: number
  amount: number
  /** Items with the price of one. */
  cart: { name: string; quantity: number; price: number }[]
  /** Id by which the shop's operator knows the order. */
  aifiOrderId?: string
}

interface Payment {
  cardBrand?: string
  cardFourDigits?: string
  tesselTenderName?: string
  totalTax: number
  tippingAmount: number
  donationAmount: number
}

/** The order's number, which has to be there: people couldn't ask about the order otherwise. */
const aNumberOrWord: Reader<string> = { read: (value) => aText.read(value) || undefined }
const aMoment: Reader<number> = {
  read: (value) => aTime.read(value) ?? aTime.read(Date.parse(aText.read(value) ?? '')),
}

const orderReader = recordOf<PaidOrder>({
  orderId: aNumberOrWord,
  timeOfIssue: aMoment,
  amount: aNumber,
  cart: listOf(recordOf<PaidOrder['cart'][number]>({ name: aText, ...each(aNumber, 'quantity', 'price') })),
  'aifiOrderId?': aText,
})

const entryReader = recordOf<Payment & { orderJson: string }>({
  orderJson: aText,
  ...each(aText, 'cardBrand?', 'cardFourDigits?', 'tesselTenderName?'),
  ...each(anAmount, 'totalTax', 'tippingAmount', 'donationAmount'),
})

const visitReader: Reader<AifiOrder> = {
  read(value, miss) {
    const { orderJson = '', ...payment } = entryReader.read(value, miss) ?? {}
    const order = isJsonString(orderJson) && orderReader.read(JSON.parse(orderJson), miss)
    return order ? { ...order, ...(payment as Payment) } : undefined
  },
}

/**
 * Reads the orders. One that can't be read leaves the others. When none can, there is no list: it would say that there
 * were none.
 */
export const aifiOrdersReader = recordOf<{ orderList: AifiOrder[] }>({
  orderList: { read: listOf(visitReader).read },
})

import { sumOf } from '../../foundation/values/lists'
import { aNumber, aText, aTime, listOrNothing, recordOf, type Reader } from '../../foundation/values/reader'

interface Taken {
  quantity: number
  productName: string
  /** Price of one. */
  price?: number
  tax?: number
}

/** A purchase from a vending fridge, in the words of its operator. */
export interface FridgeOrder {
  instantid: string
  /** Milliseconds since the epoch. */
  when: number
  rows: Taken[]
  currency?: string
}

const fridgeOrder = recordOf<FridgeOrder>({
  instantid: aText,
  when: aTime,
  rows: listOrNothing(
    recordOf<Taken>({ quantity: aNumber, productName: aText, 'price?': aNumber, 'tax?': aNumber }),
  ),
  'currency?': aText,
})

/** Reads an order, which comes as JSON text. One that can't be read leaves the others. */
const aSentOrder: Reader<FridgeOrder> = {
  read(sent, report) {
    const { orderJson } = (sent ?? {}) as { orderJson?: unknown }
    try {
      return fridgeOrder.read(JSON.parse(String(orderJson)), report)
    } catch {
      return undefined
    }
  },
}

export const fridgeOrders = recordOf<{ orderList: FridgeOrder[] }>({ orderList: listOrNothing(aSentOrder) })

/**
 * Parts into which prices are cut before they are added: those of the operator are fractions like 0.1, whose binary
 * sums have tails.
 */
const PARTS = 10_000

export const fridgeAmount = ({ rows }: Pick<FridgeOrder, 'rows'>): number =>
  sumOf(rows, ({ price = 0, quantity, tax = 0 }) => Math.round(quantity * (price + tax) * PARTS)) / PARTS

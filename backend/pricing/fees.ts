/*
 * Lists the fees of a basket for cutlery, service and delivery from the rates of the outlet and
 * its till. The caller has already counted the units and added up the price, and each list stays
 * empty where nothing is due.
 */
import { ORDER_TYPE } from '../../src/catalogue/records/orderTypes'
import type { CartFee } from '../../src/ordering/prices/backendCart'
import type { StoreRecord } from '../site/stores'
import type { TillRules } from '../site/tills'

interface Basket {
  type: number
  style: number
  useCutlery: boolean
  units: number
  /** Of all its lines. */
  price: number
}

/**
 * Compared with `style`, whereas `ORDER_TYPE` has the values for `type`. Either of them alone
 * makes an order a delivery.
 */
const DELIVERED = 2

/**
 * A list, so that callers can spread it: an amount of 0 or less leaves no entry.
 */
const fee = (description: string, price: number): CartFee[] => (price > 0 ? [{ description, price }] : [])

/** An outlet's own rates are fractions, those of its fees for kinds of orders are percentages. */
export function fees(store: StoreRecord, till: TillRules, { type, style, useCutlery, units, price }: Basket) {
  const { cutleryFee, perItemCutleryFee, baseServiceFee, perItemServiceFee, serviceFeePercent } = store
  // The percentage is a fraction here, so 0.05 of 1000 is 50. For the fees by kind below, the same
  // share is written as 5 and divided by 100.
  const service = (baseServiceFee ?? 0) + units * (perItemServiceFee ?? 0) + price * (serviceFeePercent ?? 0)
  const ofKind = (store.storeOrderFees ?? []).filter(
    ({ orderType, orderStyle }) => orderType === type && (orderStyle ?? style) === style,
  )
  const isDelivered = type === ORDER_TYPE.delivery || style === DELIVERED
  return {
    cutleryFees: useCutlery ? fee('Cutlery Fee', (cutleryFee ?? 0) + units * (perItemCutleryFee ?? 0)) : [],
    serviceFees: [
      ...fee('Service Fees', Math.round(service)),
      ...ofKind.flatMap((one) =>
        fee(
          one.externalName,
          Math.round(one.baseFee + units * one.perItemServiceFee + (price * one.serviceFeePercent) / 100),
        ),
      ),
    ],
    deliveryFees: isDelivered ? fee('Delivery', till.deliveryFee ?? 0) : [],
  }
}

/*
 * Works out what a basket costs beyond its dishes. `additions` counts the units once, derives the
 * fees and deposits from them, and returns these with a total that the caller can add to the price
 * of the lines. Fees are lists of named entries, in which those that come to nothing are left out,
 * while deposits are plain sums.
 */
import { ORDER_STYLE, ORDER_TYPE } from '../../src/catalogue/records/orderTypes'
import { sumOf } from '../../src/foundation/values/lists'
import type { CartFee } from '../../src/ordering/prices/backendCart'
import type { StoreRecord } from '../site/stores'
import type { TillRules } from '../site/tills'
import type { PricedLine } from './lines'

interface Basket {
  type: number
  style: number
  useCutlery: boolean
  lines: readonly PricedLine[]
  /** Price of all its lines. */
  price: number
}

const fee = (description: string, price: number): CartFee[] => (price > 0 ? [{ description, price }] : [])

/** Fees and deposits, and their sum. */
export function additions(store: StoreRecord, till: TillRules, basket: Basket) {
  const { lines, style, type, useCutlery } = basket
  const units = sumOf(lines, ({ quantity }) => quantity)
  // Deposits belong to the size of a dish, so a line without a size adds 0. Two bottles at 20 each
  // add 40.
  const depositOf = (field: 'recycleDeposit' | 'cateringDeposit') =>
    store.bottleDeposits ? sumOf(lines, ({ size, quantity }) => (size?.level[field] ?? 0) * quantity) : 0

  const isDelivered = type === ORDER_TYPE.delivery || style === ORDER_STYLE.delivery
  const fees = {
    cutleryFees: useCutlery
      ? fee('Cutlery Fee', (store.cutleryFee ?? 0) + units * (store.perItemCutleryFee ?? 0))
      : [],
    serviceFees: serviceFees(store, basket, units),
    deliveryFees: isDelivered ? fee('Delivery', till.deliveryFee ?? 0) : [],
  }
  const deposits = {
    recycleDeposit: depositOf('recycleDeposit'),
    cateringDeposit: depositOf('cateringDeposit'),
  }
  const total =
    sumOf(Object.values(fees).flat(), ({ price }) => price) +
    sumOf(Object.values(deposits), (amount) => amount)
  return { ...fees, ...deposits, total }
}

/** Service fees. An outlet's own rates are fractions, those of its fees for kinds of orders are percentages. */
function serviceFees(store: StoreRecord, { type, style, price }: Basket, units: number): CartFee[] {
  const { baseServiceFee, perItemServiceFee, serviceFeePercent, storeOrderFees } = store
  // With a base of 50, 3 units at 10 and a price of 1000 at 0.05, this is 50 + 30 + 50 = 130.
  const own = (baseServiceFee ?? 0) + units * (perItemServiceFee ?? 0) + price * (serviceFeePercent ?? 0)
  // A fee without a style of its own fits any style, since the order's own style then stands in
  // for it. The type must match in any case.
  const ofKind = (storeOrderFees ?? []).filter(
    ({ orderType, orderStyle }) => orderType === type && (orderStyle ?? style) === style,
  )
  // Each fee is rounded by itself, so the total equals the sum of the entries that people see.
  return [
    ...fee('Service Fees', Math.round(own)),
    ...ofKind.flatMap((one) =>
      fee(
        one.externalName,
        Math.round(one.baseFee + units * one.perItemServiceFee + (price * one.serviceFeePercent) / 100),
      ),
    ),
  ]
}

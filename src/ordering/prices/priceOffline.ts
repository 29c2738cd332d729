import { calculateModifierPrices } from '../../catalogue/items/priceBands'
import type { MenuItem, MenuItemLevel } from '../../catalogue/records/menu'
import type { Modifier } from '../../catalogue/records/modifiers'
import { ORDER_STYLE, ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Store, StoreOrderFee } from '../../catalogue/records/store'
import { hasTaxOnTop } from '../../catalogue/stores/taxOnTop'
import { sumOf } from '../../foundation/values/lists'
import type { CartLine } from '../cart/cartLine'
import type { BackendCart, CartFee } from './backendCart'
import { standardiseCart } from './standardiseCart'

/** A line with all that the phone knows of it. */
export interface KnownLine {
  line: Pick<CartLine, 'menuItemLevelId' | 'quantity' | 'weightInGrams'>
  /** The price of the whole line, less what an offer on the dish takes off. */
  price: number
  item: Taxed<MenuItem> | null
  level: Pick<MenuItemLevel, 'price'> | null
  modifiers: readonly {
    modifier: Taxed<Modifier> & Pick<Modifier, 'price' | 'priceBands'>
    quantity: number
  }[]
}

type Taxed<Dish extends { taxRate?: unknown; taxRateTA?: unknown }> = Pick<Dish, 'taxRate' | 'taxRateTA'>

type TaxingStore = Pick<
  Store,
  | 'baseServiceFee'
  | 'country'
  | 'perItemServiceFee'
  | 'serviceFeePercent'
  | 'serviceFeeTaxRate'
  | 'showServiceFeeOptions'
  | 'storeOrderFees'
>

/** The phone's own price of what somebody takes off a shelf, for as long as nobody else can tell. */
export function priceOffline(
  known: readonly KnownLine[],
  { store, style, serviceName }: { store: TaxingStore; style: number; serviceName: string },
): BackendCart & { reportTax: number } {
  const isOnTop = hasTaxOnTop(store)
  const rateOf = ({ taxRate, taxRateTA }: Taxed<MenuItem> = {}) =>
    (style === ORDER_STYLE.eatIn ? taxRate : taxRateTA) ?? 0
  const taxOf = (price: number, rate: number) => taxIn(price, rate, isOnTop)

  const taxes = known.map(({ item, level, line, modifiers }) => {
    const { quantity, weightInGrams } = line
    const price = level?.price ?? 0
    const own = weightInGrams ? Math.floor((price * weightInGrams) / 1000) : price
    const ofChoices = sumOf(modifiers, (one) => {
      const { currentTotalPrice } = calculateModifierPrices(one.modifier, Math.max(one.quantity, 1))
      return Math.round(taxOf(currentTotalPrice, rateOf(one.modifier)))
    })
    return (Math.floor(taxOf(own, rateOf(item ?? {}))) + ofChoices) * quantity
  })

  const total = Math.round(sumOf(known, ({ price }) => price))
  const units = sumOf(known, ({ line }) => line.quantity)
  const fees = feesOf(store, style, serviceName).map(({ name, base, each, share, taxRate }) => {
    const price = Math.round(base + units * each + total * share)
    const tax = Math.round(taxOf(price, taxRate))
    return { description: name, price: isOnTop ? price + tax : price, tax }
  })
  const reportTax = sumOf(taxes, (tax) => tax) + sumOf(fees, ({ tax }) => tax)
  const priceWithTax = total + (isOnTop ? sumOf(taxes, (tax) => tax) : 0)
  const cart = standardiseCart(
    {
      items: known.map(({ line, price }, row) => ({
        menuItemLevelId: line.menuItemLevelId,
        quantity: line.quantity,
        price,
        tax: isOnTop ? taxes[row]! : 0,
      })),
      cartPrice: priceWithTax + sumOf(fees, ({ price }) => price),
      tax: isOnTop ? reportTax : 0,
      serviceFees: fees.flatMap(({ description, price }): CartFee[] =>
        price ? [{ description, price }] : [],
      ),
    },
    total,
  )
  return { ...cart, reportTax }
}

/** Rates are fractions like 0.0725, which no binary number holds: whole numbers do. */
const PARTS = 1_000_000

function taxIn(price: number, rate: number, isOnTop: boolean): number {
  const parts = Math.round(rate * PARTS)
  return (price * parts) / (isOnTop ? PARTS : PARTS + parts)
}

interface Fee {
  name: string
  base: number
  each: number
  /** A fraction of what the dishes cost. */
  share: number
  taxRate: number
}

/** The store's own rates are fractions, those of its further fees percentages. */
function feesOf(store: TaxingStore, style: number, serviceName: string): Fee[] {
  const own: Fee = {
    name: serviceName,
    base: store.baseServiceFee ?? 0,
    each: store.perItemServiceFee ?? 0,
    share: store.serviceFeePercent ?? 0,
    taxRate: store.serviceFeeTaxRate ?? 0,
  }
  const applies = ({ orderStyle, orderType }: StoreOrderFee) =>
    orderType === ORDER_TYPE.scanAndGo && (orderStyle ?? style) === style
  const more = (store.storeOrderFees ?? []).filter(applies).map((fee) => ({
    name: fee.externalName,
    base: fee.baseFee,
    each: fee.perItemServiceFee,
    share: fee.serviceFeePercent / 100,
    taxRate: fee.serviceFeeTaxRate / 100,
  }))
  return store.showServiceFeeOptions ? [own, ...more] : more
}

/*
 * Makes allowances, wallets and priced carts for tests, with defaults that the given fields
 * replace. For a priced cart, each short row becomes an item of the backend's reply and a line of
 * the basket, which the app's own pricing code then brings together.
 */
import { allowance } from '../backend/site/people/allowances'
import type { MenuItem, Received } from '../src/catalogue/records/menu'
import type { Allowance } from '../src/customer/allowance'
import type { BackendCart } from '../src/ordering/prices/backendCart'
import { pricedCart, type PricedCart } from '../src/ordering/prices/pricedCart'
import { standardiseCart } from '../src/ordering/prices/standardiseCart'
import type { BadgePayWallet, TesselWallet } from '../src/ordering/tenders/purses'
import { aLine } from './cart'

/** An allowance that pays for everything. */
export const anAllowance = (fields: Partial<Allowance> = {}): Allowance =>
  allowance(1, 'Lunch', { amountLimit: 10_000, ordinality: 0, ...fields })

export const aPurse = (databaseId: number, fields: Partial<TesselWallet> = {}): TesselWallet => ({
  name: 'Campus card',
  balance: 0,
  balanceText: '',
  balanceTextCheckout: '',
  tenderId: databaseId,
  databaseId,
  tenderType: 2,
  ...fields,
})

export const aBadge = (fields: Partial<BadgePayWallet> = {}): BadgePayWallet => ({
  name: 'Badge',
  paymentProviderId: 1,
  storePaymentTenderId: 1,
  paymentTypeId: 1,
  amount: 0,
  ...fields,
})

export type Row = [menuItemLevelId: number, quantity: number, price: number, more?: object]

/** The price of these lines. The item of a size has ten times its id. */
export function aPricedCart(rows: Row[], reply: Received<BackendCart> = {}): PricedCart {
  // `more` is spread last, so it can replace the tax of 0 or add fields to the reply.
  const items = rows.map(([menuItemLevelId, quantity, price, more]) => ({
    menuItemLevelId,
    quantity,
    price,
    tax: 0,
    ...more,
  }))
  // The index serves as id, so two rows of the same size remain separate lines. The row's price
  // goes only into the reply: the line keeps the 300 of `aLine`.
  const lines = items.map(({ menuItemLevelId, quantity }, index) =>
    aLine({ id: String(index), menuItemLevelId, quantity }),
  )
  // Size 12 belongs to item 120, for example.
  const dishes = { itemOf: (id: number) => ({ id: id * 10 }) as MenuItem, modifierName: () => null }
  return pricedCart(standardiseCart({ items, ...reply }, 0), lines, dishes)
}

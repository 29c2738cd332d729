import { expect, it } from 'vitest'
import { priceOffline, type KnownLine } from './priceOffline'

type Shop = Parameters<typeof priceOffline>[1]['store']

/** `price`: of one unit, without its choices; for a weighed dish, of a kilogram. */
const some = (quantity: number, price: number, more: Partial<KnownLine> = {}, grams = 0): KnownLine => ({
  line: { menuItemLevelId: 1, quantity, weightInGrams: grams },
  price: grams ? (price * grams) / 1000 : quantity * price,
  item: { taxRate: 0.2, taxRateTA: 0.2 },
  level: { price },
  modifiers: [],
  ...more,
})

const oat = { modifier: { price: 33, priceBands: [], taxRate: 0.2, taxRateTA: 0.2 }, quantity: 1 }
const service = {
  showServiceFeeOptions: true,
  baseServiceFee: 50,
  perItemServiceFee: 10,
  serviceFeePercent: 0.05,
  serviceFeeTaxRate: 0.2,
}
const fee = {
  orderType: 3,
  baseFee: 50,
  perItemServiceFee: 10,
  serviceFeePercent: 5,
  serviceFeeTaxRate: 20,
  externalName: 'Shelf',
}
const [eatIn, takeaway] = [0, 1]

it.each<[string, Partial<Shop> & { country: string }, KnownLine, number, object]>([
  ['two at 1000', { country: 'US' }, some(2, 1000), eatIn, { cartPrice: 2400, tax: 400, reportTax: 400 }],
  ['two at 1000', { country: 'GB' }, some(2, 1000), eatIn, { cartPrice: 2000, tax: 0, reportTax: 332 }],
  ['250 g at 1000 a kilogram', { country: 'US' }, some(1, 1000, {}, 250), eatIn, { cartPrice: 300 }],
  [
    'two at 300 with oat at 33',
    { country: 'US' },
    some(2, 300, { price: 666, modifiers: [oat] }),
    eatIn,
    { cartPrice: 800 },
  ],
  ['one at 7.25 %', { country: 'US' }, some(1, 400, { item: { taxRate: 0.0725 } }), eatIn, { tax: 29 }],
  ['one eaten in', { country: 'GB' }, some(1, 600, { item: { taxRate: 0.2 } }), eatIn, { reportTax: 100 }],
  [
    'one taken away',
    { country: 'GB' },
    some(1, 600, { item: { taxRate: 0.2, taxRateTA: 0 } }),
    takeaway,
    { reportTax: 0 },
  ],
  [
    'three and the service',
    { country: 'US', ...service },
    some(3, 400, { item: {} }),
    eatIn,
    { cartPrice: 1368 },
  ],
  [
    'three and the service',
    { country: 'GB', ...service },
    some(3, 400, { item: {} }),
    eatIn,
    { cartPrice: 1340 },
  ],
  [
    'three and a fee for shelves',
    { country: 'US', storeOrderFees: [fee, { ...fee, orderType: 7 }, { ...fee, orderStyle: takeaway }] },
    some(3, 400, { item: {} }),
    eatIn,
    { cartPrice: 1368, serviceFees: [{ description: 'Shelf', price: 168 }] },
  ],
])('%s in a store of %o', (_what, store, line, style, price) => {
  expect(priceOffline([line], { store, style, serviceName: 'Service' })).toMatchObject(price)
})

import { expect, test } from 'vitest'
import { aLine, aLineMenu } from '../../../testing/cart'
import { withQuantity } from './quantity'

const stock = (number: number) => ({ message: 'THIS_ITEM_ONLY_HAS__NUMBER__LEFT_IN_STOCK', number })
const atOnce = (number: number) => ({ message: 'ONLY__NUMBER__ALLOWED_AT_ONCE', number })
const limit = (max: number, ordered: number) => aLineMenu({}, {}, { max, ordered })

test.each([
  ['plus', 1, 2, aLineMenu(), 2, undefined],
  ['plus up to the stock', 1, 2, aLineMenu({}, { inventoryLevel: 2 }), 2, undefined],
  ['plus beyond the stock', 2, 3, aLineMenu({}, { inventoryLevel: 2 }), 2, stock(2)],
  ['plus after others bought the stock', 5, 6, aLineMenu({}, { inventoryLevel: 2 }), 2, stock(2)],
  ['plus up to the maximum', 2, 3, aLineMenu({ maxQuantity: 3 }), 3, undefined],
  ['plus beyond the maximum', 3, 4, aLineMenu({ maxQuantity: 3 }), 3, atOnce(3)],
  [
    'typed above stock and maximum',
    1,
    12,
    aLineMenu({ maxQuantity: 5 }, { inventoryLevel: 10 }),
    10,
    stock(10),
  ],
  ['minus to the minimum', 4, 3, aLineMenu({ minQuantity: 3 }), 3, undefined],
  ['minus below the minimum', 3, 2, aLineMenu({ minQuantity: 3 }), 0, undefined],
  ['minus from the last one', 1, 0, aLineMenu(), 0, undefined],
  ['plus for what is weighed', 1, 2, aLineMenu({ priceByWeight: true }), 1, undefined],
  ['minus for what is weighed', 1, 0, aLineMenu({ priceByWeight: true }), 0, undefined],
  ['typed above the day’s limit, 2 had and 1 on another line', 1, 4, limit(5, 2), 2, atOnce(5)],
  ['plus when the day’s limit is used up', 1, 2, limit(5, 5), 1, atOnce(5)],
  ['minus when the day’s limit is exceeded', 4, 3, limit(5, 5), 3, undefined],
])('%s', (_case, present, wanted, menu, expected, notice) => {
  const other = aLine({ id: 'other' })
  const change = withQuantity([aLine({ quantity: present }), other], '1', wanted, menu)
  const changed = change.lines.filter((line) => line !== other)
  expect(changed).toMatchObject(
    expected ? [{ quantity: expected, selectedItemTotalPrice: 300 * expected }] : [],
  )
  if (notice) expect(change.notice).toMatchObject(notice)
  else expect(change.notice).toBeUndefined()
})

test('a new price takes over with the next change, for what is weighed by the gram', () => {
  const priced = { price: 1199, recycleDeposit: 10 }
  const salad = aLine({ weightInGrams: 255, unitPrice: 1249, quantity: 2 })
  const change = (line = salad, menu = aLineMenu({}, priced)) => withQuantity([line], '1', 1, menu).lines[0]
  expect(change()?.selectedItemTotalPrice).toBe(365)
  expect(
    change(aLine({ quantity: 3, selectedItemTotalPrice: 930 }), { ...aLineMenu(), of: () => null }),
  ).toMatchObject({ quantity: 1, selectedItemTotalPrice: 310 })
})

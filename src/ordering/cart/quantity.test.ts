import { expect, test } from 'vitest'
import { aLine, aLineMenu } from '../../../testing/cart'
import { fittedToMenu, withQuantity } from './quantity'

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
  const other = aLine({ id: 'other', menuItemLevelId: 2 })
  const change = withQuantity([aLine({ quantity: present }), other], '1', wanted, menu)
  const changed = change.lines.filter((line) => line !== other)
  expect(changed).toMatchObject(
    expected ? [{ quantity: expected, selectedItemTotalPrice: 300 * expected }] : [],
  )
  if (notice) expect(change.notice).toMatchObject(notice)
  else expect(change.notice).toBeUndefined()
})

const forThree = ['Ana', 'Ben', 'Cy'].map((recipientName) => aLine({ id: recipientName, recipientName }))

test.each([
  ['at least 3', { minQuantity: 3 }, {}, [1, 1, 1]],
  ['at least 4', { minQuantity: 4 }, {}, []],
  ['at most 2', { maxQuantity: 2 }, {}, [1, 1]],
  ['2 left', {}, { inventoryLevel: 2 }, [1, 1]],
  ['2 left, at least 3', { minQuantity: 3 }, { inventoryLevel: 2 }, []],
])('a dish for three people, of which one can have %s', (_case, item, level, expected) => {
  const { fewer, lines } = fittedToMenu(forThree, aLineMenu(item, level))
  expect(lines.map(({ quantity }) => quantity)).toEqual(expected)
  expect([fewer.length, lines === forThree]).toEqual(expected.length < 3 ? [1, false] : [0, true])
})

test('plus and minus for one person count what the others have', () => {
  const change = (wanted: number, item: object) =>
    withQuantity(forThree, 'Ana', wanted, aLineMenu(item)).lines.map(({ quantity }) => quantity)
  expect(change(3, { maxQuantity: 4 })).toEqual([2, 1, 1])
  const [ana, ...others] = forThree
  const two = [{ ...ana!, quantity: 2 }, ...others]
  expect(withQuantity(two, 'Ana', 1, aLineMenu({ minQuantity: 3 })).lines).toHaveLength(3)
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

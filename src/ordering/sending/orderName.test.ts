import { expect, test } from 'vitest'
import { aLine } from '../../../testing/cart'
import { orderName } from './orderName'

const evening = new Date(2027, 0, 4, 23, 55).getTime()
const order = { cart: [aLine()], comments: '', requestedCompletionTime: evening }
const basket = { cartId: 'a', refused: '' }
const nameWith = (more: object, of: object = {}) => orderName({ ...order, ...more }, { ...basket, ...of })

test.each<[what: string, name: string, isSame: boolean]>([
  ['line has another id and price', nameWith({ cart: [aLine({ id: 'x', unitPrice: 5 })] }), true],
  ['time has moved on past midnight', nameWith({ requestedCompletionTime: evening + 600_000 }), true],
  ['lunch is for the next day', nameWith({ requestedCompletionTime: evening + 12 * 3_600_000 }), false],
  ['line has one more', nameWith({ cart: [aLine({ quantity: 2 })] }), false],
  ['kitchen reads other words', nameWith({ comments: 'No nuts' }), false],
  ['basket is another one', nameWith({}, { cartId: 'b' }), false],
  ['backend has refused it', nameWith({}, { refused: 'x' }), false],
])('an order whose %s', (_what, name, isSame) => {
  expect(name === nameWith({})).toBe(isSame)
})

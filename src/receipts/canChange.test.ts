/*
 * Pins down until when an event can be changed, and which names `paidWith` lists and in what
 * order.
 */
import { expect, test } from 'vitest'
import { aTrade } from '../../testing/orders'
import { canChange } from './canChange'
import { paidWith } from './paidWith'

const HOUR = 3_600_000
const outlet = { hospitalityPostPaymentEnabled: true, hospitalityAllowedCancellationTimeInHours: 4 }

// With `now` at 0, the hours are the time left. The limit itself still counts: 4 hours equal 4 ×
// `HOUR`, and 3 fall short. Each later row breaks one condition with 5 hours left.
test.each([
  ['in 5 hours', 5, {}, outlet, true],
  ['in 4 hours', 4, {}, outlet, true],
  ['in 3 hours', 3, {}, outlet, false],
  ['called off', 5, { state: 7 }, outlet, false],
  ['no event', 5, { type: 7 }, outlet, false],
  ['paid at once', 5, {}, { ...outlet, hospitalityPostPaymentEnabled: false }, false],
  ['at another site', 5, {}, undefined, false],
])('an event %s can be changed: %s', (_case, hours, facts, store, can) => {
  const order = aTrade({ type: 4, state: 1, requestedCompletionTime: hours * HOUR, ...facts })
  expect(canChange(order, store, 0)).toBe(can)
})

// An allowance is named only if something was charged to it, so 'Lunch' is missing from the third
// row.
test.each([
  [{ last4: '4242', cardBrand: 'visa' }, ['Visa \u200e••••\u00a04242']],
  [
    { last4: '4242', credit: 50, amountChargedToAllowance: 5, allowanceName: 'Lunch' },
    ['Credit', 'Lunch', '\u200e••••\u00a04242'],
  ],
  [{ tesselTenderList: 'Campus cards', allowanceName: 'Lunch' }, ['Campus cards']],
  [{ last4: '4242', state: 7 }, []],
])('who has paid with %o', (facts, names) => {
  expect(paidWith(aTrade(facts), 'Credit')).toEqual(names)
})

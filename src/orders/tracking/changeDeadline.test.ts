/*
 * Checks until when an order can be edited or cancelled, with deadlines read as minutes from a
 * fixed noon. A table runs one change, one order state and a list of dishes through
 * `changeDeadline`, where the earliest end wins. Infinity stands for no limit and -Infinity for
 * never; both pass unchanged through the subtraction and division in `endOf`.
 */
import { expect, test } from 'vitest'
import { aTrade } from '../../../testing/orders'
import type { MenuItem } from '../../catalogue/records/menu'
import { changeDeadline, type Change } from './changeDeadline'

const NOON = 1_800_000_000_000
const MINUTE = 60_000
/**
 * Each limit has its own anchor: waiting orders count from -5, accepted ones forward from 0 and
 * back from 12.
 */
const times = {
  submitTime: NOON - 5 * MINUTE,
  responseTime: NOON,
  requestedCompletionTime: NOON + 12 * MINUTE,
}

/** Minutes from noon to the deadline. */
const endOf = (change: Change, state: number, ...items: (Partial<MenuItem> | undefined)[]) =>
  (changeDeadline(change, aTrade({ ...times, state }), items as MenuItem[]).end - NOON) / MINUTE

// With 300 seconds after acceptance the end is minute 5; 600 seconds before collection gives 12 -
// 10 = 2, and the smaller one counts. An `editTimeInSeconds` of 0 is still a limit while the order
// waits, so it ends at -5, the moment of submitting.
test.each<[string, Change, number, (Partial<MenuItem> | undefined)[], number]>([
  ['no limit while it waits', 'edit', 1, [{ canEdit: true }], Infinity],
  ['closed from the start', 'edit', 1, [{ canEdit: true, editTimeInSeconds: 0 }], -5],
  [
    'the first dish closes it',
    'cancel',
    1,
    [{ canCancel: true }, { canCancel: true, cancellationTimeInSeconds: 60 }],
    -4,
  ],
  ['a dish that can’t', 'cancel', 1, [{ canCancel: true }, {}], -Infinity],
  ['a dish that the menu has lost', 'cancel', 1, [{ canCancel: true }, undefined], -Infinity],
  ['what counts earlier: after', 'edit', 3, [{ canEditAfterAccept: 300, canEditBeforeCollection: 60 }], 5],
  ['what counts earlier: before', 'edit', 3, [{ canEditAfterAccept: 300, canEditBeforeCollection: 600 }], 2],
  [
    'the second pair of fields',
    'edit',
    3,
    [{ canEditAfterAccept: true, editTimeInSecondsBeforeCollection: 600 }],
    2,
  ],
  ['a plain true', 'cancel', 4, [{ canCancelAfterAccept: true }], Infinity],
  ['allowed only before', 'cancel', 3, [{ canCancel: true }], -Infinity],
  ['no dishes to ask', 'cancel', 4, [], Infinity],
  ['no dishes to change', 'edit', 1, [], -Infinity],
  ['on its way', 'cancel', 9, [{ canCancel: true, canCancelAfterAccept: true }], -Infinity],
  ['over', 'edit', 6, [{ canEdit: true, canEditAfterAccept: true }], -Infinity],
])('%s', (_case, change, state, items, end) => {
  expect(endOf(change, state, ...items)).toBe(end)
})

test('what people have scanned is theirs: another order would charge them twice', () => {
  const items = [{ canEdit: true, canCancel: true } as MenuItem]
  const order = aTrade({ ...times, state: 1, type: 3 })
  const ends = (['edit', 'cancel'] as const).map((change) => changeDeadline(change, order, items).end)
  // Only the edit is barred by the order's type; the cancel still asks the dish, which sets no
  // time.
  expect(ends).toEqual([-Infinity, Infinity])
})

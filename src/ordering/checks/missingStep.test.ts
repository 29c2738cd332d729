import { expect, it } from 'vitest'
import type { PlaceCtrl } from '../places/PlaceCtrl'
import { missingStep } from './missingStep'

const texts = { t: (key: string) => key } as Parameters<typeof missingStep>[0]['texts']

/** The place of an order that can be paid. */
const place = {
  state: { isOpen: true },
  missing: null as PlaceCtrl['missing'],
  address: { state: { saved: [{}] } },
  lockers: { state: { isFull: false } },
  point: { canChange: true, text: 'Choose a point' },
}
const time = { text: '12:00', obstacle: null, choice: 'free' as const }
const ready = { time, isOverLimit: false, lacks: {} }

type Case = [string, Partial<typeof place>, Partial<Parameters<typeof missingStep>[1]>, string | null]

it.each<Case>([
  ['nothing', {}, {}, null],
  ['nobody knows yet where it goes', { state: { isOpen: false }, missing: 'point' }, {}, null],
  ['its point', { missing: 'point' }, { lacks: { phone: true } }, 'point: Choose a point'],
  ['its table', { missing: 'table' }, {}, 'table: CHOOSE_TABLE'],
  ['one of the saved addresses', { missing: 'address' }, {}, 'address: CHOOSE_DELIVERY'],
  [
    'the first address',
    { missing: 'address', address: { state: { saved: [] } } },
    {},
    'address: ADD_NEW_ADDRESS',
  ],
  [
    'a point whose lockers aren’t full',
    { lockers: { state: { isFull: true } } },
    {},
    'point: PLEASE_CHOOSE_A_DIFFERENT_COLLECTION_POINT',
  ],
  ['a time', {}, { time: { ...time, text: '' }, lacks: { phone: true } }, 'time: CHANGE_TIME'],
  ['a time at which the store isn’t busy', {}, { time: { ...time, obstacle: 'busy' } }, 'time: CHANGE_TIME'],
  ['a time that nobody may choose', {}, { time: { ...time, text: '', choice: 'none' } }, null],
  ['a time that is being looked for', {}, { time: { ...time, text: '', obstacle: 'asking' } }, null],
  ['a time with room for so many dishes', {}, { isOverLimit: true }, 'time: CHANGE_TIME'],
  [
    'a phone number before a way to pay',
    {},
    { lacks: { method: true, phone: true } },
    'phone: FILL_IN_PHONE_NUMBER',
  ],
  ['a way to pay', {}, { lacks: { method: true, phone: false } }, 'method: SELECT_PAYMENT_METHOD'],
])('asks for what an order lacks: %s', (_what, where, known, asked) => {
  const order = { ...ready, ...known, place: { ...place, ...where } as unknown as PlaceCtrl }
  const step = missingStep({ texts }, order)
  expect(step && `${step.what}: ${step.text}`).toBe(asked)
})

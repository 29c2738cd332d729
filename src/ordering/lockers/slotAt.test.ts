import { expect, it } from 'vitest'
import { at } from '../../../testing/times'
import { slotAt } from './slotAt'

const night = { id: 1, start_time: '22:00:00', end_time: '02:00:00' }
const early = { id: 2, start_time: '09:00:00', end_time: '10:00:00' }
const late = { id: 3, start_time: '10:00:00', end_time: '11:00:00' }

it.each([
  ['23:30', 1],
  ['1:15', 1],
  ['12:00', undefined],
  ['10:00', 2],
  ['10:01', 3],
])('a locker is kept at %s in slot %s', (time, id) => {
  expect(slotAt([night, early, late], at(time))?.id).toBe(id)
})

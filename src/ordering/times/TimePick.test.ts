import { expect, it } from 'vitest'
import { at } from '../../../testing/times'
import { TimePick } from './TimePick'

it('chooses the first time of an hour with the hour', () => {
  const period = { weekday: 1, date: '2027-01-04', start: 11 * 60, end: 15 * 60 + 30 }
  const pick = new TimePick({ periods: [period], earliest: at('10:50'), step: 5 }, null)
  pick.chooseHour(12)
  expect(pick.state.time).toEqual(at('12:00'))
})

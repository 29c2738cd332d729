/*
 * Checks what customers are told about a store's opening: whether it is open now, when it opens
 * next, the table of its week, and the end of a run of holidays. The state is worked out from that
 * table and not from the store itself, so the first cases exercise both steps together.
 */
import { describe, expect, it } from 'vitest'
import { aStore, at, daily, english, holiday, open } from '../../../testing/times'
import type { OpeningPeriod } from '../records/store'
import { holidayReOpenDate } from './holidays'
import { storeOpenDetails } from './openState'
import { getOpeningHoursStructure } from './weekTable'

/** State of a store that doesn't say how far ahead people may order. */
function stateAt(now: Date, openingPeriods: OpeningPeriod[], holidays: string[] = []) {
  const store = aStore({ openingPeriods, holidays: holidays.map(holiday), maxOrderDaysInAdvance: undefined })
  return storeOpenDetails(getOpeningHoursStructure(store, now, english), now, english.timeFormat)
}

/**
 * The state looks only at the first start and the last end of a day, here minutes 480 and 840. So
 * 11:00 counts as open, and 14:01, minute 841, is the first that doesn't.
 */
const twoPeriods = daily('8:00-10:00', '12:00-14:00')

describe('whether a store is open, and when it opens next', () => {
  // The search for the next opening goes up to seven days ahead, which lets a store with Monday
  // hours alone find next Monday. A day from 0:00 to 0:00 has no open range, so the search starts
  // with tomorrow.
  it.each([
    ['in a period', at('8:00'), twoPeriods, 'open'],
    ['in the break between two periods', at('11:00'), twoPeriods, 'open'],
    ['in the last minute', at('14:00'), twoPeriods, 'open'],
    ['before the first period', at('7:00'), twoPeriods, 'Monday 8:00am'],
    ['after the last period', at('14:01'), twoPeriods, 'Tuesday 8:00am'],
    ['over the weekend', at('9:00', 'Sat'), [open('8:00-17:00', 1, 1)], 'Monday 8:00am'],
    ['today again, next week', at('18:00'), [open('8:00-17:00', 1)], 'Monday 8:00am'],
    ['after midnight of a night period', at('1:30', 'Sat'), [open('22:00-2:00', 5, 6)], 'open'],
    ['on a Sunday written as 7', at('9:00', 'Sun'), [open('8:00-17:00', 7)], 'open'],
    ['until midnight', at('23:00'), [open('18:00-0:00', 1)], 'open'],
    ['on a day marked as closed', at('0:00'), [open('0:00-0:00', 1), open('8:00-9:00', 2)], 'Tuesday 8:00am'],
    ['without any period', at('9:00'), [], ''],
  ])('%s', (_, now, periods, expected) => {
    const { isOpen, reOpenTime } = stateAt(now, periods)
    expect(isOpen ? 'open' : reOpenTime).toBe(expected)
  })

  // The hours of a holiday replace those of its weekday. At 11:00 a holiday from 13:00 is still to
  // open today, although the usual hours began at 8:00.
  it.each([
    ['closed today', '2027-01-04 0:00-0:00', 'Tuesday 8:00am'],
    ['open later today', '2027-01-04 13:00-15:00', 'Monday 1:00pm'],
    ['closed tomorrow', '2027-01-05 0:00-0:00', 'open'],
    [
      'closed for days',
      '2027-01-04 0:00-0:00, 2027-01-05 0:00-0:00, 2027-01-06 0:00-0:00',
      'Thursday 8:00am',
    ],
  ])('a holiday: %s', (_, days, expected) => {
    const { isOpen, reOpenTime } = stateAt(at('11:00'), daily('8:00-17:00'), days.split(', '))
    expect(isOpen ? 'open' : reOpenTime).toBe(expected)
  })
})

it('shows a night period on both days, and holidays beside their weekday', () => {
  const store = aStore({
    openingPeriods: [open('22:00-2:00', 5, 6)],
    holidays: [holiday('2027-01-08 0:00-0:00')],
  })
  const rows = getOpeningHoursStructure(store, at('9:00'), english)
  // Rows start with Sunday, so that a row's index equals `getDay()`, by which the next opening
  // finds its day name. The night is cut at midnight into a Friday and a Saturday part.
  expect(rows.map((row) => row.periods[0])).toEqual([
    ...Array(5).fill('Closed'),
    '10:00 pm - 11:59 pm',
    '12:00 am - 2:00 am',
  ])
  expect(rows[5]).toMatchObject({
    day: 'Friday',
    holidayPeriod: [{ date: '2027-01-08', periods: ['Closed'] }],
  })
})

it('finds the end of a run of closed holidays', () => {
  const holidays = ['2027-12-24 0:00-0:00', '2027-12-25 0:00-0:00', '2027-12-26 0:00-0:00'].map(holiday)
  // The month counts from 0, so 11 is December. The answer is the midnight after the last closed
  // day, even when asked a week before the first.
  expect(holidayReOpenDate(aStore({ holidays }), new Date(2027, 11, 17, 15))).toEqual(new Date(2027, 11, 27))
  expect(holidayReOpenDate(aStore({ holidays: [holiday('2027-12-24 9:00-12:00')] }), at('9:00'))).toBeNull()
})

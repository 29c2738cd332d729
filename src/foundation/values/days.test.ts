import { describe, expect, test } from 'vitest'
import { getDaysArray, getGeneralDaysArray } from './days'
import { getValidTimesComponent } from './openingHours'
import { getWeekNumber, startOfWeek } from './week'

const monday = new Date(2024, 5, 3)

describe('the days of a range', () => {
  test('count while the time of day of the start is reached', () => {
    const wednesday = new Date(2024, 5, 5, 9)
    expect(getDaysArray(new Date(2024, 5, 3, 10), wednesday).map((day) => day.dayOfWeek)).toEqual([
      'MON_SHORT',
      'TUE_SHORT',
    ])
    expect(getDaysArray(monday, wednesday)).toHaveLength(3)
    expect(getDaysArray(wednesday, monday)).toEqual([])
    expect(getDaysArray(null, monday)).toEqual([])
  })

  test('stand at midnight, across the end of a month', () => {
    const days = getGeneralDaysArray(new Date(2024, 5, 30, 10), new Date(2024, 6, 1, 10))
    expect(days).toEqual([
      {
        date: new Date(2024, 5, 30),
        dayOfMonth: 30,
        dayOfWeek: { id: 0, name: 'Sunday', shortName: 'SUN_SHORT' },
      },
      {
        date: new Date(2024, 6, 1),
        dayOfMonth: 1,
        dayOfWeek: { id: 1, name: 'Monday', shortName: 'MON_SHORT' },
      },
    ])
  })
})

test.each([
  [new Date(2021, 0, 3), 2020, 53],
  [new Date(2021, 0, 4), 2021, 1],
  [new Date(2020, 11, 31, 23), 2020, 53],
  [new Date(2024, 11, 30), 2025, 1],
])('%s is in the week of its Thursday', (date, year, week) => {
  expect(getWeekNumber(date)).toEqual([year, week])
})

test.each([monday, new Date(2024, 5, 5, 8, 30, 5), new Date(2024, 5, 9, 15, 30)])(
  'the week of %s starts on Monday',
  (date) => {
    const before = date.getTime()
    expect(startOfWeek(date)).toEqual(monday)
    expect(date.getTime()).toBe(before)
  },
)

describe('the opening periods of a day', () => {
  const hours = { startHour: 8, startMinute: 30, endHour: 17, endMinute: 15 }
  const period = { startWeekdayId: 1, endWeekdayId: 1, ...hours }

  test('are those of its weekday, and of its date where they have one', () => {
    const sunday = { ...period, startWeekdayId: 7 }
    const today = { ...period, date: '2024-06-03' }
    const periods = [period, sunday, today, { ...period, date: '2024-06-10' }]
    expect(getValidTimesComponent(periods, 1, monday)).toEqual([period, today])
    expect(getValidTimesComponent(periods, 0, monday)).toEqual([sunday])
    expect(getValidTimesComponent(periods, null, monday)).toEqual([])
    expect(getValidTimesComponent(undefined, 1, monday)).toEqual([])
  })

  test('have the hours of a holiday on that day only', () => {
    const closesEarly = { ...period, holidayPeriod: [{ date: '2024-06-03', startHour: 10 }] }
    const [onHoliday] = getValidTimesComponent([closesEarly], 1, monday)
    expect(onHoliday).toMatchObject({ startHour: 10, startMinute: 0, endHour: 0, endMinute: 0 })
    const [weekLater] = getValidTimesComponent([closesEarly], 1, new Date(2024, 5, 10))
    expect(weekLater).toMatchObject(hours)
  })
})

/*
 * Checks clock times, dates and durations, mostly by local time. Times of day go out to text and
 * back through a pair of functions that must agree in each format. Dates are built from local
 * parts or from texts without a zone, so those rows hold wherever they run; the case about autumn
 * sets its own zone.
 */
import { describe, expect, test, vi } from 'vitest'
import {
  convertToReadableTimeString,
  convertToTimeString,
  covertReadableTimeStringToMinutes,
  earliestTimeStep,
  fromDateString,
  getDateString,
  isSameDay,
  secToTime,
  timeStringToSeconds,
} from './time'

describe('times of day', () => {
  // Noon and midnight are the delicate rows: hour 0 is written as 12 am, and reading turns that 12
  // into 0 again, while 12 pm stays 12.
  test.each([
    [0, 5, 0, '12:05 am'],
    [9, 0, 0, '9:00 am'],
    [12, 0, 0, '12:00 pm'],
    [12, 15, 0, '12:15 pm'],
    [13, 7, 0, '1:07 pm'],
    [9, 5, 1, '09:05'],
    [21, 5, 2, '2105'],
  ] as const)('%i:%i in format %i reads %s, and back', (hour, minute, format, text) => {
    expect(convertToReadableTimeString(hour, minute, format)).toBe(text)
    expect(covertReadableTimeStringToMinutes(text, format)).toBe(60 * hour + minute)
    expect(covertReadableTimeStringToMinutes(text.replace(' ', ''), format)).toBe(60 * hour + minute)
  })

  test('the plain form never has am or pm', () => {
    expect(convertToTimeString(21, 5, 0)).toBe('21:05')
    expect(convertToTimeString(9, 5, 0)).toBe('9:05')
  })

  test.each([
    ['9', 0],
    ['', 0],
    [null, 0],
    [930, 0],
    ['1:2:3', 0],
    ['soon:ish', 0],
    ['930', 2],
  ] as const)('%j in format %i is no time', (text, format) => {
    expect(covertReadableTimeStringToMinutes(text, format)).toBe(0)
  })
})

// 10:02:30 first becomes 10:03, which is 3 past a multiple of 5, so 2 more minutes give 10:05.
// Less than a second over doesn't start a minute, and a step of 0 or undefined means 5.
test.each([
  ['10:02:30', 5, '10:05:00'],
  ['10:05:00', 5, '10:05:00'],
  ['10:05:00.900', 5, '10:05:00'],
  ['10:58:01', undefined, '11:00:00'],
  ['10:58:01', 0, '11:00:00'],
  ['10:16:00', 15, '10:30:00'],
  ['23:57:10', 5, '24:00:00'],
])('%s moves up in steps of %s minutes to %s', (time, step, next) => {
  const date = new Date(`2024-06-09T${time}`)
  expect(earliestTimeStep(date, step)).toEqual(new Date(`2024-06-09T${next}`))
  expect(date).toEqual(new Date(`2024-06-09T${time}`))
})

// At 01:32 UTC London's clocks show 1:32 for the second time. Setting local minutes would pick the
// first 1:35, an hour too early.
test('the hour that autumn repeats is not started again', () => {
  vi.stubEnv('TZ', 'Europe/London')
  expect(earliestTimeStep(new Date('2024-10-27T01:32:10Z'))).toEqual(new Date('2024-10-27T01:35:00Z'))
  vi.unstubAllEnvs()
})

// A day that the month lacks rolls over: 30 February 2024 becomes 1 March, whose month index is 2.
test('dates as texts and back', () => {
  const now = new Date(2030, 0, 1, 15)
  expect(getDateString(new Date(2024, 5, 9, 23, 59))).toBe('2024-06-09')
  expect(fromDateString('due 2024-6-9T10:00', now)).toEqual(new Date(2024, 5, 9))
  expect(fromDateString('2024-02-30', now)).toEqual(new Date(2024, 2, 1))
  expect([fromDateString('', now), fromDateString('9 June', now), fromDateString(null, now)]).toEqual([
    now,
    now,
    now,
  ])
  expect(isSameDay(new Date(2024, 5, 9, 0, 0), new Date(2024, 5, 9, 23, 59))).toBe(true)
  expect(isSameDay(new Date(2024, 5, 9), new Date(2024, 6, 9))).toBe(false)
})

// Limits belong to the next unit, and a started unit counts whole: 61 seconds are 2min, 3,600 are
// 1hr.
test.each([
  [0, '0s'],
  [59, '59s'],
  [61, '2min'],
  [3_600, '1hr'],
  [3_601, '2hr'],
  [86_400, '1Days'],
  [2_592_000, '1Months'],
  [31_104_000, undefined],
])('%i seconds read %s', (seconds, text) => {
  expect(secToTime(seconds)).toBe(text)
})

test('durations written with colons', () => {
  expect(['1:02:03', '2:03', '45'].map(timeStringToSeconds)).toEqual([3723, 123, 45])
})

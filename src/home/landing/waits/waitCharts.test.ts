/*
 * Checks how barsOf marks the present bar and rates the traffic.
 */
import { expect, test } from 'vitest'
import { barsOf } from './waitCharts'

test.each([
  [[5, 10, 10], 5, 'LESS_BUSY_THAN_NORMAL'],
  [[10, 5, 5], 10, 'BUSIER_THAN_NORMAL'],
  [[10, 10, 10], 10, null],
  [[0, 0, 0], 0, null],
])('waits of %o minutes, the first one now', (slotsData, now, traffic) => {
  const slotsLabels = ['12:00', '12:05', '12:10']
  // Five minutes before 12:04:30 is 11:59:30, and the next step of five is 12:00, the first bar.
  const chart = barsOf({ slotsData, slotsLabels }, new Date(2027, 5, 2, 12, 4, 30))
  expect(chart).toMatchObject({ now, traffic, bars: [{ isNow: true }, { isNow: false }, { isNow: false }] })
})

test('of a moment that isn’t among the bars, nobody knows the wait', () => {
  const chart = barsOf({ slotsData: [5, 10], slotsLabels: ['13:00', '13:05'] }, new Date(2027, 5, 2, 12))
  expect(chart.now).toBe(0)
})

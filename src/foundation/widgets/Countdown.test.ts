/*
 * Drives a countdown through fake timers, so minutes pass at once and `Date.now()` moves along
 * with them. Its callback's events are collected as texts, to be compared in order with what the
 * countdown shows. Durations and reported times are in seconds, but `state.elapsed` and `forward`
 * use milliseconds.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Countdown } from './Countdown'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function begin(seconds?: number) {
  const told: string[] = []
  const countdown = new Countdown((event, elapsed) => told.push(`${event} ${elapsed}`))
  countdown.setDuration(seconds)
  return { countdown, told }
}

// After 301 of 600 seconds, 299 are left, shown as 5 minutes. Later the elapsed time rests at 580
// seconds with no timer pending, still started and without a `complete` event.
test('it runs in whole minutes and rests on the last one', () => {
  const { countdown, told } = begin(600)
  countdown.start()
  expect([countdown.minutesLeft, countdown.share]).toEqual([10, 0.001])
  vi.advanceTimersByTime(301_000)
  expect(countdown.minutesLeft).toBe(5)
  expect(countdown.share).toBeCloseTo(301 / 600)
  vi.advanceTimersByTime(600_000)
  expect([countdown.minutesLeft, countdown.state.elapsed, countdown.state.status]).toEqual([
    1,
    580_000,
    'STARTED',
  ])
  expect(vi.getTimerCount()).toBe(0)
  expect(told).toEqual(['start 0'])
})

// One second is added to each start: 291 seconds gone leave 309, which reads as 6 minutes.
test.each([
  [590, 1],
  [5_000, 1],
  [290, 6],
])('what began %i seconds ago shows %i', (seconds, minutes) => {
  const { countdown } = begin(600)
  countdown.forwardFrom(Date.now() - 1000 * seconds)
  countdown.start()
  vi.advanceTimersByTime(1_000)
  expect(countdown.minutesLeft).toBe(minutes)
})

test('until the duration is known it shows 15 and no ring', () => {
  const { countdown } = begin()
  countdown.start()
  expect([countdown.minutesLeft, countdown.share]).toEqual([15, 0])
  countdown.setDuration(120)
  expect(countdown.minutesLeft).toBe(2)
})

// The minute spent paused isn't counted: the second start resumes at 60.5. Once `forward` has
// completed the run, a further start changes nothing and tells nothing.
test('it goes on after a pause, and begins anew after a stop', () => {
  const { countdown, told } = begin(600)
  countdown.start()
  vi.advanceTimersByTime(60_500)
  countdown.pause()
  vi.advanceTimersByTime(60_000)
  countdown.start()
  vi.advanceTimersByTime(1_000)
  countdown.stop()
  expect(countdown.state.elapsed).toBe(0)
  countdown.forward(600_000)
  countdown.start()
  expect(countdown.state.status).toBe('STOPPED')
  expect(told).toEqual(['start 0', 'pause 60.5', 'start 60.5', 'stop 61.5', 'complete 600'])
})

/*
 * Checks how long an order's countdown lasts, how much of it has passed, and in which states it
 * runs. Durations are in seconds, elapsed time in milliseconds.
 */
import { expect, test } from 'vitest'
import { aTrade, delivery } from '../../../testing/orders'
import type { ReceivedTrade } from './completeTrade'
import { getDuration, getMillisFinishedFromSubmit, isCountingDown } from './countdown'

const minutes = (count: number) => count * 60_000
const noon = Date.UTC(2027, 0, 4, 12)

// A delivery without a usable estimate lasts 15 + 30 minutes, hence 45 * 60. An estimate that
// isn't a number is skipped, so 'soon' gives way to the next one, whose distance of 5 seconds
// counts although it lies before noon. An estimate equal to the submit time gives 0, which falls
// back to 45 minutes too.
test.each([
  [{ type: 7 }, 900],
  [{ type: 0, requestedCompletionTime: noon - 1 }, 0],
  [{ type: 7, submitTime: null }, 0],
  ...[3, 5, 6, 8, 9].map((type): [ReceivedTrade, number] => [{ type }, 0]),
  [{ type: 2 }, 45 * 60],
  [{ type: 2, requestedCompletionTime: null }, 600],
  [{ type: 2, submitTime: null }, 600],
  [delivery('Stuart', 1, 1, { stuartEtaToDestination: noon + minutes(20) }), 1200],
  [{ ...delivery('Stuart', 1, 1), deliveryQuote: { quorvoEtaToDestination: noon + minutes(25) } }, 1500],
  [
    delivery('Quiqup', 1, 1, {
      driver: { quiqupEtaToDestination: 'soon' },
      quorvoEtaToDestination: noon - 5000,
    }),
    5,
  ],
  [delivery('Kiwi', 1, 1, { dropoffEta: noon }), 45 * 60],
])('the countdown of %j lasts %i seconds', (order, seconds) => {
  // The row's fields are spread last, so a null there removes a default time.
  const times = { submitTime: noon, requestedCompletionTime: noon + minutes(15) }
  expect(getDuration(aTrade({ ...times, ...(order as ReceivedTrade) }))).toBe(seconds)
})

test('a countdown runs by the server’s clock, from acceptance until the order is there', () => {
  expect(getMillisFinishedFromSubmit(aTrade({ submitTime: noon, currentTime: noon + 5000 }))).toBe(5000)
  expect(getMillisFinishedFromSubmit(aTrade({ submitTime: noon }))).toBe(0)
  // Kiwi's delivery state 5 means stage 2, which still counts down even with order state 6;
  // delivery state 6 means stage 3, where it stops.
  const running = [{}, { type: 2 }, { ...delivery('Kiwi', null, 5), state: 6 }, { state: 1, realTime: false }]
  const resting = [{ state: 6 }, { state: 1 }, delivery('Kiwi', null, 6), { state: 7 }]
  for (const order of running) expect(isCountingDown(aTrade(order)), JSON.stringify(order)).toBe(true)
  for (const order of resting) expect(isCountingDown(aTrade(order)), JSON.stringify(order)).toBe(false)
})

import { beforeEach, expect, test, vi } from 'vitest'
import { settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import { Lifetime } from '../../foundation/screens/Lifetime'
import type { Trade } from '../../orders/records/trade'
import { openRating } from './openRating'
import type { RatingCtrl } from './RatingCtrl'

let phone: Awaited<ReturnType<typeof startSignedIn>>
let order: Trade
beforeEach(async () => {
  phone = await startSignedIn()
  const { completedTrades } = await phone.services.latestOrder.getOrderBreakdowns()
  // Takes an order without stars, so that a rating found on it later comes from the test.
  order = completedTrades.find(({ customerRating }) => !customerRating)!
})

/** Opens the window; `answer` closes it. */
async function open({ asks = false, life = new Lifetime() } = {}) {
  // A placeholder until the promise below is made: its executor runs at once and puts `resolve`
  // here. `close` on the window resolves with undefined, which means neither stars nor a skip.
  let answer = (_answer?: unknown) => {}
  const closed = new Promise<unknown>((resolve) => (answer = resolve))
  const window = { answer: closed, close: () => answer() }
  // Replaces one opening only. The pause sheet that follows a skip goes to the phone's own
  // windows.
  const spy = vi.spyOn(phone.services.platform.windows, 'open').mockReturnValueOnce(window as never)
  const done = openRating(phone.services, life, order, asks)
  await settled()
  const { ctrl } = spy.mock.lastCall![1] as unknown as { ctrl: RatingCtrl }
  const close = async (given?: unknown) => {
    // Awaiting `done` isn't enough: the review question after 5 stars and the request for a pause
    // are started without being awaited, hence the wait for things to settle.
    answer(given)
    await done
    await settled()
  }
  return { close, ctrl, life }
}

const asked = (path: string) => phone.backend.requestsTo(path)
const sent = (path: string): Promise<unknown[]> =>
  Promise.all(asked(path).map((request) => request.clone().json() as Promise<unknown>))
const kept = () => phone.backend.site.trades.of(101).find(({ id }) => id === order.id)!

// Comments are measured without the spaces around them. "Too cold." has 9 letters, one short of
// the 10 that 3 stars need, and "Too cold.." just has them. 255 letters between two spaces pass,
// 256 don't.
test.each([
  [0, 'Lovely, thank you', 'Please leave a rating'],
  [3, ' Too cold.   ', 'Ratings of 3 stars or less require a comment'],
  [3, 'Too cold..', null],
  [4, '', null],
  [5, 'x'.repeat(256), 'exceeds the maximum number of characters, 255'],
  [5, ` ${'x'.repeat(255)} `, null],
])('%i stars with the comment "%s"', async (stars, comment, refusal) => {
  const { ctrl } = await open()
  Object.assign(ctrl.state, { comment, stars })
  expect(await ctrl.submit()).toBe(!refusal)
  expect(phone.shown.map(({ message }) => message)).toEqual(refusal ? [expect.stringContaining(refusal)] : [])
  expect(kept().rating).toBe(refusal ? undefined : stars)
})

test('two taps send one rating, and every list of orders knows it', async () => {
  const { close, ctrl } = await open()
  Object.assign(ctrl.state, { comment: ' It was cold again', isAnonymous: true, stars: 2 })
  ctrl.state.areas[1]!.selected = true
  // Both submits start before either has finished; the second is turned away with false.
  expect(await Promise.all([ctrl.submit(), ctrl.submit()])).toEqual([true, false])
  await close(2)
  expect(await sent('/trade/rate')).toMatchObject([
    {
      tradeId: order.id,
      rating: 2,
      ratingAreas: [{ selected: false }, { id: 2, name: 'FOOD', selected: true }, {}, {}, {}],
      ratingComments: 'It was cold again',
      anonymousRating: true,
    },
  ])
  expect(phone.services.knownOrders.get(order.id)?.trade.customerRating).toBe(2)
})

test('what couldn’t be sent stays, and isn’t taken back when the window goes: it may have arrived', async () => {
  const { close, ctrl } = await open({ asks: true })
  Object.assign(ctrl.state, { comment: 'A bit too salty', stars: 3 })
  // The request counts as asked for although it fails. Closing the window afterwards adds no -1 to
  // it, so one request is all there is.
  phone.backend.faults.set('/trade/rate', { kind: 'offline' })
  expect(await ctrl.submit()).toBe(false)
  expect([ctrl.state.comment, phone.shown.length, ctrl.busy.now]).toEqual(['A bit too salty', 1, false])
  phone.backend.faults.clear()
  await close()
  expect(asked('/trade/rate')).toHaveLength(1)
})

test('closing without stars says so once; leaving the screen does only where nobody had asked', async () => {
  const nothing = {
    tradeId: order.id,
    rating: -1,
    ratingAreas: [],
    ratingComments: '',
    anonymousRating: false,
  }
  await (await open()).close()
  expect(await sent('/trade/rate')).toEqual([nothing])
  // With `asks` false, an ended screen keeps `dismiss` from running; with true it runs all the
  // same. That makes one more request from two rounds, two in all.
  for (const asks of [false, true]) {
    const { close, life } = await open({ asks })
    life.end()
    await close()
  }
  expect(await sent('/trade/rate')).toEqual([nothing, nothing])
  expect(phone.services.knownOrders.get(order.id)?.trade.customerRating).toBeFalsy()
})

test('a second tap opens no second window, and says nothing about the order', async () => {
  const { life } = await open()
  // The first window is still open on the same `life`, so the call ends with undefined and makes
  // no controller that could send a -1.
  await openRating(phone.services, life, order)
  expect(asked('/trade/rate')).toEqual([])
})

// No choice stands for the first entries of both lists: 0 days and reason 1.
test.each([
  [{ days: 14, reason: 3 }, 14, 3],
  [undefined, 0, 1],
])('skipping with the choice %o', async (choice, days, reason) => {
  // Days are counted on the calendar: 14 days from noon on 20 March end at noon on 3 April, even
  // if the clocks change in between.
  const now = new Date(2027, 2, 20, 12).getTime()
  const clock = vi.spyOn(Date, 'now').mockReturnValue(now)
  const { close } = await open({ asks: true })
  phone.answers.push(choice)
  await close('skip')
  const end = new Date(2027, 2, 20 + days, 12).getTime()
  expect(await sent('/trade/rate')).toMatchObject([{ rating: -1 }])
  expect(await sent('/trade/ratingPreference')).toEqual([{ pauseUntilTime: end, pauseReasonId: reason }])

  const ask = () => phone.services.orderToRate.refreshLatestOrderToRate()
  // The cool-down lasts five minutes beyond the end of the pause: one millisecond earlier it still
  // refuses. The other error shows that the cool-down was passed.
  clock.mockReturnValue(end + 299_999)
  await expect(ask()).rejects.toThrow('cool down')
  clock.mockReturnValue(end + 300_000)
  await expect(ask()).rejects.toThrow('no latest order')
  clock.mockRestore()
})

test.each([
  ['Yes', { hasAlreadyReviewed: true, reviewOptOut: false }, 1],
  ['Never', { hasAlreadyReviewed: false, reviewOptOut: true }, 0],
  ['Not Now', { hasAlreadyReviewed: false, reviewOptOut: false }, 0],
])('happy people are asked for a review: %s', async (answer, told, pages) => {
  await phone.services.partner.retrieveApplication()
  phone.answers.push(answer)
  await (await open()).close(5)
  expect(await sent('/customer/reviewPromptAttempted')).toEqual([told])
  expect(phone.browser.opened).toHaveLength(pages)
  expect(phone.services.customer.load()).toMatchObject(told)

  // After "Yes" or "Never" the stored flags stop the second round before any dialog, so only "Not
  // Now" leads to two.
  phone.answers.push('Not Now')
  await (await open()).close(5)
  expect(phone.shown).toHaveLength(answer === 'Not Now' ? 2 : 1)
})

test('the app store asks by itself where it can, and nobody is asked whom the backend spares', async () => {
  phone.review.possible = 'inApp'
  await (await open()).close(5)
  // `report` runs for each status that the store gives and isn't awaited, hence the polling. One
  // rating leads to two empty answers here, as the status comes twice.
  await vi.waitFor(async () => expect(await sent('/customer/reviewPromptAttempted')).toEqual([{}, {}]))
  // The body is valid JSON, but a plain string has no flag to read, so nobody is asked. The 4
  // stars after it don't even get as far as the question.
  phone.backend.faults.set('/customer/shouldPromptReview', { kind: 'malformed', body: '"yes"' })
  await (await open()).close(5)
  await (await open()).close(4)
  expect([asked('/customer/reviewPromptAttempted').length, phone.shown]).toEqual([2, []])
})

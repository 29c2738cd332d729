/*
 * Drives `ReceiptsCtrl` against a simulated phone and backend, through paging, returning, lost
 * pages, dates, filters and odd answers. Tests place their orders first and then call `open`,
 * which waits until the first load has settled. Faults and the answers of sheets are set on
 * `phone` before the step that meets them. Results are read from the visible ids, the history's
 * state and the number of requests.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { settled } from '../../testing/clock'
import { startSignedIn } from '../../testing/phone'
import { provoked } from '../../testing/provoked'
import { visit } from '../../testing/visit'
import { Lifetime } from '../foundation/screens/Lifetime'
import { presentScreen } from '../foundation/screens/screen'
import { ReceiptsCtrl } from './ReceiptsCtrl'

const DAY = 86_400_000

let phone: Awaited<ReturnType<typeof startSignedIn>>
beforeEach(async () => {
  phone = await startSignedIn()
  // The controller reads the stores without waiting for them, for instance for the currency sign,
  // so they are loaded beforehand.
  await phone.services.stores.list()
})

/** Maya has three orders from the start. */
const order = (count: number) => {
  // Starts at 3, so `count` is the total: `order(12)` places nine.
  for (let at = 3; at < count; at += 1) phone.backend.site.trades.place(Date.now() - DAY, ['Garden bowl'])
}
const asked = () => phone.backend.requestsTo('/trade/paginatedList')

async function open(): Promise<ReceiptsCtrl> {
  const ctrl = new ReceiptsCtrl(phone.services, await visit(phone.services, 'app.receipts'))
  await settled()
  return ctrl
}
const idsIn = ({ filteredReceipts }: ReceiptsCtrl) => filteredReceipts.value.map(({ id }) => id)

// With 10 orders the first page of 10 is also the last. With 11, the count exceeds 10 and a second
// request follows; 11 is within 20, so no third.
test.each([
  [10, 1],
  [11, 2],
])('%i orders take %i questions, however often the end comes in sight', async (count, questions) => {
  order(count)
  const ctrl = await open()
  for (let look = 0; look < 3; look += 1) {
    // The first call sets `loadingData` before it waits for anything, so the second one returns
    // without a request.
    await Promise.all([ctrl.history.loadNextReceiptsPage(), ctrl.history.loadNextReceiptsPage()])
  }
  expect([asked().length, idsIn(ctrl).length]).toEqual([questions, count])
})

test('an order that is placed meanwhile shifts the pages, and none shows twice', async () => {
  order(12)
  const ctrl = await open()
  phone.backend.site.trades.place(Date.now(), ['Garden bowl'])
  await ctrl.history.loadNextReceiptsPage()
  const ids = idsIn(ctrl)
  // There are 13 orders now. Offset 10 brings three, the first of which ended the page before: 10
  // + 3 - 1 = 12. The newest isn't among them, as the first page isn't asked for again.
  expect([ids.length, new Set(ids).size]).toEqual([12, 12])
  expect(ids).toEqual(ids.toSorted((a, b) => b - a))
})

test('whoever comes back finds the pages and filters that they left, and what they have ordered since', async () => {
  order(25)
  const { services } = phone
  const ctrl = await open()
  await ctrl.history.loadNextReceiptsPage()
  ctrl.filters.state.minimumRating = 4
  ctrl.openEditedOrders()
  await settled()
  const { id } = phone.backend.site.trades.place(Date.now(), ['Garden bowl'])
  services.navigation.back()
  await settled()
  // A second controller for the same screen, with a lifetime of its own, takes over the remembered
  // state.
  const again = new ReceiptsCtrl(services, presentScreen(services, 'app.receipts', new Lifetime()))
  // Read before anything has settled: both pages are there at once, without waiting for the
  // backend.
  expect([again.filters.isFiltering, again.history.state.receipts.length]).toEqual([true, 20])
  await settled()
  // The reload brings the new order and nine known ones, so 20 become 21 and the later page stays.
  expect([again.history.state.receipts[0]?.id, again.history.state.receipts.length]).toEqual([id, 21])
})

test('a page that is lost leaves what has come, and can be asked for again', async () => {
  order(12)
  const ctrl = await open()
  phone.backend.faults.set('/trade/paginatedList', { kind: 'offline' })
  await ctrl.history.loadNextReceiptsPage()
  // The second look sends nothing, because `trouble` holds paging back: two requests in all, the
  // first page and the lost one.
  await ctrl.history.loadNextReceiptsPage()
  expect([asked().length, ctrl.history.state.trouble, idsIn(ctrl).length]).toEqual([
    2,
    expect.any(String),
    10,
  ])
  // Asking by hand goes ahead despite `trouble`, and fails again while the fault stands.
  await ctrl.history.tryAgain()
  expect([ctrl.history.state.trouble, idsIn(ctrl).length]).toEqual([expect.any(String), 10])
  phone.backend.faults.clear()
  // Clearing the fault alone starts no request. Resuming does, because `trouble` is still set.
  phone.lifecycle.resume()
  await vi.waitFor(() => expect(idsIn(ctrl)).toHaveLength(12))
  expect([ctrl.history.state.trouble, ctrl.isEmpty]).toEqual([null, false])
})

test('without a network, what the phone keeps shows again, and the rest names the network', async () => {
  order(12)
  await open()
  phone.network.switchTo(false)
  const ctrl = await open()
  // These ten come from the answer that the phone kept at the first visit. The second page was
  // never fetched, so the next step has nothing to fall back on.
  expect(idsIn(ctrl)).toHaveLength(10)
  await ctrl.history.loadNextReceiptsPage()
  expect([ctrl.history.state.trouble, idsIn(ctrl).length]).toEqual(['NO_NETWORK_CONNECTIVITY', 10])
  // Being online again repeats the failed page without a tap.
  phone.network.switchTo(true)
  await vi.waitFor(() => expect(idsIn(ctrl)).toHaveLength(12))
})

test('other dates replace the list, also while a page of the old one is on its way', async () => {
  const ctrl = await open()
  const [first, , earlier] = phone.backend.site.trades.of(101)
  // The Swedish locale writes `yyyy-mm-dd`, the form that `DateRange` needs.
  const day = new Date(earlier!.requestedCompletionTime).toLocaleDateString('sv')
  order(12)
  // Deliberately not awaited. `showDates` empties the list and asks anew, so an answer to this
  // request is either wiped or no longer counts.
  void ctrl.history.reload()
  phone.answers.push({ lower: day, upper: day })
  await ctrl.filters.openDateRangeFilterModal()
  await settled()
  expect(idsIn(ctrl)).toHaveLength(1)
  expect(ctrl.filters.dateRangeFilterLabel).toBe(`${day} - ${day}`)
  // The sheet answers null, which lifts the dates; the first page of all orders then brings ten.
  phone.answers.push(null)
  await ctrl.filters.openDateRangeFilterModal()
  expect([idsIn(ctrl).length, ctrl.filters.dateRangeFilterLabel]).toEqual([10, 'Date'])
  expect(first!.id).toBeLessThan(idsIn(ctrl)[0]!)
})

test('filters that leave nothing are told from an empty history', async () => {
  const ctrl = await open()
  phone.answers.push(5)
  await ctrl.filters.openRatingsFilterModal()
  expect(ctrl.filters.ratingsFilterLabel).toContain('5')
  phone.answers.push({ lower: 1, upper: 2 })
  await ctrl.filters.openPriceRangeFilterModal()
  // `isEmpty` is true here although orders exist, since three orders fit on the last page and none
  // passes. `isFiltering` tells this from a history without orders.
  expect([ctrl.filters.priceRangeFilterLabel, ctrl.isEmpty, ctrl.filters.isFiltering]).toEqual([
    '£1 - £2',
    true,
    true,
  ])
  // The whole scale narrows nothing, so the filter is dropped and the chip reads 'Amount' again.
  // The minimum rating of 5 is still on, and what shows passes it.
  phone.answers.push({ lower: 0, upper: ctrl.filters.choices.value.most })
  await ctrl.filters.openPriceRangeFilterModal()
  expect([ctrl.filters.priceRangeFilterLabel, ctrl.isEmpty]).toEqual(['Amount', false])
})

// Without a count, a page of 3 is shorter than 10 and therefore the last. An unreadable order is
// dropped and the others stay. A refusal is no page at all: it ends in `trouble`, and `isLastPage`
// stays false.
test.each([
  ['as a text', (trades: object[]) => ({ success: true, trades: JSON.stringify(trades), tradeCount: 3 }), 3],
  ['without a count', (trades: object[]) => ({ success: true, trades }), 3],
  ['with one that can’t be read', ([, ...rest]: object[]) => ({ success: true, trades: ['?', ...rest] }), 2],
  ['as a refusal', () => ({ success: false, trades: [] }), 0],
])('orders that come %s', async (_how, answer, count) => {
  provoked(/can't be read/)
  const body = JSON.stringify(answer(phone.backend.site.trades.of(101)))
  phone.backend.faults.set('/trade/paginatedList', { kind: 'malformed', body })
  const ctrl = await open()
  expect([idsIn(ctrl).length, ctrl.history.state.isLastPage, !!ctrl.history.state.trouble]).toEqual([
    count,
    count > 0,
    count === 0,
  ])
})

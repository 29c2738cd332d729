/*
 * Runs the latest-order screen and the page of a single order against a simulated phone and
 * backend. The tests cover which order opens by itself, what stays on show when the lists can't be
 * fetched, and how long an order is asked for again. Each test starts with a fresh signed-in
 * phone.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { passTime, settled } from '../../testing/clock'
import { startSignedIn } from '../../testing/phone'
import { visit } from '../../testing/visit'
import { Lifetime } from '../foundation/screens/lifetime'
import { LatestOrderCtrl } from './LatestOrderCtrl'
import { OrderPageCtrl } from './page/OrderPageCtrl'

let phone: Awaited<ReturnType<typeof startSignedIn>>
beforeEach(async () => {
  phone = await startSignedIn()
})
// One test fakes timers; without this they would stay faked for the next.
afterEach(() => vi.useRealTimers())

async function open(orderId?: number): Promise<LatestOrderCtrl> {
  // Gives the back button a page to return to, which the first test relies on at its end.
  await phone.services.navigation.go('app.before-home')
  const ctrl = new LatestOrderCtrl(
    phone.services,
    await visit(phone.services, 'app.latest-order', { orderId }),
  )
  await settled()
  return ctrl
}

test('the only order under way opens by itself, but not again once closed; a named one always opens', async () => {
  const { trades } = phone.backend.site
  const [order, done] = trades.of(101)
  const ctrl = await open()
  expect(ctrl.state.orderId).toBe(order!.id)
  // With an order open, back closes the order and stays on the screen; the load that follows must
  // not open it again.
  phone.backButton.press()
  await ctrl.load()
  expect(ctrl.state.orderId).toBe(0)
  expect((await open(done!.id)).state).toMatchObject({ orderId: done!.id, tab: 'completed' })
  // Now two orders are under way, so neither opens by itself and the id stays 0.
  trades.place(Date.now(), ['Garden bowl'])
  expect((await open()).state.orderId).toBe(0)
  // With no order open, the same button leaves the screen.
  phone.backButton.press()
  await settled()
  expect(phone.services.navigation.current?.name).toBe('app.before-home')
})

test('a weak signal never says that there is no order', async () => {
  const { backend, services } = phone
  const [order] = backend.site.trades.of(101)
  backend.faults.set('/trade/fullListBreakdown', { kind: 'offline' })
  const ctrl = await open()
  expect([ctrl.trouble, ctrl.isWaiting]).toEqual([expect.any(String), false])
  // The full list still fails, yet the order under way shows up through this other request.
  await services.latestOrder.refreshLatestOrder(-1)
  expect(ctrl.lists.value.pending.map(({ id }) => id)).toEqual([order!.id])
  backend.faults.clear()
  await ctrl.load()
  expect([ctrl.trouble, ctrl.lists.value.completed.length]).toEqual([null, 2])
  // Once the lists have loaded, a failed reload reports no trouble and keeps both completed
  // orders.
  backend.faults.set('/trade/fullListBreakdown', { kind: 'offline' })
  await ctrl.load()
  expect([ctrl.trouble, ctrl.lists.value.completed.length]).toEqual([null, 2])
})

test('the order that shows is asked for until it is over, however many answers are lost', async () => {
  const { backend, services } = phone
  const [order] = backend.site.trades.of(101)
  const asked = () => backend.requests.filter(({ url }) => url.endsWith('/trade/find')).length
  // Only timeouts are faked, so `passTime` can drive the repeated asking.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  // Silences the cloud's updates, so that a new state can only arrive by asking.
  vi.spyOn(phone.cloud, 'watch').mockReturnValue(() => {})
  const life = new Lifetime()
  const ctrl = new OrderPageCtrl(services, life, order!.id)
  await settled()
  expect(ctrl.known.value?.trade.state).toBe(3)
  backend.faults.set('/trade/find', { kind: 'offline' })
  await passTime(30_000)
  // Two requests: one on opening and one after 30 seconds. The second fails, but the known state 3
  // stays beside the trouble.
  expect([asked(), ctrl.state.trouble, ctrl.known.value?.trade.state]).toEqual([2, expect.any(String), 3])
  backend.faults.clear()
  backend.site.trades.advance()
  await passTime(30_000)
  expect([ctrl.state.trouble, ctrl.known.value?.trade.state]).toEqual([null, 6])
  const before = asked()
  // Twice the interval passes without another request, because the order is over.
  await passTime(60_000)
  expect(asked()).toBe(before)
  life.end()
})

/*
 * Follows people from the lists of their orders to a single one and back, and on to cancelling or
 * resuming it. The first tests drive LatestOrderCtrl through navigation; the later ones build
 * OrderPageCtrl and OrderActions directly, where the actions read whatever order the page knows at
 * that moment. Every test gets a fresh phone and backend. Several silence the cloud's live
 * documents, so that a change can reach the phone only by a request.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { passTime, settled } from '../../testing/clock'
import { startSignedIn } from '../../testing/phone'
import { visit } from '../../testing/visit'
import { Lifetime } from '../foundation/screens/Lifetime'
import { presentScreen } from '../foundation/screens/screen'
import { ORDER_STATE } from '../orders/records/orderStates'
import { LatestOrderCtrl } from './LatestOrderCtrl'
import { OrderActions } from './page/OrderActions'
import { OrderPageCtrl } from './page/OrderPageCtrl'

let phone: Awaited<ReturnType<typeof startSignedIn>>
beforeEach(async () => {
  phone = await startSignedIn()
})
afterEach(() => vi.useRealTimers())

async function open(orderId?: number): Promise<LatestOrderCtrl> {
  // Gives the screen a place to go back to, which the first test checks at its end.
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
  // The first press closes the order and leaves the lists open; loading again must not bring it
  // back.
  phone.backButton.press()
  await ctrl.load()
  expect(ctrl.state.orderId).toBe(0)
  expect((await open(done!.id)).state).toMatchObject({ orderId: done!.id, tab: 'completed' })
  // With two orders under way none is the obvious one, so the lists show, and the back button now
  // leaves the screen.
  trades.place(Date.now(), ['Garden bowl'])
  expect((await open()).state.orderId).toBe(0)
  phone.backButton.press()
  await settled()
  expect(phone.services.navigation.current?.name).toBe('app.before-home')
})

test('people who have gone on to their past orders stay there when the answer comes late', async () => {
  // The answer is held back until the faults are cleared, which leaves time to change the tab
  // first.
  phone.backend.faults.set('/trade/fullListBreakdown', { kind: 'held' })
  const ctrl = await open()
  ctrl.showList('completed')
  phone.backend.faults.clear()
  await vi.waitFor(() => expect(ctrl.lists.value.completed).toHaveLength(2))
  await settled()
  // One order is under way and would have opened by itself, had the person not chosen a list.
  expect(ctrl.state).toMatchObject({ tab: 'completed', orderId: 0 })
})

test('an order closes to the lists where people found it, and never to another order', async () => {
  const { navigation } = phone.services
  const [underWay, done] = phone.backend.site.trades.of(101)
  // Builds a controller for the screen that navigation already shows, with a life of its own,
  // instead of visiting it anew.
  const present = async () => {
    const screen = presentScreen(phone.services, 'app.latest-order', new Lifetime())
    const ctrl = new LatestOrderCtrl(phone.services, screen)
    await settled()
    return ctrl
  }
  const lists = new LatestOrderCtrl(phone.services, await visit(phone.services, 'app.latest-order'))
  // Its answer would open the order under way.
  lists.openFromLists(done!.id)
  await settled()
  const order = await present()
  order.close()
  await settled()
  const { state } = await present()
  // It is the very same object, not an equal one: the lists come back as they were left.
  expect(state).toBe(lists.state)
  expect(state.orderId).toBe(0)

  // Two named orders follow each other, and closing the second leads to the lists, not to the
  // first.
  await navigation.go('app.latest-order', { orderId: underWay!.id })
  await navigation.go('app.latest-order', { orderId: done!.id })
  const next = await present()
  next.close()
  expect([next.state.orderId, navigation.current!.params.orderId]).toEqual([0, null])
})

test('an order that ends moves to the other list, also without its live document, and opens none in its place', async () => {
  const { backend, services } = phone
  vi.spyOn(phone.cloud, 'watch').mockReturnValue(() => {})
  const { id } = backend.site.trades.place(Date.now(), ['Garden bowl'])
  const ctrl = await open()
  // Two orders under way, so neither has opened by itself.
  expect(ctrl.lists.value.pending).toHaveLength(2)
  backend.site.trades.change(id, { state: ORDER_STATE.cancelled })
  await services.latestOrder.refreshOrder(id)
  await vi.waitFor(() => expect(ctrl.lists.value.completed[0]?.id).toBe(id))
  await settled()
  // The cancelled order leaves one under way, which alone would open on a fresh visit. Here it
  // mustn't, as the person is already looking at the lists.
  expect([ctrl.lists.value.pending.length, ctrl.state.orderId]).toEqual([1, 0])
})

test('a weak signal never says that there is no order', async () => {
  const { backend, services } = phone
  const [order] = backend.site.trades.of(101)
  backend.faults.set('/trade/fullListBreakdown', { kind: 'offline' })
  const ctrl = await open()
  expect([ctrl.trouble, ctrl.isWaiting]).toEqual([expect.any(String), false])
  // This asks by another way than the faulty list, so the order under way shows up although the
  // lists are still missing.
  await services.latestOrder.refreshLatestOrder()
  expect(ctrl.lists.value.pending.map(({ id }) => id)).toEqual([order!.id])
  backend.faults.clear()
  await ctrl.load()
  expect([ctrl.trouble, ctrl.lists.value.completed.length]).toEqual([null, 2])
  backend.faults.set('/trade/fullListBreakdown', { kind: 'offline' })
  await ctrl.load()
  // Once the lists have been read, a later failure keeps them and reports no trouble.
  expect([ctrl.trouble, ctrl.lists.value.completed.length]).toEqual([null, 2])
})

test('the order that shows is asked for until it is over, however many answers are lost', async () => {
  const { backend, services } = phone
  const [order] = backend.site.trades.of(101)
  const asked = () => backend.requestsTo('/trade/find').length
  // Date stays real here; only the timeouts move by hand.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  vi.spyOn(phone.cloud, 'watch').mockReturnValue(() => {})
  const life = new Lifetime()
  const ctrl = new OrderPageCtrl(services, life, order!.id)
  await settled()
  expect(ctrl.known.value?.trade.state).toBe(3)
  backend.faults.set('/trade/find', { kind: 'offline' })
  await passTime(30_000)
  // One request at the start and one in these 30 seconds. The lost answer adds trouble but leaves
  // the order as last known.
  expect([asked(), ctrl.state.trouble, ctrl.known.value?.trade.state]).toEqual([2, expect.any(String), 3])
  backend.faults.clear()
  backend.site.trades.finish()
  await passTime(30_000)
  expect([ctrl.state.trouble, ctrl.known.value?.trade.state]).toEqual([null, 6])
  const before = asked()
  await passTime(60_000)
  // While the order was under way, 30 seconds were enough for another request; now that it is
  // over, 60 bring none.
  expect(asked()).toBe(before)
  life.end()
})

async function openActions(state: number) {
  const { backend, services } = phone
  const { id } = backend.site.trades.place(Date.now(), ['Garden bowl'], { state, responseTime: Date.now() })
  await services.stores.list()
  const life = new Lifetime()
  const { known } = new OrderPageCtrl(services, life, id)
  const actions = new OrderActions(services, life, () => known.value)
  // Waits for the order to arrive, as only then can it be cancelled. In state 14 the wait may pass
  // before that, so a test with it has to wait for something else.
  await vi.waitFor(() => expect(actions.canCancel).toBe(state !== 14))
  const asked = (path: string) => backend.requestsTo(path).length
  return { actions, asked, id, life, state: () => known.value?.trade.state }
}

test('the menu that the phone keeps tells at once what can still be changed', async () => {
  const { backend, services } = phone
  services.loading.reach('open')
  await services.menus.download(11)
  // Drops the menu from memory after the download has stored it. With the backend silent, the
  // answer can come only from the phone's own copy.
  services.menus.resetLoadedData()
  backend.faults.set('/menu/listV4', { kind: 'silent' })
  const { actions, life } = await openActions(1)
  expect([actions.isUndecided, actions.canEdit]).toEqual([false, true])
  services.menus.resetLoadedData()
  // Without menu data nobody can tell what may change, so editing is off until that is decided.
  expect([actions.isUndecided, actions.canEdit]).toEqual([true, false])
  life.end()
})

test('two taps cancel once, and a kitchen that has begun says so', async () => {
  const first = await openActions(1)
  await Promise.all([first.actions.cancel(), first.actions.cancel()])
  // Two calls at once make one request, and the order ends in state 7. A cancel that works shows
  // no notice.
  expect([first.asked('/trade/cancel'), first.state(), first.actions.canCancel]).toEqual([1, 7, false])
  expect(phone.shown).toEqual([])
  first.life.end()

  const second = await openActions(3)
  // Status 200 with `successful: false` is a refusal: its message reaches the person as it is, and
  // the order stays in state 3.
  const refusal = { successful: false, message: 'The kitchen has begun with it' }
  phone.backend.faults.set('/trade/cancel', { kind: 'refused', status: 200, body: refusal })
  await second.actions.cancel()
  expect(phone.shown).toMatchObject([{ message: refusal.message, title: 'Cancellation Unsuccessful' }])
  expect(second.state()).toBe(3)
  second.life.end()
})

// In each case the backend has cancelled the order, but its answer doesn't say so clearly.
test.each([
  ['no answer', () => Promise.reject(new Error('lost'))],
  ['an answer without the order', () => Promise.resolve({ successful: true })],
  ['half an answer', () => Promise.resolve({})],
])('after a cancel with %s, the order itself tells what has become of it', async (_what, answer) => {
  vi.spyOn(phone.cloud, 'watch').mockReturnValue(() => {})
  const { actions, id, life, state } = await openActions(1)
  phone.backend.faults.set('/trade/cancel', { kind: 'offline' })
  await actions.cancel()
  // The order is still in state 1 when it is looked up after this failure, so the person is told.
  expect([phone.shown.length, state()]).toEqual([1, 1])
  vi.spyOn(phone.services.orderRequests, 'cancelOrder').mockImplementation(() => {
    // The change comes before the answer, as when a cancel has worked and only the reply got lost.
    phone.backend.site.trades.change(id, { state: 7 })
    return answer()
  })
  await actions.cancel()
  // Still the one notice from before: the order was found in state 7, so there was nothing to
  // complain about.
  expect([phone.shown.length, state()]).toEqual([1, 7])
  life.end()
})

test('the kitchen begins when the customer is there', async () => {
  const { actions, asked, life, state } = await openActions(14)
  // openActions doesn't wait for an order in state 14, so this does.
  await vi.waitFor(() => expect(actions.isAwaited).toBe(true))
  await Promise.all([actions.resume(), actions.resume()])
  expect([asked('/trade/resume'), state(), actions.isAwaited, phone.shown]).toEqual([1, 3, false, []])
  life.end()
})

import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { passTime, settled } from '../../../testing/clock'
import { aTrade, delivery } from '../../../testing/orders'
import { startPhone, startSignedIn } from '../../../testing/phone'
import { personAt } from '../../../testing/people'
import type { Trade } from '../records/trade'

type Phone = Awaited<ReturnType<typeof startSignedIn>>

let phone: Phone
let changes: Trade[]
beforeEach(async () => {
  phone = await startSignedIn()
  await phone.services.stores.list()
  changes = []
  // What the frame does with every change.
  phone.services.events.on('new-trade', ({ trade }) => {
    changes.push(trade)
    phone.services.latestOrderBanner.createStatusMessage(trade)
  })
})
afterEach(() => vi.useRealTimers())

const waits = () => passTime(500)

async function latest({ services }: Phone): Promise<Trade> {
  const trade = await services.latestOrder.refreshLatestOrder()
  services.latestOrderBanner.createStatusMessage(trade)
  return trade
}

async function follow(...trades: Trade[]): Promise<void> {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  for (const trade of trades) phone.services.webSocket.initialize(trade)
  await waits()
}

async function seen(count: number): Promise<void> {
  await waits()
  expect(changes).toHaveLength(count)
}

test('the running order is followed until it is done, and the banner with it', async () => {
  const { services, backend } = phone
  const banner = services.latestOrderBanner
  const trade = await latest(phone)
  expect(trade).toMatchObject({ state: 3, store: { name: 'Green Kitchen' }, mealDeals: [] })
  expect(banner.latestOrderObject).toMatchObject({ id: trade.id, marker: 1, location: 'Level 2 counter' })
  const { duration, since } = banner.countdown!
  expect(duration).toBe(900)
  expect(Date.now() - since).toBeGreaterThanOrEqual(240_000)
  expect(Date.now() - since).toBeLessThan(245_000)
  banner.createStatusMessage({ ...trade, currentTime: trade.submitTime })
  expect(banner.countdown).toEqual({ duration, since })

  await follow(trade, trade)
  await seen(1)
  backend.site.trades.finish()
  await seen(2)
  expect(banner.latestOrderObject).toMatchObject({ message: 'YOUR_ORDER_HAS_BEEN_PREPARED', marker: 2 })
  expect(banner.countdown).toBeNull()

  backend.site.trades.change(trade.id, { comments: 'late' })
  await follow(aTrade({ id: trade.id }))
  expect(changes).toHaveLength(2)
})

test('after a sign-out nobody hears of the last customer’s order, and the next sign-in follows it again', async () => {
  const { services, backend } = phone
  await follow(await latest(phone))
  await seen(1)
  await services.session.endSession('menu')
  expect(services.latestOrderBanner.latestOrderObject.id).toBe(0)
  backend.site.trades.finish()
  await waits()
  expect(changes).toHaveLength(1)
  await follow(aTrade({ id: changes[0]!.id }))
  await seen(2)
})

test('a live document counts only with an order in it, and an order that is over isn’t followed', async () => {
  const { cloud } = phone
  const watch = vi.spyOn(cloud, 'watch')
  await follow(aTrade({ id: 7, state: 7 }), aTrade({ id: 8, firestoreId: 'live-8' }))
  expect(watch.mock.calls.map(([path]) => path)).toEqual(['trades/live-8'])
  await cloud.set('trades/live-8', { tradeJson: { state: 3 } })
  await cloud.set('trades/live-8', {})
  await cloud.set('trades/live-8', { tradeJson: { id: 8, type: 7, state: 5, storeId: 11 } })
  await seen(1)
  const menu = '/menu/listV4?storeIds=11'
  await vi.waitFor(() => expect(phone.backend.requests.some(({ url }) => url.endsWith(menu))).toBe(true))
})

test('an order with a time that can’t be read shows without it', async () => {
  await follow(aTrade({ id: 8 }))
  const times = { requestedCompletionTime: 'soon', submitTime: {}, currentTime: 1e20 }
  await phone.cloud.set('trades/8', { tradeJson: { id: 8, type: 7, state: 3, realTime: true, ...times } })
  await seen(1)
  const { countdown, latestOrderObject } = phone.services.latestOrderBanner
  expect(latestOrderObject).toMatchObject({ id: 8, expectedTime: 0, dateLocationMessage: '' })
  expect(countdown?.duration).toBe(0)
})

test('a phone whose clock runs ahead shows the running order all the same', () => {
  const { latestOrderBanner: banner } = phone.services
  const now = Date.now() - 3 * 3_600_000
  const times = { submitTime: now - 300_000, requestedCompletionTime: now + 600_000 }
  banner.createStatusMessage(aTrade({ ...times, currentTime: now }))
  // Live documents needn't say when they were written.
  banner.createStatusMessage(aTrade(times))
  const { countdown, latestOrderObject } = banner
  expect([latestOrderObject.id, countdown?.duration]).toEqual([1, 900])
  expect(Math.round((Date.now() - countdown!.since) / 1_000)).toBe(300)
})

test('a finished order that was closed stays away, also after a restart; the next one shows', async () => {
  const { services, backend, disk } = phone
  const banner = services.latestOrderBanner
  const trade = await latest(phone)
  banner.dismissLatestOrder()
  expect(banner.latestOrderObject.id).toBe(trade.id)

  backend.site.trades.finish()
  const done = await services.latestOrder.refreshLatestOrder()
  banner.createStatusMessage(done)
  banner.dismissLatestOrder()
  expect(banner.latestOrderObject.id).toBe(0)
  await settled()

  const restarted = await startPhone(backend, disk)
  const next = restarted.services.latestOrderBanner
  next.createStatusMessage(done)
  await vi.waitFor(() => expect(next.latestOrderObject.id).toBe(0))
  next.createStatusMessage({ ...done, id: done.id + 1 })
  expect(next.latestOrderObject.id).toBe(done.id + 1)
  restarted.services.session.applyRoles({ roles: ['EPOS_CUSTOMER'] })
  expect(next.latestOrderObject.id).toBe(0)
})

test('a restart shows the running order before anybody has answered, with the countdown where it was', async () => {
  const { services, backend } = phone
  const trade = await latest(phone)
  const { countdown } = services.latestOrderBanner
  const restart = async () => (await startPhone(backend, phone.disk)).services.latestOrderBanner
  await vi.waitFor(() => expect(phone.disk.values.has('latestOrder')).toBe(true))
  backend.faults.set('*', { kind: 'silent' })
  const next = await restart()
  await vi.waitFor(() => expect(next.latestOrderObject.id).toBe(trade.id))
  expect(next.countdown).toEqual(countdown)

  const informed = await restart()
  informed.createStatusMessage(null)
  await settled()
  expect(informed.latestOrderObject.id).toBe(0)
})

test('what a courier has to tell is told once, however often the order is read', async () => {
  const { latestOrderBanner: banner } = phone.services
  const order = (state: number) => aTrade(delivery('StuartTwo', state))
  for (const state of [7, 7, 1, 7, 8, 8]) banner.createStatusMessage(order(state))
  expect(phone.shown.map(({ title }) => title)).toEqual(['Order On Hold', 'Order On Hold', 'Order Expired'])
  banner.createStatusMessage(aTrade({ ...delivery('StuartTwo', 6), id: 2, requestedCompletionTime: 1 }))
  expect(phone.shown).toHaveLength(3)
})

test('orders are asked for as the backend expects, and an empty answer is refused', async () => {
  const { services, backend } = phone
  const { latestOrder } = services
  const sent = async () => (await backend.requests.at(-1)!.json()) as object
  backend.faults.set('/customer/retrieve', { kind: 'silent' })
  for (const [type, asked] of [
    [-1, -1],
    [5, 7],
    [6, 7],
    [2, 2],
  ] as const) {
    await latestOrder.refreshLatestOrder(type).catch(() => {})
    const request = backend.requestsTo('/trade/latest').at(-1)!
    expect(await request.clone().json()).toEqual({ type: asked, buildingId: 1 })
  }
  const { pendingTrades, completedTrades } = await latestOrder.getOrderBreakdowns()
  expect([pendingTrades.length, completedTrades.length]).toEqual([1, 2])
  expect((await latestOrder.getLoyaltyOrders(1)).map(({ customerRating }) => customerRating)).toEqual([
    5,
    undefined,
  ])
  expect(await latestOrder.refreshOrder(completedTrades[0]!.id)).toMatchObject({
    state: 6,
    customerRating: 5,
  })
  expect(await sent()).toEqual({ tradeId: completedTrades[0]!.id })

  for (const body of ['null', '', '{}']) {
    backend.faults.set('*', { kind: 'malformed', body })
    await expect(latestOrder.refreshLatestOrder()).rejects.toThrow('no latest order')
    await expect(latestOrder.refreshOrder(1)).rejects.toThrow('trade not found')
    await expect(latestOrder.getOrderBreakdowns()).rejects.toThrow('no orders')
  }
})

test('the question for an order to rate waits 300 seconds, and as long as the customer wants', async () => {
  const { backend, services, disk } = phone
  personAt(backend.site, 'Maya').ratingsPausedUntil = 0
  const now = vi.spyOn(Date, 'now')
  const ask = () => services.orderToRate.refreshLatestOrderToRate()
  expect(await ask()).toMatchObject({ state: 6 })
  await expect(ask()).rejects.toThrow('cool down')
  await settled()
  expect(disk.values.has('latestToRateLastRefresh')).toBe(true)

  const pause = Date.now() + 3 * 86_400_000
  services.orderToRate.updateLatestToRateLastRefresh(pause)
  now.mockReturnValue(pause + 299_999)
  await expect(ask()).rejects.toThrow('cool down')
  now.mockReturnValue(pause + 300_000)
  await expect(ask()).resolves.toBeDefined()
  now.mockRestore()
})

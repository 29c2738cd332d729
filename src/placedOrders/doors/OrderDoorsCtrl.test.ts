/*
 * Checks how lockers and a robot's lid open, through the controller and down to the requests that
 * the backend receives. The start places an order, has the phone fetch it and only then builds the
 * controller, which reads the order from knownOrders at each use. `shown` holds the notices that
 * people saw, and `answers` what they will reply to the next questions. The lid tests switch to
 * fake timers after the start and move the clock by hand.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { passTime, settled } from '../../../testing/clock'
import { startPhone, startSignedIn } from '../../../testing/phone'
import type { TradeRecord } from '../../../backend/site/Trades'
import { Lifetime } from '../../foundation/screens/Lifetime'
import { OrderDoorsCtrl } from './OrderDoorsCtrl'

const MINUTE = 60_000
afterEach(() => vi.useRealTimers())

async function start(more: Partial<TradeRecord>) {
  const phone = await startSignedIn()
  const { backend, services } = phone
  const { id } = backend.site.trades.place(Date.now() - 40 * MINUTE, ['Garden bowl'], { state: 6, ...more })
  await services.latestOrder.refreshOrder(id)
  const life = new Lifetime()
  const ctrl = new OrderDoorsCtrl(services, life, () => services.knownOrders.get(id)!)
  // Reads a clone of each request, so that the same requests can be read again by a later call.
  const sent = (path: string) => {
    const requests = backend.requestsTo(path)
    return Promise.all(
      requests.map(async (request) => ((await request.clone().json()) as { action?: string }).action),
    )
  }
  return { ...phone, ctrl, life, sent }
}

const lockerInfo = { pickingCode: '4417', lockerDataArray: [] }

// Minutes count from the requested time to now, so -5 puts that time five minutes ahead. 19
// minutes after it the door still opens; at 21 it is too late.
test.each([
  ['19 minutes after its time', 19, 6, 'Locker opened', 1],
  ['21 minutes after its time', 21, 6, 'You cannot open your locker until', 0],
  ['before it is ready', -5, 3, 'You cannot open your locker until', 0],
])('a locker %s', async (_when, minutes, state, message, asked) => {
  const time = Date.now() - minutes * MINUTE
  const { ctrl, life, sent, shown } = await start({ lockerInfo, state, requestedCompletionTime: time })
  // Two taps give one notice, whether the locker opens or not, since the refusal runs through
  // `busy` too.
  await Promise.all([ctrl.openLocker(), ctrl.openLocker()])
  expect(shown).toMatchObject([{ message: expect.stringContaining(message) }])
  expect(await sent('/openLockerConsumer')).toHaveLength(asked)
  life.end()
})

test('what went wrong with a door stands there until the next try', async () => {
  const redSpotReservation = { lockerName: 'Crane 3' }
  const { backend, ctrl, life, shown } = await start({ redSpotReservation })
  const refusal = { success: false, message: 'The door is stuck' }
  // The answer has status 200, so it is `success: false` in the body that makes it a failure.
  backend.faults.set('/redspot/openSlot', { kind: 'refused', status: 200, body: refusal })
  await ctrl.openSlot()
  expect([ctrl.state.problem, shown]).toMatchObject([refusal.message, [{ title: 'Could Not Open Locker' }]])
  backend.faults.clear()
  await ctrl.openSlot()
  // The second notice is the one of success; the problem was emptied as the new try began.
  expect([ctrl.state.problem, shown.length]).toEqual(['', 2])
  life.end()
})

const robot = { deliveryJob: { provider: 'Kiwi', delivery: { state: 6 } }, type: 2, ride: 'arrived' as const }

test('the robot’s lid closes after 80 seconds, also when the person has left', async () => {
  const { answers, ctrl, life, sent } = await start(robot)
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  // The person says that they don't have the order yet, so the lid isn't closed early.
  answers.push(false)
  await ctrl.openLid()
  expect(ctrl.state.hasOrder).toBe(false)
  await passTime(60_000)
  answers.push(false)
  await ctrl.openLid()
  life.end()
  // The second opening at 60 seconds starts the 80 seconds anew. 79 seconds later, 139 after the
  // first opening, no close has been sent; at 81 exactly one has, though the screen's life is
  // over.
  await passTime(79_000)
  expect(await sent('/kiwi/toggleLid')).toEqual(['open', 'open'])
  await passTime(2_000)
  expect(await sent('/kiwi/toggleLid')).toEqual(['open', 'open', 'close'])
})

test('the robot leaves as soon as the person has their order', async () => {
  const { answers, ctrl, sent } = await start(robot)
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  // The first answer agrees to open the lid, the second says that the order has been taken.
  answers.push(true, true)
  await Promise.all([ctrl.confirmLid(), ctrl.confirmLid()])
  await settled()
  expect([ctrl.state.hasOrder, await sent('/kiwi/toggleLid')]).toEqual([true, ['open', 'close']])
  // 90 seconds lie past the 80 after which the lid closes by itself: the early close has replaced
  // that one.
  await passTime(90_000)
  expect(await sent('/kiwi/toggleLid')).toHaveLength(2)
})

test('a robot that can’t be told to go, or whose customer closes the app, isn’t left with an open lid', async () => {
  const { backend, ctrl, life, sent, services, disk } = await start(robot)
  const [{ id }] = backend.site.trades.of(101) as [TradeRecord]
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  backend.faults.set('/kiwi/toggleLid', { kind: 'offline' })
  await ctrl.openLid()
  await passTime(81_000)
  // The opening failed for the phone, but a lost answer doesn't prove that the lid stayed shut, so
  // a close follows all the same. It fails too and is tried again within the next 20 seconds.
  expect(await sent('/kiwi/toggleLid')).toEqual(['open', 'close'])
  backend.faults.clear()
  await passTime(20_000)
  expect(await sent('/kiwi/toggleLid')).toEqual(['open', 'close', 'close'])

  await services.kiwi.openLid(id)
  await settled()
  life.end()
  // The timers of an app end with it.
  services.events.emit('userLogOut')
  // The new app starts from the same disk, through which it can still learn of the lid that the
  // old one left open.
  const restarted = await startPhone(backend, disk)
  await restarted.services.kiwi.closeForgotten()
  await passTime(81_000)
  expect(await sent('/kiwi/toggleLid')).toEqual(['open', 'close', 'close', 'open', 'close'])
})

import { expect, test } from 'vitest'
import { aTrade } from '../../../testing/orders'
import { startSignedIn } from '../../../testing/phone'

const NOON = 1_800_000_000_000
const MINUTE = 60_000

test('of two copies the later one stays, the ring never goes back, and nobody else sees the orders', async () => {
  const { services } = await startSignedIn()
  const { events, knownOrders } = services
  const copy = (state: number, minutes?: number) =>
    aTrade({ id: 9, state, submitTime: NOON, currentTime: minutes && NOON + minutes * MINUTE })
  const kept = [copy(1, 2), copy(6, 9), copy(3, 4), copy(3, 9), copy(7)].map(
    (trade) => knownOrders.keep(trade).trade.state,
  )
  expect(kept).toEqual([1, 6, 6, 3, 7])
  const age = Date.now() - knownOrders.get(9)!.placed
  expect(Math.round(age / MINUTE)).toBe(9)
  expect(knownOrders.newestPlaced).toBe(NOON)
  events.emit('userLogOut')
  expect([knownOrders.get(9), knownOrders.newestPlaced, knownOrders.pending]).toEqual([undefined, 0, []])
})

test('an order that was just placed is listed at once, and names the chosen place once its store is there', async () => {
  const { backend, services } = await startSignedIn()
  const { knownOrders, latestOrder, stores } = services
  const [store] = backend.site.stores.filter(({ meetingRooms }) => meetingRooms?.length)
  const [point] = store!.meetingRooms!
  const ids = () => [knownOrders.pending, knownOrders.completed].map((orders) => orders.map(({ id }) => id))
  knownOrders.keep(aTrade({ id: 9000, storeId: store!.id, meetingRoomId: String(point!.id) }))
  knownOrders.keep(aTrade({ id: 9001, state: 7 }))
  expect([knownOrders.areListed, ids()]).toEqual([false, [[9000], []]])
  const { completedTrades, pendingTrades } = await latestOrder.getOrderBreakdowns()
  const [pending, completed] = [pendingTrades, completedTrades].map((orders) => orders.map(({ id }) => id))
  expect([knownOrders.areListed, ids()]).toEqual([true, [[9000, ...pending!], completed]])

  const place = () => knownOrders.get(9000)!.trade.meetingRoom?.name
  expect(place()).toBeUndefined()
  await stores.list()
  expect(place()).toBe(point!.name)
})

/*
 * Runs the map controller against the fake platform of `startPhone`, with a `shallowRef` standing
 * for the order so that replacing it sets off the controller's watchers. The first test takes one
 * order from waiting to delivery, the second lets the waiting time run out, and the third checks
 * `areaAround` by itself.
 */
import { expect, test, vi } from 'vitest'
import { nextTick, shallowRef } from 'vue'
import { aTrade } from '../../../testing/orders'
import { startPhone } from '../../../testing/phone'
import { Lifetime } from '../../foundation/screens/Lifetime'
import type { Trade } from '../../orders/records/trade'
import { areaAround } from './areaAround'
import { OrderMapCtrl } from './OrderMapCtrl'

const quay = { latitude: 51.44, longitude: -2.6 }
const studio = { latitude: 51.46, longitude: -2.58 }
const bridge = { latitude: 51.45, longitude: -2.6 }

test('the courier shows once the order is on its way; then people move the map themselves', async () => {
  const { maps, services } = await startPhone()
  // The driver has a position in both states, so the courier's marker depends on the state of the
  // job alone.
  const order = (state: number, driver: object) =>
    ({
      store: quay,
      deliveryDestination: studio,
      deliveryJob: { provider: 'StuartTwo', state, delivery: { state: 4, driver } },
    }) as unknown as Trade
  const trade = shallowRef(order(1, quay))
  const life = new Lifetime()
  await new OrderMapCtrl(services, life, () => trade.value).draw({} as HTMLElement)
  const [map] = maps.drawn
  const places = () => map!.markers.map(({ position }) => position)
  expect([map!.centre, places()]).toEqual([quay, [quay, studio]])

  trade.value = order(4, quay)
  await nextTick()
  expect(places()).toEqual([quay, studio, quay])
  // Fitting the courier at 51.44 and the goal at 51.46 puts the middle at 51.45.
  expect(map!.centre.latitude).toBeCloseTo(51.45)
  // Stands for a person who moves the map. The next position of the courier may move the marker,
  // but not the centre.
  map!.moveTo(quay)
  trade.value = order(4, bridge)
  await nextTick()
  expect([map!.centre, places()]).toEqual([quay, [quay, studio, bridge]])
  life.end()
  expect(map!.removed).toBe(true)
})

test('nobody waits for ever for a map whose places nobody knows', async () => {
  const { services } = await startPhone()
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const { start, state } = new OrderMapCtrl(services, new Lifetime(), () => aTrade())
  expect([start, state.map]).toEqual([null, 'coming'])
  vi.advanceTimersByTime(60_000)
  expect(state.map).toBe('missing')
  vi.useRealTimers()
})

test('a courier at the goal doesn’t make the map show a single stone', () => {
  const { east, north, south, west } = areaAround([studio, studio])
  // Two equal places get 0.002 degrees on each side, thus 0.004 across; two different ones get no
  // margin.
  expect([north - south, east - west].map((size) => size.toFixed(4))).toEqual(['0.0040', '0.0040'])
  expect(areaAround([quay, studio])).toEqual({ north: 51.46, south: 51.44, east: -2.58, west: -2.6 })
})

/*
 * Checks timesForBasket at a faked 12:03:20, varying the order type and the collection point while
 * the dishes keep 300 seconds of preparation.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { startSignedIn } from '../../../testing/phone'
import { daily } from '../../../testing/times'
import type { MeetingRoom } from '../../catalogue/records/store'
import type { CartLine } from '../cart/cartLine'
import { timesForBasket } from './timesForBasket'

afterEach(() => void vi.useRealTimers())

const lift: MeetingRoom = { id: 1, name: 'Lift', additionalPrepTimeMinutes: 10, timeIntervalMinutes: 15 }

// For the lift, 300 seconds plus 10 extra minutes make 15 minutes, and steps of 15 move the start
// from 12:03:20 to 12:15, which gives 12:30.
it.each<[string, number, MeetingRoom | null, Date | null]>([
  ['is brought', 2, null, new Date(2027, 0, 4, 12, 40)],
  ['is collected at the counter', 7, null, new Date(2027, 0, 4, 12, 10)],
  ['waits at a point with a pace of its own', 7, lift, new Date(2027, 0, 4, 12, 30)],
  ['waits at a point that is closed by then', 7, { ...lift, closeHour: 9 }, null],
])('a basket of five minutes that %s is ready', async (_, orderType, point, expected) => {
  // Only Date is faked, so real timers still run while the services start.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2027, 0, 4, 12, 3, 20) })
  const { services } = await startSignedIn()
  await services.stores.list()
  const store = {
    ...services.stores.getStore(11)!,
    openingPeriods: daily('8:00-18:00'),
    maxOrderDaysInAdvance: 0,
  }
  // timesForBasket reads the order type from this service, so it has to be set before the call.
  services.orderType.setOrderType(orderType)
  const lines = [{ menuItemLevelId: 0, mealDealId: 0, preparationTimeInSeconds: 300 } as CartLine]
  const possibleTimes = timesForBasket(services, { store, point, lines, mealDealIds: [] }, new Date())
  expect(possibleTimes?.earliest ?? null).toEqual(expected)
})

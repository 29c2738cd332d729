/*
 * Checks how a received order gets its defaults, and then its store and collection point.
 */
import { describe, expect, test } from 'vitest'
import { aTrade } from '../../../testing/orders'
import { aStore } from '../../../testing/times'
import { completeTrade, withStore } from './completeTrade'

describe('an order is completed', () => {
  test('with what the backend leaves out', () => {
    const empty = { tradeItems: [], mealDeals: [], mealDealTradeItemIdQuantities: {} }
    expect(completeTrade(null)).toEqual(empty)
    expect(completeTrade({ rating: 4, tradeItems: null })).toEqual({ ...empty, rating: 4, customerRating: 4 })
    // An explicit null overrides the copied rating, because the received fields are spread after
    // it.
    expect(completeTrade({ rating: 4, customerRating: null }).customerRating).toBeNull()
  })

  test('with its store and its collection point, as far as they are known', () => {
    const trade = aTrade({ meetingRoomId: 7 })
    const room = { id: '7', name: 'Foyer' }
    expect(withStore(trade, aStore({ id: 11, meetingRooms: [room] })).meetingRoom).toMatchObject(room)
    // An unknown store is replaced by one with the order's `storeId` and no rooms, so the lookup
    // finds nothing and yields null.
    expect(withStore(trade, undefined)).toMatchObject({
      store: { id: 11, meetingRooms: [] },
      meetingRoom: null,
    })
    // Without a `meetingRoomId` key the field is left out, which differs from null.
    expect(withStore(aTrade(), undefined)).not.toHaveProperty('meetingRoom')
  })
})

/*
 * Answers for two kinds of lockers, the penguin stations and redspot. Free room is counted afresh
 * at each question, from the orders in site.trades against the doors in site.lockers, so asking
 * for room reserves nothing. Both ways of opening a door go through readyOrder first.
 */
import type { Context } from 'hono'
import { ORDER_STATE } from '../../src/orders/records/orderStates'
import { body, ownOrder, signedIn, type Env, type Family } from '../family'

const HOUR = 60 * 60_000

/** Lockers that wait for food. Only the site talks to them. */
const lockers: Family = (app, site) => {
  const { doors, redspot } = site.lockers

  /** Whether a station has room: one of its doors has to be free around that time. */
  app.post('/penguinLockers/checkSpace', async (c) => {
    const sent = await body<{ selectedTime: string; penguinStationId: string; meetingRoomId: number }>(c)
    signedIn(c)
    const time = Date.parse(sent.selectedTime ?? '')
    // Counts the orders within half an hour on either side: for 12:30, those from 12:00 to 13:00.
    // With three doors, two such orders leave room and three don't.
    const taken = site.trades.taking(sent.meetingRoomId ?? 0, time - HOUR / 2, time + HOUR / 2).length
    // An unknown station counts as having no doors, so it never has room.
    return c.json({ success: taken < (doors[sent.penguinStationId ?? ''] ?? 0) })
  })

  const readyOrder = async (c: Context<Env>) => {
    const order = ownOrder(c, site, (await body<{ tradeId: number }>(c)).tradeId)
    // Food that isn't done yet gives null, just as a missing order does, and both routes then
    // answer without success.
    return order?.state === ORDER_STATE.done ? order : null
  }
  app.post('/penguinLockers/openLockerConsumer', async (c) => {
    const order = await readyOrder(c)
    return c.json({ success: Boolean(order?.lockerInfo) })
  })

  app.post('/redspot/openSlot', async (c) => {
    const order = await readyOrder(c)
    const reserved = order?.redSpotReservation
    if (!reserved) return c.json({ success: false, message: 'No door is reserved for this order' })
    site.trades.change(order.id, { redSpotReservation: { ...reserved, openedSlot: reserved.lockerName } })
    return c.json({ success: true })
  })
  app.post('/redspot/getLockerInfo', async (c) => {
    const { storeId } = await body<{ storeId: number }>(c)
    signedIn(c)
    const info = redspot[Number(storeId)]
    // An outlet without lockers is no failure: it gets empty lists.
    return c.json(info ? { success: true, ...info } : { success: true, locker_locations: [], time_slots: [] })
  })
  app.post('/redspot/getRemainingCount', async (c) => {
    const sent = await body<{ storeId: number; lockerId: number; timeId: number }>(c)
    signedIn(c)
    const location = redspot[Number(sent.storeId)]?.locker_locations.find(({ id }) => id === sent.lockerId)
    if (!location) return c.json({ success: false })
    // Doors are counted for one locker and one time slot: with four doors, three orders for the
    // same slot leave one, and orders for other slots take nothing away.
    const reserved = site.trades
      .at(Number(sent.storeId))
      .filter(({ redspot: taken }) => taken?.redspotLockerId === sent.lockerId)
      .filter(({ redspot: taken }) => taken?.redspotTimeSlotId === sent.timeId)
    return c.json({ success: true, remaining_slot: Math.max(location.doors - reserved.length, 0) })
  })
}

export default lockers

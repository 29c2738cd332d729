import { expect, it } from 'vitest'
import { settled } from '../../../testing/clock'
import { planOrder } from '../../../testing/plannedOrder'
import { aStore, at } from '../../../testing/times'
import { visit } from '../../../testing/visit'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { EventDetails } from '../../orders/records/eventDetails'
import { StoreHospitalityCtrl } from '../eventSetup/StoreHospitalityCtrl'
import { EventCtrl } from './EventCtrl'
import { eventFields } from './eventFields'
import { firstDetails } from './firstDetails'

const catering = 53

/** Ada orders for an event. */
async function planEvent(fields = {}, known?: EventDetails) {
  const planned = await planOrder(catering, fields, { orderType: ORDER_TYPE.hospitality }, 'session-of-ada')
  const begin = () => firstDetails(planned.services, planned.store, ORDER_TYPE.hospitality, known)
  planned.order.event = begin()
  return { ...planned, begin }
}

it('begins with what is known of the host, and keeps what came along', async () => {
  const first = await planEvent({ hasOrderDeliveryTime: true })
  const event = new EventCtrl(first.services, first.life, first)
  expect([event.state.isOpen, event.isShown, first.order.event.hostName]).toEqual([true, false, 'Ada Brandt'])
  first.order.time = at('9:00').getTime()
  await settled()
  expect([event.isShown, first.order.event.orderDeliveryTime]).toEqual([true, first.order.time])
  event.changeGuests(-1)
  event.changeGuests(1)
  event.changeGuests(-1)
  expect(first.order.event.guestCount).toBe(1)

  const known = { hostName: ' Lea ', bookingReferenceNumber: 'B-1', costCode: 'C-2' }
  const again = await planEvent({}, known)
  expect(again.order.event).toEqual({
    hostName: 'Lea',
    costCode: 'C-2',
  })
})

/** A store that asks nothing of an event. */
const quiet = Object.fromEntries(
  Object.entries(aStore())
    .filter(([, value]) => value === true)
    .map(([flag]) => [flag, false]),
)

it.each([
  ['nothing', {}, {}, []],
  [
    'what is offered',
    { hasHostName: true, hasCleanUpService: true, hasCleanUpTime: true },
    {},
    ['hostName', 'cleanUpService'],
  ],
  [
    'when to clean up, once somebody does',
    { hasCleanUpTime: true },
    { cleanUpService: true },
    ['cleanUpTime'],
  ],
  [
    'all that must be filled in',
    { isCleanUpTimeMandatory: true, isCostCodeMandatory: true },
    {},
    ['cleanUpTime', 'costCode'],
  ],
])('a store asks an event for %s', (_, fields, event, expected) => {
  expect(eventFields(aStore({ ...quiet, ...fields }), event).map(({ name }) => name)).toEqual(expected)
})

it('takes a planned event to its menu, and what was planned to its order', async () => {
  const planned = await planEvent()
  const { answers, begin, services } = planned
  const setup = new StoreHospitalityCtrl(
    services,
    await visit(services, 'app.store-hospitality', { storeId: catering }),
  )
  for (let steps = 0; steps < 9; steps += 1) setup.nextHospitalityStep()
  expect(setup.state.step).toBe(4)
  Object.assign(setup.plan, { name: 'Launch', date: '2027-01-07', startTime: '12:30', numberOfPeople: 12 })
  answers.push(['532'])
  await setup.chooseLocation()
  expect(setup.location).toBe('Skylight studio')
  setup.goToStore()
  expect(services.orderType.getOrderType()).toBe(ORDER_TYPE.hospitality)
  expect(begin()).toMatchObject({
    name: 'Launch',
    guestCount: 12,
    startTime: at('12:30', 'Thu').getTime(),
  })
})

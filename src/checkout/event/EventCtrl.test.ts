/*
 * Checks the form for an event: what it begins with, which fields a store asks for, and how a plan
 * made beforehand reaches it. The answers live in the cart's wishes and the plan in its own
 * service, so a form begun later on the same services finds both.
 */
import { expect, it } from 'vitest'
import { planOrder } from '../../../testing/plannedOrder'
import { aStore, at } from '../../../testing/times'
import { visit } from '../../../testing/visit'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import { StoreHospitalityCtrl } from '../eventSetup/StoreHospitalityCtrl'
import { EventCtrl } from './EventCtrl'
import { eventFields } from './eventFields'

const catering = 53

/** Ada orders for an event. */
async function planEvent() {
  const planned = await planOrder(catering, {}, { orderType: ORDER_TYPE.hospitality }, 'session-of-ada')
  // May be called repeatedly. `open()` is needed each time, as it is what merges earlier answers,
  // plan and customer into the details.
  const begin = () => {
    const event = new EventCtrl(planned.services, planned.life, planned)
    event.open()
    return event
  }
  return { ...planned, begin }
}

it('begins with what is known of the host, and keeps what came along', async () => {
  const first = await planEvent()
  const event = first.begin()
  // The form is unfolded because the store has a mandatory field, yet it isn't shown while the
  // order has no time.
  expect([event.state.isOpen, event.isShown, event.details.hostName]).toEqual([true, false, 'Ada Brandt'])
  first.order.time = at('9:00').getTime()
  expect(event.isShown).toBe(true)
  // Counts 0, 1, 1: minus does nothing without guests and stops at one.
  event.changeGuests(-1)
  event.changeGuests(1)
  event.changeGuests(-1)
  event.set('hostName', 'Lea')
  expect(first.begin().details).toEqual({ hostName: 'Lea', guestCount: 1 })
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
  // Nine steps are more than there are, to show that the last one, 4, holds.
  for (let steps = 0; steps < 9; steps += 1) setup.nextHospitalityStep()
  expect(setup.state.step).toBe(4)
  Object.assign(setup.plan, { name: 'Launch', date: '2027-01-07', startTime: '12:30', numberOfPeople: 12 })
  // The answer is the room's id as a string, the form in which the plan keeps it.
  answers.push(['532'])
  await setup.chooseLocation()
  expect(setup.location).toBe('Skylight studio')
  setup.goToStore()
  expect(services.orderType.getOrderType()).toBe(ORDER_TYPE.hospitality)
  expect(begin().details).toMatchObject({
    name: 'Launch',
    guestCount: 12,
    startTime: at('12:30', 'Thu').getTime(),
  })
})

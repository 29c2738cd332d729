/*
 * Tests the recurring orders from the stored form of a schedule up to what the backend ends up
 * with. `recurrenceOf` is checked on its own. The other tests run the controller on a visited
 * screen, make the simulated backend refuse or accept, and then look at its schedules, the dialogs
 * and the place where people are.
 */
import { expect, test } from 'vitest'
import { settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import { visit } from '../../../testing/visit'
import type { GoParams } from '../../foundation/navigation/routes'
import { ENDS, recurrenceOf } from './recurrence'
import { RecurringOrderCtrl } from './RecurringOrderCtrl'

async function open(params: GoParams<'app.recurring'> = {}) {
  const phone = await startSignedIn()
  const ctrl = new RecurringOrderCtrl(phone.services, await visit(phone.services, 'app.recurring', params))
  // Without an order in the parameters the constructor starts looking for the latest one; creating
  // does nothing until that is found.
  await settled()
  const place = () => phone.services.navigation.current?.name
  return { ...phone, ctrl, place }
}

const now = new Date(2026, 11, 21)
const later = new Date(2027, 1, 1)

// `neverEnd` goes before an end date, yet the date is kept for the form. Without `maxOccurrences`
// the 5 of a new schedule stands in, and without an end date the current time does. Index 2 is the
// month.
test.each([
  ['for ever, whatever else it says', { neverEnd: 1, endTime: later.getTime() }, ENDS.never, later, 5],
  ['until a day', { neverEnd: false, endTime: later.toISOString() }, ENDS.onDate, later, 5],
  ['so many times', { maxOccurrences: 8 }, ENDS.afterTimes, now, 8],
])('an order comes again %s', (_case, given, endConditionType, endTime, afterIterations) => {
  const order = { id: 1, timeFrame: 2, timeFrameIterations: 3, monday: true, ...given }
  expect(recurrenceOf(order, now)).toEqual({
    timeFrame: { name: 'MONTH_S_', id: 2 },
    timeFrameIterations: 3,
    daySelection: { 0: false, 1: true, 2: false, 3: false, 4: false, 5: false, 6: false },
    endConditionType,
    endTime,
    afterIterations,
  })
})

test('the latest order is repeated once, however often people tap; a refusal loses nothing', async () => {
  const { backend, ctrl, place, shown } = await open()
  const [latest] = backend.site.trades.of(101)
  ctrl.details.daySelection[1] = true
  backend.faults.set('/trade/createRecurringOrder', {
    kind: 'refused',
    status: 400,
    body: { message: 'Not today' },
  })
  await ctrl.createRecurringOrder()
  // `splice` empties the list of dialogs as it reads them. The screen and the chosen Monday are
  // still there after the refusal.
  expect([shown.splice(0), place(), ctrl.details.daySelection[1]]).toMatchObject([
    [{ message: 'Not today' }],
    'app.recurring',
    true,
  ])
  backend.faults.clear()
  // Both calls start at once, and a single schedule comes of them.
  await Promise.all([ctrl.createRecurringOrder(), ctrl.createRecurringOrder()])
  expect(backend.site.recurringOrders).toMatchObject([
    { tradeId: latest!.id, live: true, daySelection: { 1: true } },
  ])
  expect(place()).toBe('app.before-home')
})

test('a schedule of which the backend only says something is there: nobody is told to make another', async () => {
  const { backend, ctrl, place } = await open()
  // With status 200, a message alone is no refusal, so the screen is left as after any success.
  const body = { message: 'See you every Monday' }
  backend.faults.set('/trade/createRecurringOrder', { kind: 'refused', status: 200, body })
  await ctrl.createRecurringOrder()
  expect(place()).toBe('app.before-home')
})

test('a schedule that was cancelled has ended, one that was changed goes on', async () => {
  const recurringOrderDetails = { id: 1, timeFrame: 1, timeFrameIterations: 1 }
  const { backend, ctrl } = await open({ recurringOrderDetails })
  // The backend needs a schedule with the same id as the one given to the screen, or there would
  // be nothing to update.
  backend.site.recurringOrders.push({ id: 1, customerId: 101, live: true, tradeId: 1 })
  ctrl.details.timeFrameIterations = 2
  // False keeps the schedule live and carries the new interval of 2; true, below, ends it.
  await ctrl.updateRecurringOrder(false)
  expect(backend.site.recurringOrders).toMatchObject([{ live: true, timeFrameIterations: 2 }])
  await ctrl.updateRecurringOrder(true)
  expect(backend.site.recurringOrders).toMatchObject([{ live: false }])
})

test('a schedule whose end was refused goes on, and people are told, also where the refusal looks like an answer', async () => {
  const recurringOrderDetails = { id: 1, timeFrame: 1, timeFrameIterations: 1 }
  const { backend, ctrl, place, shown } = await open({ recurringOrderDetails })
  // Here the status is 200 as well, but `success: false` makes it a refusal: its message is shown
  // and the screen stays.
  const body = { success: false, message: 'Already being prepared' }
  backend.faults.set('/trade/updateRecurringOrder', { kind: 'refused', status: 200, body })
  await ctrl.updateRecurringOrder(true)
  expect([shown, place()]).toMatchObject([[{ message: 'Already being prepared' }], 'app.recurring'])
})

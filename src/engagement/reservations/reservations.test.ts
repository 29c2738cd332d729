/*
 * Checks reservations from the arithmetic up to the screens. The first two tables try the pure
 * functions: where slots begin, and how counts change when a place is taken and given back. The
 * later tests share `openSlots`, which signs in a phone at a fixed time and opens the booking
 * screen on a simulated backend and cloud. They compare what the customer sees with the count left
 * in the cloud, for rival bookings, failing answers, a change of day and a deletion.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { inTime, settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import { visit } from '../../../testing/visit'
import { personAt } from '../../../testing/people'
import { ConfirmReserveCtrl } from './ConfirmReserveCtrl'
import { counterPath, withoutPlace, withPlace } from './places'
import { ReserveSlotsCtrl } from './ReserveSlotsCtrl'
import { slotStarts } from './slots'

/**
 * '10:20' becomes 60 * 10 + 20 = 620.
 */
const minutes = (time: string) => {
  const [hour = 0, minute = 0] = time.split(':').map(Number)
  return 60 * hour + minute
}
/**
 * '8:00-10:00 12:00-13:00' becomes two ranges, 480 to 600 and 720 to 780.
 */
const periodsOf = (text: string) =>
  text.split(' ').map((range) => {
    const [start = '', end = ''] = range.split('-')
    return { start: minutes(start), end: minutes(end) }
  })

// In the first row, 10:20 is 20 minutes into the hour, so 5 more lead to 10:25. Then comes 10:50,
// from where 25 minutes would leave the hour, so the next start is 11:00. 12:00 is left out, as
// the end doesn't belong to the period. In the second row, the next start after 9:55 would be
// 10:00, when the first period is over, so the slots begin with the second.
test.each([
  [25, '10:20', '8:00-12:00', '10:25 10:50 11:00 11:25 11:50'],
  [25, '9:55', '8:00-10:00 12:00-13:00', '12:00 12:25 12:50'],
  [10, '10:40', '8:00-11:00', '10:40 10:50'],
  [10, '10:41', '8:00-11:00', '10:50'],
  [10, '10:50', '8:00-11:10', '11:00'],
  [60, '10:00', '8:00-12:30', '11:00 12:00'],
  [10, '7:00', '8:15-9:10', '8:15 8:25 8:35 8:45 8:55 9:00'],
  [10, '18:00', '8:00-12:00', ''],
])('slots of %i minutes at %s, open %s: %s', (length, now, open, starts) =>
  expect(slotStarts(periodsOf(open), length, minutes(now))).toEqual(
    starts.split(' ').filter(Boolean).map(minutes),
  ),
)

const slot = '10:30'
const byTable = { tableSlots: { [slot]: { 2: true }, '11:00': { 1: true } } }

test.each<[string, object | null, { slot: string; tableId?: number }, number, object | null]>([
  ['the first place of a day', null, { slot }, 2, { slots: { [slot]: 1 } }],
  ['the last place', { slots: { [slot]: 1, '11:00': 2 } }, { slot }, 2, { slots: { [slot]: 2, '11:00': 2 } }],
  ['one too many', { slots: { [slot]: 2 } }, { slot }, 2, null],
  ['a table that is taken', byTable, { slot, tableId: 2 }, 3, null],
  [
    'another table',
    byTable,
    { slot, tableId: 3 },
    3,
    { tableSlots: { ...byTable.tableSlots, [slot]: { 2: true, 3: true } } },
  ],
])('%s', (_case, counts, place, capacity, taken) => {
  const after = withPlace(counts as never, place, capacity)
  expect(after).toEqual(taken)
  // What was taken can be given back, and only that.
  const before = counts ?? { slots: { [slot]: 0 } }
  // The first place of a day starts from null, goes to 1 and comes back to 0. The entry remains,
  // which is why that case is compared with a zero count.
  if (after) expect(withoutPlace(after, place)).toEqual(before)
})

const COUNTER = 42

/** Shortly before half past ten, an outlet that takes two a slot. */
async function openSlots() {
  // Just the date is faked, so timeouts during the setup run as usual.
  vi.useFakeTimers({ now: new Date(2027, 0, 4, 10, 25), toFake: ['Date'] })
  onTestFinished(() => void vi.useRealTimers())
  const phone = await startSignedIn('session-of-lena')
  // With the outlets loaded beforehand, the controller finds its store at once.
  await Promise.all([phone.services.stores.list(), phone.services.buildings.list()])
  const { site } = phone.backend
  const path = counterPath({ storeId: COUNTER, date: '2027-01-04' })
  const open = async () => {
    const screen = await visit(phone.services, 'app.reserve-slots', { storeId: COUNTER })
    const ctrl = new ReserveSlotsCtrl(phone.services, screen)
    await settled()
    return ctrl
  }
  // A day without a document reads as no bookings.
  const booked = async () => ((await site.cloud.get(path))?.slots ?? {}) as Record<string, number>
  return { ...phone, booked, ctrl: await open(), open, path, site }
}

/**
 * If the slot isn't offered, `selectSlot` gets undefined and throws, which fails the test.
 */
const choose = (ctrl: ReserveSlotsCtrl, value: string) =>
  ctrl.selectSlot(ctrl.timeOptions.find((option) => option.value === value)!)

test('of two people who want the last place, one gets it, and two taps book once', async () => {
  const { booked, ctrl, open, path, services, shown, site } = await openSlots()
  await site.cloud.set(path, { slots: { '10:30': 1 } })
  await settled()
  choose(ctrl, '10:30')
  // Both calls start before either has finished. With one of two places taken, the count must end
  // at 2.
  await Promise.all([ctrl.proceedToReserve(), ctrl.proceedToReserve()])
  expect([services.navigation.current?.name, await booked()]).toEqual(['app.confirm-reserve', { '10:30': 2 }])
  // Back doesn't lead to a second booking.
  expect(services.navigation.previous?.name).toBe('app.before-home')

  const other = await open()
  expect(other.timeOptions[0]).toMatchObject({ value: '10:30', available: 0 })
  choose(other, '10:30')
  expect(other.selectedSlot).toBeUndefined()
  choose(other, '10:40')
  // Somebody is faster than the news of it.
  const transaction = vi.spyOn(services.platform.cloud, 'transaction')
  // The change function sees 10:40 already full, though the screen still shows it as free.
  // `takePlace` then returns false, and the outcome is 'full'.
  transaction.mockImplementationOnce(async (_path, change) => void change({ slots: { '10:40': 2 } }))
  await other.proceedToReserve()
  expect(shown.at(-1)?.title).toBe('Slot Unavailable')
})

// After the name come the fault, whether the backend already holds the reservation, whether the
// list of reservations fails too, the title shown and the count left for 10:30. In the last row,
// `findReserved` can't get an answer, so the outcome is 'unknown': a notice appears and the place
// stays counted at 1. In the first row the place is given back, leaving 0.
test.each([
  ['refuses', { kind: 'refused', status: 409 }, false, {}, 'Error', 0],
  ['has booked it, though its answer is lost', { kind: 'malformed', body: '' }, true, {}, '', 1],
  ['never heard of it', { kind: 'malformed', body: '' }, false, {}, 'Error', 0],
  ['hears of it late, and answers nobody', { kind: 'cut', milliseconds: 500 }, false, {}, '', 1],
  ['can’t be asked', { kind: 'malformed', body: '' }, false, { list: true }, 'Notice', 1],
] as const)(
  'where the backend %s, the place is who it belongs to',
  async (_case, fault, has, lost, title, left) => {
    const { backend, booked, ctrl, shown, site } = await openSlots()
    backend.faults.set('/customer/reserveSlot', fault)
    if ('list' in lost) backend.faults.set('/customer/getAllReservationSlots', { kind: 'offline' })
    const { reservations } = personAt(site, 'Lena')
    const reserved = { id: 9, storeId: COUNTER, hour: 10, minute: 30, reservationDate: Date.now() }
    // Stands for a backend that stored the reservation before its answer was lost.
    if (has) reservations.push(reserved)
    choose(ctrl, '10:30')
    // From here on timeouts are faked as well, so waiting for an answer needn't take real time.
    vi.useFakeTimers({ now: Date.now(), toFake: ['Date', 'setTimeout', 'clearTimeout'] })
    await inTime(ctrl.proceedToReserve())
    expect([shown.at(-1)?.title ?? '', (await booked())['10:30']]).toEqual([title, left])
  },
)

test('a phone that slept over midnight offers the new day, and books nothing that was chosen before', async () => {
  const { booked, ctrl, path, site } = await openSlots()
  await site.cloud.set(path, { slots: { '10:30': 1 } })
  await settled()
  choose(ctrl, '10:30')
  // Moves the date without running timers, as when a phone sleeps. `proceedToReserve` has to
  // notice the new day itself.
  vi.setSystemTime(new Date(2027, 0, 5, 9))
  await ctrl.proceedToReserve()
  await settled()
  // The old day's count is still 1, so the earlier choice wasn't booked on either side of
  // midnight.
  expect([ctrl.selectedSlot, ctrl.day.getDate(), await booked()]).toEqual([undefined, 5, { '10:30': 1 }])
  expect(ctrl.timeOptions.find(({ value }) => value === '10:30')?.available).toBe(2)
  choose(ctrl, '10:30')
  await ctrl.proceedToReserve()
  expect(await site.cloud.get(path.replace('01-04', '01-05'))).toEqual({ slots: { '10:30': 1 } })
})

test('people get in while their slot lasts, and a place is free again once the backend has let go of it', async () => {
  const { answers, backend, booked, ctrl, services, shown } = await openSlots()
  choose(ctrl, '10:30')
  await ctrl.proceedToReserve()
  const screen = await visit(services, 'app.confirm-reserve', { storeId: COUNTER })
  const confirmed = new ConfirmReserveCtrl(services, screen)
  await vi.waitFor(() => expect(confirmed.instructions.answer?.[0]).toContain('you have 10 minutes'))
  // It is still 10:25 and the slot begins at 10:30, so a notice comes instead of scan and go.
  await confirmed.goToScanAndGo()
  expect(shown.at(-1)?.title).toBe('Notice')

  backend.faults.set('/customer/deleteReservedSlot', { kind: 'refused', status: 500 })
  answers.push(true)
  await confirmed.deleteReservationSlot()
  // After a refused deletion, both the reservation and its place must remain.
  expect([confirmed.slot?.hour, await booked()]).toEqual([10, { '10:30': 1 }])
  // This time it hears, and only its answer is lost.
  backend.faults.set('/customer/deleteReservedSlot', { kind: 'cut', milliseconds: 500 })
  vi.useFakeTimers({ now: Date.now(), toFake: ['Date', 'setTimeout', 'clearTimeout'] })
  answers.push(true)
  await inTime(confirmed.deleteReservationSlot())
  expect([confirmed.slot, services.navigation.current?.name]).toEqual([null, 'app.before-home'])
  // `deleteReservationSlot` doesn't wait for the place to be given back, so the count is read
  // after this pause.
  await settled()
  expect(await booked()).toEqual({ '10:30': 0 })
})

/*
 * Exercises several engagement services against a test phone and backend: announcements,
 * subscriptions, the printer, support tickets and common questions. Many cases first bring a
 * service into a known state, then make the backend or disk fail, or change the customer's
 * situation, and look at what is left. Where a test is about not asking again, it compares the
 * number of recorded requests before and after.
 */
import { expect, test } from 'vitest'
import { startPhone, startSignedIn } from '../../testing/phone'

test('announcements are completed, and kept while the next fetch fails', async () => {
  const { backend, services } = await startSignedIn()
  const { announcements } = services
  const [news] = await announcements.fetchBuildingAnnouncements()
  expect(news?.announcements[1]).toMatchObject({ listImageFilename: 'coffee.webp', featured: false })

  // A body of null makes the fetch reject with null, the value that noneIfNull turns into an empty
  // list.
  backend.faults.set('/announcements/list', { kind: 'malformed', body: 'null' })
  await expect(announcements.fetchBuildingAnnouncements()).rejects.toBeNull()
  // The two categories of the first fetch survive the failure, and AnnouncementsCtrl falls back on
  // them.
  expect(announcements.state.byBuilding[1]).toHaveLength(2)
})

test('closed cards are known again after a restart, and forgotten with the customer', async () => {
  const { services, disk } = await startSignedIn()
  const { announcements, session, storage } = services
  await storage.setCustomData('closedNewsAndPromos', ['announcement502'])
  expect(await announcements.fetchClosedNewsAndPromos()).toEqual(['announcement502'])
  disk.failing = true
  // A disk that can't be read gives an empty list, not a rejection.
  expect(await announcements.fetchClosedNewsAndPromos()).toEqual([])
  disk.failing = false
  // Reads the card again before the session ends. Otherwise the final check might find a list that
  // was empty already.
  await announcements.fetchClosedNewsAndPromos()
  await session.endSession('menu')
  expect(announcements.state.closedCards).toEqual([])
})

test('a building has subscriptions once its list has come', async () => {
  const { backend, services } = await startSignedIn()
  const { customer, subscriptions } = services
  expect(subscriptions.buildingHasSubscriptions()).toBe(false)
  await subscriptions.fetchBuildingSubscriptions()
  expect(subscriptions.buildingHasSubscriptions()).toBe(true)

  customer.setBuilding(0)
  const asked = backend.requests.length
  // Without a building the call rejects with undefined and sends nothing, hence the unchanged
  // request count.
  await expect(subscriptions.fetchBuildingSubscriptions()).rejects.toBeUndefined()
  expect(backend.requests).toHaveLength(asked)
  expect(subscriptions.buildingHasSubscriptions()).toBe(false)
})

// The stored id lacks the prefix of the paired one: 00:11 selects bt-00:11. If that printer isn't
// paired, aa isn't taken in its place, although it has the same name.
test.each([
  { stored: '00:11', paired: ['aa', 'bt-00:11'], selected: 'bt-00:11' },
  { stored: '00:11', paired: ['aa'], selected: undefined },
  { stored: '', paired: ['aa'], selected: undefined },
])('a kiosk that stored "$stored" and is paired with $paired prints on $selected', async (row) => {
  const { bluetooth, services } = await startPhone()
  bluetooth.devices = row.paired.map((id) => ({ id, name: 'TM-m30' }))
  await services.storage.setSelectedPrinter({ id: row.stored, name: 'TM-m30' })
  await services.printer.autoSetBTPrinter()
  expect(services.printer.state.selected?.id).toBe(row.selected)
})

test('a room-support ticket belongs to whoever accepts it first', async () => {
  const { services } = await startSignedIn()
  expect(await services.supportProblems.acceptRoomSupportTicket(71)).toBe(true)
  // The second attempt resolves to false and doesn't reject, so callers must look at the result.
  expect(await services.supportProblems.acceptRoomSupportTicket(71)).toBe(false)
})

test('common questions are asked for once, and read in the active language', async () => {
  const { backend, services } = await startSignedIn()
  backend.faults.set('/faq/list', { kind: 'refused', status: 500 })
  // A failed answer isn't kept: once the fault is cleared, the next call succeeds.
  await expect(services.faq.list()).rejects.toBeDefined()
  backend.faults.clear()
  expect((await services.faq.list())[0]?.name).toBe('Ordering')

  await services.language.setPreferredLanguage('fr')
  // Counted after the language change, so that requests made by the change itself don't matter.
  // The French texts then come from the answer already held.
  const asked = backend.requests.length
  const [category] = await services.faq.list()
  expect([category?.name, category?.faqs[0]?.question]).toEqual([
    'Commander',
    'Puis-je modifier une commande ?',
  ])
  expect(backend.requests).toHaveLength(asked)
})

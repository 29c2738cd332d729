/*
 * Tests how filter changes made on this phone meet those saved in the backend. A change counts on
 * the phone at once, then the service reads the saved filters, applies the change to them and
 * posts the result. The tests disturb that path with other phones, unreadable or late answers and
 * a change of customer.
 */
import { expect, it, vi } from 'vitest'
import { startSignedIn } from '../../../testing/phone'
import { personAt } from '../../../testing/people'
import { withChoice } from './filterChanges'

async function start() {
  const phone = await startSignedIn()
  const account = personAt(phone.backend.site, 'Maya')
  const { menuFilters } = phone.services
  return { ...phone, account, menuFilters }
}

it('changes nothing that another phone has saved meanwhile, allergens above all', async () => {
  const { account, menuFilters } = await start()
  await menuFilters.load()
  // Set behind the phone's back after it has loaded, so only the fresh read before posting can
  // find them.
  account.filters = { allergens: { 7: true, 8: false }, calorieThreshold: 600 }
  // Neither save waits for the other here. The service queues them, so the second reads what the
  // first has posted; otherwise one of the two fields would be lost.
  await Promise.all([menuFilters.save({ dietary: ['2'] }), menuFilters.save({ cuisines: ['4'] })])
  // The mark 8: false survives because only changed fields are rebuilt from ids; allergens go back
  // just as they were read.
  const saved = { allergens: { 7: true, 8: false }, dietary: { 2: true }, cuisines: { 4: true } }
  expect(account.filters).toEqual({ ...saved, calorieThreshold: 600 })
  expect(menuFilters.getChosenAllergens()).toEqual(['7'])
})

it.each(['{"half": [1, ', 'null', '{"error": "Out of order", "status": 500}'])(
  'saves nothing over what it could not read (%s), and tries again with the next change',
  async (body) => {
    const { account, backend, menuFilters } = await start()
    account.filters = { allergens: { 7: true } }
    backend.faults.set('/customer/getFilters', { kind: 'malformed', body })
    const saving = menuFilters.save({ dietary: ['2'] })
    // The read rejects before anything is posted, so allergen 7 stays in the account.
    expect(await saving.catch(() => 'refused')).toBe('refused')
    expect([account.filters, menuFilters.getChosenDietaryLabels()]).toEqual([
      { allergens: { 7: true } },
      ['2'],
    ])
    backend.faults.clear()
    await menuFilters.load()
    expect(menuFilters.state).toMatchObject({ allergens: ['7'], dietary: ['2'] })
    // Sends the dietary change too, which has waited in the service since the refused save.
    await menuFilters.save({ calorieThreshold: 500 })
    expect(account.filters).toEqual({ allergens: { 7: true }, dietary: { 2: true }, calorieThreshold: 500 })
  },
)

it('adds an allergen to those that it hasn’t read yet', async () => {
  const { account, backend, menuFilters } = await start()
  account.filters = { allergens: { 7: true } }
  backend.faults.set('/customer/getFilters', { kind: 'late', milliseconds: 100 })
  const loaded = menuFilters.load()
  // A function of the filters is applied twice: to the empty state, which gives 13, and later to
  // the saved ones, which gives 7 and 13. A plain list with 13 would have replaced 7.
  const saved = menuFilters.save(withChoice('allergens', '13', true))
  expect(menuFilters.getChosenAllergens()).toEqual(['13'])
  await Promise.all([loaded, saved])
  expect(account.filters.allergens).toEqual({ 7: true, 13: true })
  expect(menuFilters.getChosenAllergens()).toEqual(['7', '13'])
})

it('keeps what was saved when an older answer comes late', async () => {
  const { menuFilters, services } = await start()
  let answer = (_filters: object) => {}
  const older = new Promise<object>((resolve) => (answer = resolve))
  // Holds back only the first cached answer. The load that ends the save gets a real one.
  vi.spyOn(services.accountBackend, 'cached').mockReturnValueOnce(older)
  const loaded = menuFilters.load()
  await menuFilters.save({ allergens: ['7'] })
  // Empty filters from before the save would wipe out 7 if this answer still counted.
  answer({})
  await loaded
  expect(menuFilters.getChosenAllergens()).toEqual(['7'])
})

it('ends with the session, and saves nothing for the next customer', async () => {
  const { backend, menuFilters, services } = await start()
  backend.faults.set('/customer/getFilters', { kind: 'late', milliseconds: 500 })
  const saved = menuFilters.save({ allergens: ['7'] })
  // The expectation is attached before the session changes, so the rejection has a handler when it
  // comes.
  await Promise.all([
    expect(saved).rejects.toThrow('account changed'),
    services.session.begin('session-of-elodie', 'deepLink'),
  ])
  expect(menuFilters.getChosenAllergens()).toEqual([])
  expect(backend.requests.map(({ url }) => url).filter((url) => url.includes('updateFilters'))).toEqual([])
})

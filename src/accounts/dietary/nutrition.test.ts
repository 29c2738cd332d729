import { expect, it, vi } from 'vitest'
import type { Fault } from '../../../backend/Faults'
import { startBackend } from '../../../testing/backend'
import { aLine } from '../../../testing/cart'
import { settled, wait } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import { visit } from '../../../testing/visit'
import { takeUpBasket } from '../../ordering/cart/takeUpBasket'
import { NutritionCtrl } from './NutritionCtrl'

const MILK = 7
const refused: Fault = { kind: 'refused', status: 500 }

async function open(fault?: [path: string, fault: Fault]) {
  const backend = startBackend()
  const phone = await startSignedIn('session-of-maya', backend)
  const { buildings, cart, customer, savedBaskets, stores } = phone.services
  await Promise.all([buildings.list(), stores.list()])
  for (const storeId of [12, 11]) {
    await takeUpBasket(phone.services, storeId, 'present')
    cart.addToCart([aLine()])
  }
  await settled()
  if (fault) backend.faults.set(...fault)
  const ctrl = new NutritionCtrl(phone.services, await visit(phone.services, 'app.nutrition'))
  const baskets = () => [cart.state.lines.length, savedBaskets.baskets.length]
  const record = () =>
    backend.site.accounts.find(({ customer: { id } }) => id === customer.load()?.id)!.customer
  return { ...phone, baskets, ctrl, record }
}

it.each([
  ['can be reached', refused, 0],
  ['answers', { kind: 'silent' }, 20_000],
] as const)('lists the allergens of the first store, once it %s', async (_, fault, patience) => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const { backend, ctrl } = await open(['/nutrition/allergensV2', fault])
  await wait(patience)
  await vi.waitFor(() => expect(ctrl.state.isCutOff).toBe(true))
  backend.faults.clear()
  await vi.advanceTimersByTimeAsync(5_000)
  await vi.waitFor(() => expect(ctrl.displayAllergens.length).toBeGreaterThan(10))
  vi.useRealTimers()
  ctrl.state.search = 'NUT'
  expect(ctrl.displayAllergens.map(({ name }) => name)).toEqual(['Nuts', 'Peanuts'])
})

it('keeps all baskets with a change, and warns from then on', async () => {
  const { baskets, ctrl, record, services } = await open()
  expect(baskets()).toEqual([1, 2])
  await ctrl.onAllergenPreferenceChange(MILK, true)
  await ctrl.onAllergenControlChange(false)
  expect(baskets()).toEqual([1, 2])
  expect(record()).toMatchObject({ displayAllergenControl: false })
  expect(record().allergies).toContainEqual({ allergenId: MILK, allergic: true })
  expect(services.customer.load()?.allergies).toContainEqual({ allergenId: MILK, allergic: true })
})

it.each<[string, (ctrl: NutritionCtrl) => Promise<void>, (ctrl: NutritionCtrl) => boolean]>([
  [
    '/nutrition/allergenPreference',
    (ctrl) => ctrl.onAllergenPreferenceChange(MILK, true),
    ({ choices }) => choices.isAllergic(MILK),
  ],
  [
    '/customer/edit',
    (ctrl) => ctrl.onAllergenControlChange(false),
    ({ choices }) => !choices.displayAllergenControl,
  ],
])('takes back what %s refuses, and says so', async (path, change, isShown) => {
  const { ctrl, shown } = await open([path, refused])
  const changed = change(ctrl)
  expect([isShown(ctrl), shown]).toEqual([true, []])
  await changed
  expect(isShown(ctrl)).toBe(false)
  expect(shown).toMatchObject([{ kind: 'toast', message: 'There was an error. Please try again.' }])
})

import { expect, test, vi } from 'vitest'
import { settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import { Lifetime } from '../../foundation/screens/Lifetime'
import type { DietaryCtrl } from './DietaryCtrl'
import { offersDietaryOnboarding } from './dietaryOffer'
import { openDietaryOnboarding } from './openDietaryOnboarding'

/** Élodie, who has never said anything about allergies, on the first screen of her site. */
async function open() {
  const phone = await startSignedIn('session-of-elodie')
  const { buildings, stores } = phone.services
  await Promise.all([buildings.refresh(), stores.list()])
  await openDietaryOnboarding(phone.services, new Lifetime())
  const ctrl = phone.opened[0]?.props.ctrl as DietaryCtrl
  const allergies = () => phone.services.customer.load()?.allergies
  return { ...phone, allergies, ctrl }
}

const site = { partnerId: 9, building: { id: 3 }, allergies: [] as object[] }

test.each([
  ['somebody who never answered', {}, true],
  ['a partner that wants no such question', { partnerId: 16 }, false],
  ['a building that wants no such question', { building: { id: 3, allergenPopupHidden: true } }, false],
  ['an unknown building', { building: {} }, false],
  ['somebody without an allergy, who said so', { allergies: [{ allergenId: 1, allergic: false }] }, false],
])('%s: %s', (_case, more, offered) => {
  const { partnerId, building, allergies } = { ...site, ...more }
  const customer = { building: 3, allergies } as Parameters<typeof offersDietaryOnboarding>[0]['customer']
  expect(offersDietaryOnboarding({ partnerId, building, customer })).toBe(offered)
})

test('each choice counts at once, and the last one stays however late the first arrives', async () => {
  const { backend, ctrl, services, shown } = await open()
  const [celery] = ctrl.allergenOptions
  const save = vi.spyOn(services.nutrition, 'allergenPreference')
  const path = '/nutrition/allergenPreference'
  backend.faults.set(path, { kind: 'late', milliseconds: 150 })
  ctrl.onAllergenPreferenceChange(celery!.id, false)
  await vi.waitFor(() => expect(backend.requestsTo(path)).not.toEqual([]))
  backend.faults.clear()
  ctrl.onAllergenPreferenceChange(celery!.id, true)
  ctrl.choices.onShowCaloriesChange(false)
  expect(services.customer.load()?.showCalories).toBe(false)
  await vi.waitFor(() => expect(save).toHaveBeenCalledTimes(2))
  await Promise.all(save.mock.results.map(({ value }) => value as Promise<unknown>))
  expect(backend.site.accounts[1]!.customer.allergies).toEqual([{ allergenId: celery!.id, allergic: true }])
  expect([await ctrl.continueAllergens(), shown]).toEqual([true, []])
})

test('a choice that got lost on the way goes again with the last tap', async () => {
  const { allergies, backend, ctrl } = await open()
  const { id } = ctrl.allergenOptions[2]!
  backend.faults.set('/nutrition/allergenPreference', { kind: 'refused', status: 500 })
  ctrl.onAllergenPreferenceChange(id, true)
  await settled()
  expect(backend.requestsTo('/nutrition/allergenPreference')).not.toEqual([])
  backend.faults.clear()
  await vi.waitFor(async () => {
    await ctrl.continueAllergens()
    expect(allergies()).toEqual([{ allergenId: id, allergic: true }])
  })
})

test('who has no allergies says so once', async () => {
  const { allergies, answers, ctrl, opened, services, shown } = await open()
  answers.push('No')
  expect([await ctrl.continueAllergens(), allergies()]).toEqual([false, []])
  answers.push('Yes')
  expect(await ctrl.continueAllergens()).toBe(true)
  const [first] = ctrl.allergenOptions
  await vi.waitFor(() => expect(allergies()).toEqual([{ allergenId: first!.id, allergic: false }]))
  expect(shown.map(({ kind }) => kind)).toEqual(['alert', 'alert', 'toast'])
  await openDietaryOnboarding(services, new Lifetime())
  expect(opened).toHaveLength(1)
})

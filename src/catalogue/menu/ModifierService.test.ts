/*
 * Reads a store's modifiers through a signed-in app: two early calls return empty lists while one
 * request runs. The lookups by id and the menu's checks come after the poll, because they find
 * nothing until the groups have arrived.
 */
import { expect, test } from 'vitest'
import { startSignedIn } from '../../../testing/phone'

test('modifiers are asked for by whoever needs them first, and found by their ids', async () => {
  const { services, backend } = await startSignedIn()
  const { modifiers, menus } = services
  const asked = () => backend.requestsTo('/modifier').length
  expect([modifiers.getModifierClasses(11), modifiers.getModifierClasses(11)]).toEqual([[], []])
  await expect.poll(() => modifiers.getModifierClasses(11).length).toBeGreaterThan(0)
  // Repeated calls and polls join the request underway, so the count stays at one.
  expect(asked()).toBe(1)
  const quinoa = modifiers.getModifierById(110102)
  expect(quinoa?.name).toBe('Quinoa')
  expect(modifiers.getModifierGroupOfModifier(quinoa!)?.name).toBe('Choose a base')
  expect([110102, 5].map((id) => menus.isModifierAvailable(id))).toEqual([true, false])
  const link = (id: number) => ({ modifierGroup: { id }, defaultCollapseState: 0 as const })
  expect([1101, 5].map((id) => menus.isMenuItemModifierGroupsLinked(link(id)))).toEqual([true, false])
})

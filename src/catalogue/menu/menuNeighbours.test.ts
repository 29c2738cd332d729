import { expect, test } from 'vitest'
import { changeMenu } from '../../../backend/site/menus'
import { settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'

test('a kitchen that changes its menu lets every screen know, through one listener', async () => {
  const { services, backend } = await startSignedIn()
  const { events, liveMenus } = services
  const told: boolean[] = []
  events.on('menuJson-11', ({ changed }) => told.push(changed))
  liveMenus.realtimeMenuListen(11)
  liveMenus.realtimeMenuListen(11)
  liveMenus.realtimeMenuStopListen(12)
  await expect.poll(() => told).toEqual([false])
  const rename = (name: string) => changeMenu(backend.site, 11, (menu) => (menu[0]!.name = name))
  rename('Lunch')
  await expect.poll(() => told).toEqual([false, true])
  services.menus.resetLoadedData()
  rename('Supper')
  await settled()
  expect(told).toHaveLength(2)
  liveMenus.realtimeMenuListen(11)
  await expect.poll(() => told).toEqual([false, true, false])
})

test('rooms may be kept to parts of a menu, and parts have their own collection point', async () => {
  const { services, backend } = await startSignedIn()
  const { menuPlaces, menus, stores } = services
  await stores.list()
  backend.site.roomSubcategories = { 55: [1101], 56: [], '-1': [1101] }
  backend.site.subcategoryCollectionPoints = { 1101: 'Salad bar' }
  await menus.refresh(11)
  await expect.poll(() => menuPlaces.isMeetingRoomMenuRestricted('55')).toBe(true)
  expect([56, 57, '-1', '-2', null].map((id) => menuPlaces.isMeetingRoomMenuRestricted(id))).not.toContain(
    true,
  )

  expect(menuPlaces.getSubcategoryCollectionPointName(1101)).toBe('')
  await menuPlaces.fetchMenuSubcategoryCollectionPoints(11)
  expect([1101, 1102].map((id) => menuPlaces.getSubcategoryCollectionPointName(id))).toEqual([
    'Salad bar',
    '',
  ])
  menus.resetLoadedData()
  expect(menuPlaces.isMeetingRoomMenuRestricted(55)).toBe(false)
})

test('a wish for choices is kept by the backend, and remembered', async () => {
  const { services, backend } = await startSignedIn()
  const { menuFeedback } = services
  backend.faults.set('/menuFeedback/getStoreFeedbackList', { kind: 'refused', status: 500 })
  await expect(menuFeedback.getMenuFeedbackByStore(11)).rejects.toBeTruthy()
  backend.faults.clear()
  await menuFeedback.addMenuFeedback(11, 11001)
  expect(await menuFeedback.getMenuFeedbackByStore(11)).toEqual([11001])
  for (const item of [11002, 11001]) menuFeedback.addMenuItemFeedbackByStore(11, item)
  expect(await menuFeedback.getMenuFeedbackByStore(11)).toEqual([11001, 11002])
})

test('modifiers are asked for by whoever needs them first, and found by their ids', async () => {
  const { services, backend } = await startSignedIn()
  const { modifiers, menus } = services
  const asked = () => backend.requests.filter(({ url }) => url.includes('/modifier?')).length
  expect([modifiers.getModifierClasses(11), modifiers.getModifierClasses(11)]).toEqual([[], []])
  await expect.poll(() => modifiers.getModifierClasses(11).length).toBeGreaterThan(0)
  expect(asked()).toBe(1)
  const quinoa = modifiers.getModifierById(110102)
  expect(quinoa?.name).toBe('Quinoa')
  expect(modifiers.getModifierGroupOfModifier(quinoa!)?.name).toBe('Choose a base')
  expect([110102, 5].map((id) => menus.isModifierAvailable(id))).toEqual([true, false])
  const link = (id: number) => ({ modifierGroup: { id }, defaultCollapseState: 0 as const })
  expect([1101, 5].map((id) => menus.isMenuItemModifierGroupsLinked(link(id)))).toEqual([true, false])
})

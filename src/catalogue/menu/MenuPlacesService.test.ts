import { expect, test } from 'vitest'
import { startSignedIn } from '../../../testing/phone'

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

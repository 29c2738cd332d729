import { expect, test } from 'vitest'
import { changeMenu } from '../../../backend/site/menus'
import { startSignedIn } from '../../../testing/phone'

/** The menus of the Green Kitchen (11) and the Corner Coffee (12), in building 1. */
async function start() {
  const phone = await startSignedIn()
  const { menus, stores } = phone.services
  await stores.list()
  const { site } = phone.backend
  const [bowls, sandwiches] = site.menus.get(11)!.menu[0]!.menuSubcategories
  const load = () => Promise.all([menus.download(11), menus.download(12)])
  return { ...phone, menus, site, load, bowls: bowls!, sandwiches: sandwiches! }
}

test('everything on a menu leads to its store', async () => {
  const { menus, load, bowls } = await start()
  await load()
  const [bowl] = bowls.menuItems
  const level = menus.getMenuItemLevel(String(bowl!.menuItemLevels[0]!.id))
  expect(level?.menuItemId).toBe(bowl!.id)
  expect(menus.getStoreIdOfMenuItemLevel(level)).toBe(11)
  const storeOf = (trueSubcategoryId: number) =>
    menus.getStoreIdOfMenuItem({ menuSubcategoryId: bowls.id, trueSubcategoryId })
  expect([storeOf(1201), storeOf(0)]).toEqual([12, 11])
  expect(menus.getStoreMenuSubcategories(11)).toContain(bowls.id)
  const nothing = [menus.getMenuItem(7), menus.getMenuItem(null), menus.getStoreIdOfMenuItemLevel(null)]
  expect(nothing).toEqual([null, null, null])
})

test('what has left the menu is still known, and sold out', async () => {
  const { menus, site, load } = await start()
  await load()
  const [item] = menus.getStoreMenu(11)[0]!.menuSubcategories[0]!.menuItems
  const level = item!.menuItemLevels[0]!.id
  expect(menus.isMenuItemLevelAvailable(level)).toBe(true)
  changeMenu(site, 11, (menu) => menu[0]!.menuSubcategories[0]!.menuItems.shift())
  await load()
  expect(menus.getMenuItem(item!.id)).toMatchObject({ name: 'Garden bowl', hidden: true })
  expect([level, 5].map((id) => menus.isMenuItemLevelAvailable(id))).toEqual([false, false])
})

test('an item is found by its level on the day on which it is served', async () => {
  const { menus, load, bowls, sandwiches } = await start()
  const [bowl] = bowls.menuItems
  const level = bowl!.menuItemLevels[0]!
  Object.assign(bowls, { dayOfWeek: 7 })
  Object.assign(sandwiches, { dayOfWeek: 1 })
  sandwiches.menuItems.push({ ...bowl!, id: 999, name: 'Monday bowl' })
  await load()
  const name = (weekday?: number, anyDay?: boolean) =>
    menus.getMenuItemFromMenuItemLevelId(level.id, weekday, anyDay)?.name
  expect([name(0), name(1), name(2), name(2, true), name()]).toEqual([
    'Garden bowl',
    'Monday bowl',
    undefined,
    'Garden bowl',
    'Garden bowl',
  ])
  expect(menus.getMenuItemsOfLevel(level.id).map((item) => item.name)).toEqual(['Garden bowl', 'Monday bowl'])
})

test('a scanned code stands for something in the building of the customer', async () => {
  const { menus, site, services, load, bowls } = await start()
  const [first, second] = bowls.menuItems.map((item) => item.menuItemLevels[0]!)
  const elsewhere = site.menus.get(12)!.menu[0]!.menuSubcategories[0]!.menuItems[0]!.menuItemLevels[0]!
  Object.assign(first!, { qrCode: 'A', qrCodes: ['B', 'C'] })
  Object.assign(second!, { qrCode: 'B' })
  Object.assign(elsewhere, { qrCodes: ['B'] })
  await load()
  const found = (code: string, storeId?: number) => menus.getMenuItemLevelByQrCode(code, storeId)?.id
  expect([found('C'), found('B'), found('B', 12), found('A', 12), found('D')]).toEqual([
    first!.id,
    first!.id,
    elsewhere.id,
    undefined,
    undefined,
  ])
  expect(menus.getMenuSubcategoryByQrCode(String(bowls.id))?.name).toBe('Bowls')
  expect(menus.getMenuSubcategoryByQrCode(bowls.id, 12)).toBeNull()
  services.customer.setBuilding(2)
  expect([found('C'), menus.getMenuSubcategoryByQrCode(bowls.id)]).toEqual([undefined, null])
})

test('a rotating menu is in the week that came with it, as long as that lasts', async () => {
  const { menus, load, bowls, sandwiches } = await start()
  Object.assign(bowls, { week: 3, hideFromCustomer: true })
  Object.assign(sandwiches, { week: 2 })
  await load()
  expect([menus.getStoreBaseWeek(11), menus.getStoreTotalWeeks(11)]).toEqual([2, 3])
  expect([menus.getStoreBaseWeek(12), menus.getStoreTotalWeeks(99)]).toEqual([0, 0])
})

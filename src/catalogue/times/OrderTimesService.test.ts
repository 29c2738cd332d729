/*
 * Tries OrderTimesService on a signed-in phone with the menus of a test backend, so that session,
 * menus and language reach the calculations as they do in the app.
 */
import { expect, it } from 'vitest'
import { startSignedIn } from '../../../testing/phone'
import { at, open } from '../../../testing/times'
import { everyWeekday } from './invalidTimes'

const canteen = 31

/** A canteen that takes orders for two weeks. */
async function start() {
  const { backend, services } = await startSignedIn('session-of-elodie')
  const { menus, orderTimes, stores } = services
  // Today and 13 days ahead make the 14 days counted below. It has to be set before the stores are
  // fetched.
  backend.site.stores.find(({ id }) => id === canteen)!.maxOrderDaysInAdvance = 13
  // getStore and getStoreMenu below read what these two downloads leave behind.
  await Promise.all([stores.list(), menus.download(canteen)])
  const store = stores.getStore(canteen)!
  const items = menus
    .getStoreMenu(canteen)
    .flatMap(({ menuSubcategories }) => menuSubcategories.flatMap(({ menuItems }) => menuItems))
  const timesOf = (...names: string[]) =>
    orderTimes.generateInvalidTimes({
      store,
      lines: names.map((name) => ({ menuItem: items.find((item) => item.name === name)! })),
      collectionPoint: null,
      orderType: 7,
      preparationTime: 0,
      step: 5,
      mealDealIds: [],
    })
  return { services, store, timesOf }
}

it('offers the days on which the menu serves all of an order', async () => {
  const { timesOf } = await start()
  // Takes the second part of the result, the valid days; 0 is Sunday.
  const weekdays = (...names: string[]) => timesOf(...names)[1].map(({ weekday }) => weekday)
  expect(weekdays('Käsespätzle')).toHaveLength(14)
  // Any 14 days in a row hold two Fridays.
  expect(weekdays('Matjes nach Hausfrauenart')).toEqual([5, 5])
  expect(weekdays('Kaiserschmarrn')).toEqual([1, 2, 3, 4, 5, 6, 0])
  // The two dishes share no day, so every weekday is invalid and no day is left.
  expect(timesOf('Kaiserschmarrn', 'Köttbullar')).toEqual([everyWeekday, []])
})

it('lets staff order at once where others have to plan ahead', async () => {
  const { services, store, timesOf } = await start()
  const periods = timesOf('Käsespätzle')[1]
  const request = { store: { ...store, minOrderDaysInAdvance: 2 }, periods }
  // Works out the time afresh at each call, so the same request shows the change of role.
  const wait = () => services.orderTimes.calculateEarliestCollectionTime(request)!.getTime() - Date.now()
  expect(wait()).toBeGreaterThan(60_000)
  // The service reads the session at each call, so the role counts at once.
  services.session.learn({ isDashboardRole: true })
  expect(wait()).toBeLessThan(60_000)
})

it('says in the person’s language when an item can be had', async () => {
  const { services, store } = await start()
  const lunch = { openingPeriods: [open('11:00-14:00', 1)] }
  services.build.setTimeFormat(1)
  // Has to finish first, as the weekday's name is looked up in the current language.
  await services.texts.changeLanguage('fr')
  expect(services.orderTimes.generateMenuItemTimeString(lunch, at('9:00'), store)).toBe(
    'Lun. 11:00 - Lun. 14:00',
  )
})

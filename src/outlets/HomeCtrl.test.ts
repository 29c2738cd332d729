/*
 * Runs `HomeCtrl` on a test phone that is signed in to a test backend. `openList` prepares stores,
 * phone and controller; a test then acts on the controller and reads the cards back through
 * `names` or `card`. What a window or question will return is put into `answers` before it opens,
 * while `opened`, `shown` and `said` tell what the person got to see. A second controller on the
 * same services stands for coming back to the screen.
 */
import { expect, it, onTestFinished, test, vi } from 'vitest'
import type { StoreRecord } from '../../backend/site/stores'
import { startBackend } from '../../testing/backend'
import { settled } from '../../testing/clock'
import { startSignedIn } from '../../testing/phone'
import { provoked } from '../../testing/provoked'
import { visit } from '../../testing/visit'
import { personAt } from '../../testing/people'
import { ORDER_TYPE } from '../catalogue/records/orderTypes'
import { Lifetime } from '../foundation/screens/Lifetime'
import { presentScreen } from '../foundation/screens/screen'
import type { PropsOf } from '../platform/platform'
import { HomeCtrl } from './HomeCtrl'
import type StoreSearchWindow from './search/StoreSearchWindow.vue'

/**
 * The order without favourites, filters or sorting. Tests compare with it, so it depends on the
 * stores of the test backend.
 */
const usual = ['Green Kitchen', 'Corner Coffee', 'Harbour Grill', 'Noodle Bar']

/**
 * Opens the list with `changes` to stores, by name. Everything that affects the first list has to
 * happen in here, before the controller exists.
 */
async function openList(changes: Record<string, Partial<StoreRecord>> = {}, orderType?: number) {
  const backend = startBackend()
  // Shelves and fridge are never closed, and take no orders.
  const unstaffed = ['The Pantry', 'Fourth-floor fridge']
  backend.site.stores = backend.site.stores.filter(({ name }) => !unstaffed.includes(name))
  // Comes before the phone starts, so what the phone downloads already holds the changes.
  for (const store of backend.site.stores) Object.assign(store, changes[store.name])
  const phone = await startSignedIn('session-of-maya', backend)
  const { buildings, menuFilters, nutrition, orderType: order, stores } = phone.services
  if (orderType) order.setOrderType(orderType)
  // Fills the services first; otherwise the tests would have to wait for the list to grow.
  await Promise.all([
    buildings.list(),
    stores.list(),
    stores.getFavourites(),
    menuFilters.load(),
    nutrition.dietaryLabels(),
    nutrition.cuisineLabels(),
  ])
  // Each call makes a new controller but keeps the services, and with them what the phone
  // remembers.
  const open = async () => new HomeCtrl(phone.services, await visit(phone.services, 'app.home'))
  const ctrl = await open()
  const names = () => ctrl.list.lists.value.main.map(({ name }) => name)
  // Looks only in the main row: a store that has moved to `viewOnly` isn't found.
  const card = (name: string) => ctrl.list.lists.value.main.find((one) => one.name === name)!
  return { ...phone, ctrl, open, names, card, place: () => phone.services.navigation.current }
}

it('puts open stores first, then favourites, and follows a heart', async () => {
  const { card, names, services } = await openList()
  expect(names()).toEqual(usual)
  // The controller isn't told about the heart; its list has to follow the service. Harbour Grill
  // moves up to second place, still behind Green Kitchen.
  await services.stores.updateFavourite(card('Harbour Grill'))
  expect(names()).toEqual(['Green Kitchen', 'Harbour Grill', 'Corner Coffee', 'Noodle Bar'])
})

it('is the same list again for somebody who comes back from a store that is only scanned at', async () => {
  const { ctrl, names, services } = await openList()
  ctrl.filters.toggleOpenNowFilter()
  await services.navigation.go('app.scan', { storeId: 15 })
  // Scanning leaves another order type behind, which would change the list if it were still set on
  // the way back.
  services.orderType.setOrderType(ORDER_TYPE.scanAndGo)
  services.navigation.back()
  await settled()
  // A new controller with a lifetime of its own must show the filter that was set on the first
  // one.
  const again = new HomeCtrl(services, presentScreen(services, 'app.home', new Lifetime()))
  expect(again.list.lists.value.main.map(({ name }) => name)).toEqual(names())
  expect(services.orderType.getOrderType()).toBe(ORDER_TYPE.orderAhead)
})

// Each row breaks one store in a different way. With 1e10 days in advance, anything that walks
// through the days one by one would not come to an end.
test.each<[string, object]>([
  ['no rooms', { meetingRooms: null, tagIds: 7 }],
  ['gaps in its lists', { holidays: [null], meetingRooms: [null], openingPeriods: [null, {}] }],
  [
    'no end to its days',
    {
      maxOrderDaysInAdvance: 1e10,
      holidays: [
        {
          holidayOpeningPeriod: [
            { date: '2031-01-01', openHour: 0, openMinute: 0, closeHour: 0, closeMinute: 0 },
          ],
        },
      ],
    },
  ],
  ['texts for numbers', { rating: '4.8', ordinality: '1', name: 7 }],
])('a store with %s hides no other one', async (_, broken) => {
  provoked(/can't be read/)
  const { ctrl, names } = await openList({ 'Green Kitchen': broken })
  // Green Kitchen is left out of the names because the last row renames it; the count of four
  // below shows that its card is still there.
  expect(names()).toEqual(expect.arrayContaining(usual.slice(1)))
  expect([names().length, ctrl.list.choices.value.orderMethods.length > 0]).toEqual([4, true])
})

// The limit of 4 includes a rating of exactly 4 and shuts out 3.9. A rating of 0 means that nobody
// has rated, so Noodle Bar stays.
it('keeps stores that nobody has rated, and those with just the wanted rating', async () => {
  const ratings = {
    'Green Kitchen': { rating: 4 },
    'Corner Coffee': { rating: 3.9 },
    'Noodle Bar': { rating: 0 },
  }
  const { answers, ctrl, names, opened } = await openList(ratings)
  answers.push(4)
  await ctrl.filters.openRatingsFilterModal()
  expect([ctrl.filters.ratingsFilterLabel, names()]).toEqual([
    'OVER 4',
    ['Green Kitchen', 'Harbour Grill', 'Noodle Bar'],
  ])
  // Keeps the second window open until `close` is called, so that something else can happen
  // meanwhile.
  let close = () => {}
  answers.push(new Promise<void>((resolve) => (close = resolve)))
  const first = ctrl.filters.openRatingsFilterModal()
  // Must open nothing while the ratings window is up: `opened` counts two windows, both for
  // ratings.
  await ctrl.filters.onLocationChange()
  close()
  await first
  // Closing without an answer keeps the filter, so there are still three stores.
  expect([names().length, opened.length]).toEqual([3, 2])
  // 0 takes the filter away and brings back the plain label.
  answers.push(0)
  await ctrl.filters.openRatingsFilterModal()
  expect([ctrl.filters.ratingsFilterLabel, names()]).toEqual(['Ratings', usual])
})

it('gives stores without orders a row of their own, where there are several of each', async () => {
  const viewOnly = { hasViewOnly: true }
  // A single store without orders gets no row. It goes to the end of the main one, and its label
  // says why.
  const one = await openList({ 'Green Kitchen': viewOnly })
  expect(one.names()).toEqual(['Corner Coffee', 'Harbour Grill', 'Noodle Bar', 'Green Kitchen'])
  expect(one.card('Green Kitchen').label).toBe('VIEW_ONLY')
  // With two of each kind the second row appears, and its cards need no label.
  const two = await openList({ 'Green Kitchen': viewOnly, 'Noodle Bar': viewOnly })
  expect(two.ctrl.list.lists.value).toMatchObject({
    main: [{ name: 'Corner Coffee' }, { name: 'Harbour Grill' }],
    viewOnly: [
      { name: 'Green Kitchen', label: '', slot: null },
      { name: 'Noodle Bar', label: '', isStoreOpen: true },
    ],
  })
})

it('sorts by distance only from a place that the phone may tell', async () => {
  const { ctrl, location, names, said } = await openList()
  const { filters, list } = ctrl
  // Without a position the choice is refused with a message, and the order stays `usual`.
  location.enabled = false
  await filters.selectSortByDistance()
  expect([said(), names(), list.state.order]).toEqual([
    ['You currently have location services disabled'],
    usual,
    'usual',
  ])
  Object.assign(location, { enabled: true, place: { latitude: 51.4499, longitude: -2.5979 } })
  // Not awaited, to catch the moment in between: the choice already shows as made while the cards
  // keep their order until the position is known.
  const sorted = filters.selectSortByDistance()
  expect([filters.sortsByDistance, names()]).toEqual([true, usual])
  await sorted
  expect(names()).toEqual(['Green Kitchen', 'Harbour Grill', 'Corner Coffee', 'Noodle Bar'])
  // Choosing it again switches it off. `said` hands out each message once, so it is empty here.
  await filters.selectSortByDistance()
  expect([names(), said()]).toEqual([usual, []])
})

// Noodle Bar opts out of the diet filter and therefore stays in the list whatever is chosen. The
// others show only once a downloaded menu proves that they serve the diet.
it('filters by the diet that menus serve, and saves it beside the allergens', async () => {
  const { answers, backend, ctrl, names, services } = await openList({
    'Noodle Bar': { showDietaryLabelsFilter: false },
  })
  const saved = () => personAt(backend.site, 'Maya').filters
  // Saved first, to show that later changes to diet and cuisine leave the allergens alone.
  await services.menuFilters.save({ allergens: ['7'] })
  await services.menus.download(11)
  const { choices } = ctrl.list
  expect(choices.value.dietary.map(({ name }) => name)).toEqual(['Vegan', 'Vegetarian'])
  answers.push(['2'])
  await ctrl.filters.onDietaryLabelChange()
  expect(names()).toEqual(['Green Kitchen', 'Noodle Bar'])
  // Not awaited, so that the wait for the menu can be seen. Once it has arrived, Harbour Grill
  // joins the list.
  const coming = services.menus.download(13)
  expect(ctrl.list.isWaitingForMenus).toBe(true)
  await coming
  expect(ctrl.list.isWaitingForMenus).toBe(false)
  expect(names()).toEqual(['Green Kitchen', 'Harbour Grill', 'Noodle Bar'])

  const cuisines = choices.value.cuisines.map(({ name }) => name)
  expect([cuisines.includes('Burger'), cuisines.includes('Coffee')]).toEqual([true, false])
  ctrl.filters.selectCuisineCategory(4)
  expect(names()).toHaveLength(3)
  // Saving goes on in the background after the choice, so the backend has to be asked until it has
  // all three.
  await vi.waitFor(() =>
    expect(saved()).toEqual({ allergens: { 7: true }, dietary: { 2: true }, cuisines: { 4: true } }),
  )
  // The same category again takes the choice back.
  ctrl.filters.selectCuisineCategory(4)
  await vi.waitFor(() => expect(saved()).toMatchObject({ cuisines: {} }))
})

// Green Kitchen is split into its rooms of type `hospitality_collect`, each with a card named
// after store and room. The second number is how many cards the whole list then has.
test.each([
  [ORDER_TYPE.hospitality, 2],
  [ORDER_TYPE.orderAhead, 4],
])('lists the places of one store under order type %i: %i', async (orderType, cards) => {
  const none = { hasOfficeCollection: false }
  const atrium = {
    splitCollectionPoint: true,
    hasHospitality: true,
    openingPeriods: [],
    meetingRooms: [
      { id: 1, name: 'Board room', roomType: 'hospitality_collect' },
      { id: 2, name: 'Roof', roomType: 'hospitality_collect' },
      { id: 3, name: 'Lobby' },
    ],
  }
  const list = await openList(
    {
      'Green Kitchen': atrium,
      'Corner Coffee': { ...none, hasScanAndGo: false },
      'Harbour Grill': none,
      'Noodle Bar': none,
    },
    orderType,
  )
  expect(list.ctrl.list.allApplicableStoresCount).toBe(cards)
  expect(list.names()).toHaveLength(cards)

  list.answers.push('View Menu')
  await list.ctrl.goToStore(list.card('Green Kitchen: Roof'))
  // The answer `View Menu` is needed only under `orderAhead`; under `hospitality` the store opens
  // without a question.
  expect(list.shown).toHaveLength(orderType === ORDER_TYPE.hospitality ? 0 : 1)
  expect(list.place()).toMatchObject({ name: 'app.store', params: { storeId: '11' } })
  // Ids are text here and in the place's parameters, although the store's record has them as
  // numbers.
  expect(list.services.chosenPlace.state.meetingRoomId).toBe('2')
})

it('asks before it enters a closed store, once for two taps', async () => {
  const { answers, card, ctrl, place, shown } = await openList({ 'Noodle Bar': { hasScanAndGo: true } })
  answers.push('Cancel')
  // Both taps start before the question is answered. There is a single answer and a single alert,
  // so the second tap must be ignored.
  await Promise.all([ctrl.goToStore(card('Noodle Bar')), ctrl.goToStore(card('Noodle Bar'))])
  expect(shown).toEqual([
    {
      kind: 'alert',
      title: 'Store Closed',
      message:
        'Noodle Bar is currently closed for immediate pickup. You can still view the menu, make self-service scan & go transactions, or place orders for collection when the store reopens.',
    },
  ])
  expect(place()?.name).toBe('app.home')
})

it('opens from what the phone has while nobody can be reached', async () => {
  const { backend, card, ctrl, open, place, said, services } = await openList()
  // The backend fails and the phone knows it is offline; the two are set separately.
  backend.faults.set('*', { kind: 'offline' })
  services.connection.setInternetOffline(true)
  // Leaves the screen, so that the next `open` really enters it again.
  await services.navigation.go('app.before-home')
  expect((await open()).list.lists.value.main).toHaveLength(4)
  // The list works without a connection, but entering a store doesn't: the person stays and is
  // told so.
  await ctrl.goToStore(card('Green Kitchen'))
  expect([place()?.name, said()]).toEqual(['app.home', ['This feature is not available in offline mode']])
})

it('is up to date when the app comes back to the front', async () => {
  const { lifecycle, open, services } = await openList()
  // Takes the hour today and adds 24 hours, so the time lies ahead whenever the test runs.
  const tomorrow = (hour: number) => new Date(new Date().setHours(hour, 0)).getTime() + 24 * 60 * 60 * 1000
  const [early, noon] = [tomorrow(8), tomorrow(12)]
  // Only `Date` is replaced. Timers keep running, since the phone and its services still need them
  // to answer.
  vi.useFakeTimers({ now: early, toFake: ['Date'] })
  onTestFinished(() => void vi.useRealTimers())
  await services.navigation.go('app.before-home')
  // Somebody has ordered at this store all that one may in a day.
  const limited = vi.spyOn(services.subcategoryLimits, 'isStoreSubcategoryMaxItemsReached')
  // The limit holds for store 11 alone and ends at noon, so time by itself reopens it.
  limited.mockImplementation((id) => id === 11 && Date.now() < noon)
  const { list } = await open()
  const openStores = () => list.lists.value.main.filter(({ isStoreOpen }) => isStoreOpen).length
  expect(openStores()).toBe(2)
  vi.setSystemTime(noon)
  // Nothing else tells the list that the time has changed: resuming must make it work out again
  // who is open, from two stores at eight to four at noon.
  lifecycle.resume()
  expect(openStores()).toBe(4)
})

it('remembers what was typed, once, and leaves the basket behind', async () => {
  const { ctrl, open, opened, place, services } = await openList()
  let emptied = 0
  services.events.on('cartOutdated', () => (emptied += 1))
  let screen = ctrl
  // Typed words are searched in small letters, others as they stand. Only typed ones are
  // remembered, and `RAMEN` adds nothing to `Ramen`.
  for (const [text, typed, wanted] of [
    ['Ramen', true, 'ramen'],
    ['RAMEN', true, 'ramen'],
    ['Vegetarian', false, 'Vegetarian'],
    ['Soup', true, 'soup'],
  ] as const) {
    await screen.toggleSearchBarVisibility()
    const window = opened.at(-1)!.props as PropsOf<typeof StoreSearchWindow>
    // Calls the window's own handler, as the window would on a search. It gives nothing to wait
    // for, hence `settled`.
    window.onSearch!({ text, typed })
    await settled()
    expect(place()).toMatchObject({ params: { searchString: wanted } })
    // The next search starts from a new controller, so what is remembered has to come from the
    // services.
    screen = await open()
    await settled()
  }
  await screen.toggleSearchBarVisibility()
  // The latest comes first; `Vegetarian` wasn't typed and isn't among them.
  expect(opened.at(-1)?.props).toMatchObject({ recent: ['Soup', 'Ramen'] })
  // One for each search, the repeated one included.
  expect(emptied).toBe(4)
})

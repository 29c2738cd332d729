/*
 * Runs the controllers of the landing screen against a test backend: order cards, sections, wallet
 * row and the older screen. Most tests sign somebody in with start, which loads the facts first,
 * then make a controller and wait until it shows what is expected. Faults set on the backend play
 * weak lines and refusals, and a second phone on the same disk plays the next start of the app.
 * Where time matters, only the named clock functions are faked, and the test moves them on itself.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { changeMenu } from '../../../backend/site/menus'
import { startBackend } from '../../../testing/backend'
import { passTime, settled } from '../../../testing/clock'
import { personAt } from '../../../testing/people'
import { startPhone, startSignedIn } from '../../../testing/phone'
import { visit } from '../../../testing/visit'
import { NoAnswer } from '../../foundation/http/reply'
import { Lifetime } from '../../foundation/screens/Lifetime'
import { BeforeHomeCtrl } from './BeforeHomeCtrl'
import { OlderCtrl } from './older/OlderCtrl'
import { OrderCardsCtrl } from './orders/OrderCardsCtrl'
import { SectionsCtrl } from './SectionsCtrl'
import { WalletRowCtrl } from './wallet/WalletRowCtrl'

/**
 * Loads stores, buildings, partner, orders and favourite before it answers, so a controller made
 * afterwards finds them there. Tests that need one of these to come late sign in by themselves
 * instead. Faults that should hit this loading have to be set on the backend passed in.
 */
async function start(who = 'session-of-maya', backend = startBackend()) {
  const phone = await startSignedIn(who, backend)
  const { buildings, orders, partner, stores } = phone.services
  await Promise.all([
    stores.list(),
    buildings.list(),
    partner.retrieve(),
    orders.lastTenOrders(),
    orders.fetchFavouriteOrder(),
  ])
  const life = new Lifetime()
  onTestFinished(() => life.end())
  const asked = (path: string) => phone.backend.requestsTo(path).length
  return { ...phone, asked, life }
}

test('yesterday’s lunch is on its sheet with one tap, and two taps count once', async () => {
  const { life, opened, services } = await start()
  const ctrl = new OrderCardsCtrl(services, life)
  await vi.waitFor(() => expect(ctrl.cards[0]?.name).toBe('Garden bowl'))
  expect(ctrl.cards.map(({ isFavourite, more }) => [isFavourite, more])).toEqual([
    [true, 0],
    [false, 0],
  ])
  const [lunch] = ctrl.cards
  // Both calls start before either has finished. toMatchObject also compares the length of the
  // list, so a second sheet would fail the test.
  await Promise.all([ctrl.order(lunch!), ctrl.order(lunch!)])
  expect(opened).toMatchObject([{ props: { ctrl: { store: { id: 11 } } } }])
})

test('the usual comes first and stays, also where its heart is told last or taken away', async () => {
  const backend = startBackend()
  backend.site.trades.place(Date.now(), ['Garden bowl'], { state: 6 })
  const { services } = await startSignedIn('session-of-maya', backend)
  const { orders, stores } = services
  await Promise.all([stores.list(), orders.lastTenOrders()])
  const life = new Lifetime()
  onTestFinished(() => life.end())
  const ctrl = new OrderCardsCtrl(services, life)
  const shown = () => ctrl.cards.map(({ isFavourite, name }) => [name, isFavourite])
  // The favourite is fetched only after the controller exists, to play a heart that is told last;
  // start would have loaded it beforehand.
  await orders.fetchFavouriteOrder()
  await vi.waitFor(() =>
    expect(shown()).toEqual([
      ['Garden bowl', true],
      ['Miso salmon bowl', false],
    ]),
  )
  // Takes the heart away. The card stays first all the same, so nothing moves under the finger
  // that tapped it.
  await ctrl.mark(ctrl.cards[0]!)
  expect(shown()[0]).toEqual(['Garden bowl', false])
})

test('on a weak line, the usual doesn’t wait for its heart', async () => {
  const backend = startBackend()
  backend.faults.set('/trade/getFavouriteOrder', { kind: 'silent' })
  const { services } = await startSignedIn('session-of-maya', backend)
  const { orders, stores } = services
  await Promise.all([stores.list(), orders.lastTenOrders()])
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  const life = new Lifetime()
  onTestFinished(() => life.end())
  const ctrl = new OrderCardsCtrl(services, life)
  // Not awaited, since the silent backend never answers it. The catch keeps a late failure from
  // counting as an unhandled rejection.
  orders.fetchFavouriteOrder().catch(() => {})
  await passTime(4_000)
  expect(ctrl.cards.map(({ name }) => name)).toEqual(['Garden bowl', 'Miso salmon bowl'])
})

test('orders that couldn’t be had can be asked for again', async () => {
  const backend = startBackend()
  backend.faults.set('/trade/tradesMenuItemLevels', { kind: 'refused', status: 500 })
  const { life, services } = await start('session-of-maya', backend)
  const ctrl = new OrderCardsCtrl(services, life)
  expect(ctrl.isLost).toBe(true)
  // Has to come before tryAgain, which would otherwise meet the same refusal.
  backend.faults.clear()
  await ctrl.tryAgain()
  await vi.waitFor(() => expect(ctrl.cards[0]?.name).toBe('Garden bowl'))
  expect(ctrl.isLost).toBe(false)
})

test('the usual isn’t called sold out because its choices couldn’t be had', async () => {
  const backend = startBackend()
  backend.faults.set('/modifier', { kind: 'refused', status: 500 })
  const { life, services } = await start('session-of-maya', backend)
  const ctrl = new OrderCardsCtrl(services, life)
  // The failure must be known before the card is checked. Until then, the dish might pass as one
  // that can be had merely because nothing is decided yet.
  await vi.waitFor(() => expect(services.menus.getModifierDataLoadedForStore(11)).toBe('FAILED'))
  await vi.waitFor(() => expect(ctrl.cards[0]).toMatchObject({ name: 'Garden bowl', canBeHad: true }))
})

test('whoever has never ordered begins with what others like, its choices made', async () => {
  const { life, services } = await start('session-of-sam')
  const ctrl = new OrderCardsCtrl(services, life)
  await vi.waitFor(() => expect(ctrl.isDecided).toBe(true))
  // The length is checked first because every() is also true of an empty list.
  expect(ctrl.cards.length).toBeGreaterThan(3)
  expect(ctrl.cards.every(({ canBeHad, name }) => canBeHad && name)).toBe(true)
})

test('nobody waits for the name of a dish that has left the menu', async () => {
  const backend = startBackend()
  changeMenu(backend.site, 11, (menu) => {
    for (const part of menu.flatMap(({ menuSubcategories }) => menuSubcategories))
      part.menuItems = part.menuItems.filter(({ name }) => name !== 'Garden bowl')
  })
  const { life, services } = await start('session-of-maya', backend)
  const ctrl = new OrderCardsCtrl(services, life)
  const shown = () => ctrl.cards.map(({ canBeHad, name }) => [name, canBeHad])
  // An empty name means that the dish isn't known yet, and it counts as one that can be had. Once
  // the menu is there without it, the name turns to null and canBeHad to false.
  expect(shown()[0]).toEqual(['', true])
  await vi.waitFor(() =>
    expect(shown()).toEqual([
      [null, false],
      ['Miso salmon bowl', true],
    ]),
  )
  // At the next visit, it has no card.
  await ctrl.decide()
  expect(shown()).toEqual([['Miso salmon bowl', true]])
})

test('a heart whose answer got lost isn’t sent again: the backend says how things are', async () => {
  const { asked, backend, life, services } = await start()
  const ctrl = new OrderCardsCtrl(services, life)
  await vi.waitFor(() => expect(ctrl.cards[1]?.name).toBe('Miso salmon bowl'))
  const hearts = () => ctrl.cards.map(({ isFavourite }) => isFavourite)
  await ctrl.mark(ctrl.cards[1]!)
  expect(hearts()).toEqual([true, true])

  backend.faults.set('/trade/setFavouriteOrder', { kind: 'offline' })
  await expect(ctrl.mark(ctrl.cards[0]!)).rejects.toThrow(NoAnswer)
  // Two hearts were sent, one for each mark so far, so the lost one wasn't repeated. The
  // favourites were asked for twice: once in start, and once after the lost answer to learn how
  // things are.
  expect([asked('/trade/setFavouriteOrder'), asked('/trade/getFavouriteOrder')]).toEqual([2, 2])
  expect(hearts()).toEqual([true, true])

  // What the phone keeps is older than the second heart.
  backend.faults.set('*', { kind: 'offline' })
  await expect(ctrl.mark(ctrl.cards[0]!)).rejects.toThrow(NoAnswer)
  expect(hearts()).toEqual([true, true])
})

test('sections come from the top down, and wait no longer than three seconds for an answer', async () => {
  const { backend, life, services } = await start()
  backend.faults.set('/customer/listAllowances', { kind: 'late', milliseconds: 60_000 })
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] })
  onTestFinished(() => void vi.useRealTimers())
  const ctrl = new SectionsCtrl(services, life)
  // Not awaited, because the allowances take 60 seconds and the test moves the clock itself.
  void services.landingAnswers.refresh()
  const names = () => ctrl.state.shown.map(({ name }) => name)
  await passTime(2_000)
  // After 2 seconds the wallet still waits for the allowances, and it holds back all sections
  // below it, even those that are ready.
  expect([names(), ctrl.state.isDone]).toEqual([['REORDER'], false])
  await passTime(1_200)
  const rest = ['WALLET', 'WAIT_TIME', 'SERVICES', 'NEWS_AND_PROMOS', 'FEEDBACK', 'CONCIERGE']
  // At 3.2 seconds the wait of 3 seconds is over, so the rest shows at once. The wallet comes
  // without allowances, with the credit alone.
  expect([names(), ctrl.state.isDone]).toEqual([['REORDER', ...rest], true])
  expect(ctrl.wallet.tiles.map(({ id }) => id)).toEqual(['credit'])
})

test('people who come back to the screen read how long they wait now, and what money they have left', async () => {
  // Only Date is faked. Real timers have to go on, or waitFor would never look again.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date().setHours(11, 50, 0, 0) })
  onTestFinished(() => void vi.useRealTimers())
  const { backend, life, lifecycle, services } = await start()
  services.loading.reach('drawn')
  const landing = new BeforeHomeCtrl(services, await visit(services, 'app.before-home'))
  await vi.waitFor(() => expect(landing.state.isDrawn).toBe(true))
  const { state } = new SectionsCtrl(services, life)
  const shown = () => [
    state.charts.find(({ name }) => name === 'Green Kitchen')?.now,
    services.landingAnswers.state.credit,
  ]
  await vi.waitFor(() => expect(shown()).toEqual([7, 1250]))
  vi.setSystemTime(new Date().setHours(12, 2))
  // The phone can't know of this yet. It learns the new credit when resume makes it ask again, and
  // the wait goes from 7 to 10 with the new time of day.
  personAt(backend.site, 'Maya').credit = 900
  lifecycle.resume()
  await vi.waitFor(() => expect(shown()).toEqual([10, 900]))
})

test('the phone keeps the money of the last time, for this site alone', async () => {
  const { services, disk } = await start()
  await services.landingAnswers.refresh()
  await settled()
  const next = await startPhone(startBackend(), disk)
  const { customer, http, landingAnswers } = next.services
  await http.fromPhone(() => customer.retrieve())
  // No refresh has run on this second phone so far, so the credit and allowances expected next can
  // only be those kept on the disk.
  await landingAnswers.restore()
  expect(landingAnswers.state).toMatchObject({ credit: 1250, allowances: [{ amountLimit: 800 }] })

  // Allowances belong to a site. After the change to building 2, those of the first one must give
  // way to what the backend lists for the second.
  customer.setBuilding(2)
  await landingAnswers.refresh()
  expect(landingAnswers.state.allowances).toEqual(await next.services.allowances.listAllowances(2))
})

test.each([
  ['on a quick line, money that is new since the last start shows at once', 0, 1],
  ['on a slow line, the money of the last time doesn’t wait for new answers', 60_000, 0],
])('%s', async (_what, milliseconds, added) => {
  const { backend, disk, life, services } = await start()
  await services.landingAnswers.refresh()
  await settled()
  const { allowances } = personAt(backend.site, 'Maya')
  // Counted before the push, since allowances is the backend's own list and grows with it. The
  // disk was written earlier and lacks number 999.
  const before = allowances.length
  allowances.push({ ...allowances[0]!, allowanceId: 999 })
  const next = await startPhone(backend, disk)
  const { buildings, customer, http, landingAnswers, orders, stores } = next.services
  const kept = () => [customer.retrieve(), buildings.list(), stores.list(), orders.lastTenOrders()]
  await http.fromPhone(() => Promise.all<unknown>(kept()))
  await landingAnswers.restore()
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] })
  onTestFinished(() => void vi.useRealTimers())
  // Set only now, so that the delay hits the new phone's refresh and not the loading before it.
  backend.faults.set('/customer/listAllowances', { kind: 'late', milliseconds })
  const { wallet } = new SectionsCtrl(next.services, life)
  await settled()
  void landingAnswers.refresh()
  // Within these 300 milliseconds, the quick line brings the new allowance, so one more tile shows
  // than before. On the slow line its answer is still far off, and the kept ones show alone.
  await passTime(300)
  expect(wallet.tiles.filter(({ id }) => id.startsWith('allowance'))).toHaveLength(before + added)
})

test('only who has no card is told to add one, also at the next start, before the cards are there', async () => {
  const tilesOf = async (who: string) => {
    const { backend, disk, services } = await start(who)
    await services.landingAnswers.refresh()
    await settled()
    const next = await startPhone(backend, disk)
    const { customer, http, landingAnswers, orders } = next.services
    // The saved cards are left out on purpose: the wallet row has to decide from the restored
    // answers whether to ask for a card.
    await http.fromPhone(() => Promise.all([customer.retrieve(), orders.lastTenOrders()]))
    await landingAnswers.restore()
    const wallet = new WalletRowCtrl(next.services)
    wallet.settle()
    return wallet.tiles.map(({ id }) => id)
  }
  expect(await tilesOf('session-of-sam')).not.toContain('paymentMethods')
  expect(await tilesOf('session-of-elodie')).toContain('paymentMethods')
})

test('what the backend refuses is waited for no more, but what nobody has answered is', async () => {
  const { backend, services } = await start()
  const { landingAnswers } = services
  backend.faults.set('/customer/listAllowances', { kind: 'refused', status: 403 })
  backend.faults.set('/customer/creditAmount', { kind: 'offline' })
  await landingAnswers.refresh()
  // A refusal is an answer and leaves an empty list, so nothing waits for it any longer. Without
  // any answer the credit stays null, which means not known yet.
  expect(landingAnswers.state).toMatchObject({ allowances: [], credit: null })
})

test('the older landing screen has words for the time of a reservation', async () => {
  // The clock stands at noon, so that the slot at 12:30 is still to come.
  vi.useFakeTimers({ now: new Date(2027, 0, 4, 12), toFake: ['Date'] })
  onTestFinished(() => void vi.useRealTimers())
  const { life, services } = await start()
  // Reserved before the controller is made, because the test reads its entries just once.
  await services.reservations.reserveSlot({ storeId: 11, hour: 12, minute: 30 })
  const { entries } = new OlderCtrl(services, life)
  expect(entries.map(({ title }) => title)).toContain('Reserved Slot 12:30 pm')
})

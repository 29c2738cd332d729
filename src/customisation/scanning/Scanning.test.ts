/*
 * Drives the scanning of a store's screen against a test backend and checks what people are told,
 * what is shown, and where basket and navigation end up. `start` signs a phone in and loads the
 * menu of one store only, so a code of another store makes the reader fetch further menus. What
 * the scanner reads and what people answer to questions wait in one queue, `answers`. Faults of
 * the backend are set after `start`, whose own downloads would run into them otherwise.
 */
import { expect, it, onTestFinished, vi } from 'vitest'
import { itemNamed } from '../../../backend/site/offers'
import { startBackend, type TestBackend } from '../../../testing/backend'
import { passTime, settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import { ItemOpener } from '../ItemOpener'
import { itemPolicies } from '../itemPolicy'
import ItemWindow from '../window/ItemWindow.vue'
import { Lifetime } from '../../foundation/screens/Lifetime'
import { Scanning } from './Scanning'

const [KITCHEN, COFFEE, WEAVERS, BY_WEIGHT] = [11, 12, 21, 81]

interface Visitor {
  token?: string
  storeId?: number
  /** The screen has no menu. */
  isBasket?: boolean
  prepare?: (backend: TestBackend) => void
}

/** Somebody who can scan at a store of their site. Only its own menu has come. */
async function start({ token, storeId = COFFEE, isBasket, prepare }: Visitor = {}) {
  const backend = startBackend()
  // Comes before the sign-in and the downloads, so that the phone receives the menus as the test
  // has changed them.
  prepare?.(backend)
  const phone = await startSignedIn(token, backend)
  const { services } = phone
  await Promise.all([services.stores.list(), services.buildings.list(), services.texts.start()])
  await services.menus.download(storeId)
  services.cart.fillCart({ storeId })
  const life = new Lifetime()
  // A basket screen differs in two ways: its dishes follow another policy, and `show` is left out
  // below, which is how `Scanning` knows a screen without a menu.
  const dishes = new ItemOpener(services, life, itemPolicies[isBasket ? 'basket' : 'store'])
  const show = vi.fn()
  const scanning = new Scanning(services, life, {
    store: services.stores.getStore(storeId)!,
    dishes,
    ...(!isBasket && { show }),
  })
  const scan = async (text: string) => {
    // The code goes to the front, because answers to later questions may be waiting already: with
    // `true` queued, the scanner takes the code and the question after it takes `true`.
    phone.answers.unshift({ code: text })
    await scanning.scan()
  }
  // Gives the code of the first size only. A test that needs another size has to pick the level
  // itself.
  const codeOf = (dish: string, store = storeId) =>
    itemNamed(backend.site.menus, store, dish).menuItemLevels[0]!.qrCode
  /** What the windows of dishes began with. */
  const chosen = () =>
    phone.opened.flatMap(({ component, props }) =>
      component === ItemWindow ? (props.question as { data: unknown }).data : [],
    )
  return { ...phone, backend, chosen, codeOf, life, scan, scanning, show }
}

it('opens the dish of a code in its size; where nothing is to be chosen, it goes into the basket', async () => {
  const { backend, chosen, codeOf, scan, services } = await start()
  await scan(codeOf('Sencha green tea'))
  expect(services.cart.state.lines).toHaveLength(1)
  // Skips the first size, so that the test proves that the scanned level is preselected and not
  // simply the first one.
  const [, large] = itemNamed(backend.site.menus, COFFEE, 'Americano').menuItemLevels
  await scan(`https://wrenfold.example/store/12?itemCode=${large!.qrCode}`)
  // One window in all: the tea, scanned before, went into the basket without opening any.
  expect(chosen()).toMatchObject([{ menuItem: { name: 'Americano' }, selectedLevelId: large!.id }])
})

const outOfPlace = 'The code cannot be used on this page'

// A row holds the name, the maker of the code, the answer on a screen with a menu and the answer
// on a basket screen, which is the same if left out. `shown` means that `show` is called once and
// nothing is said; anything else must match the single message. Repeated dishes and the unknown
// part 9 stand in lists that are still shown, since one entry that can be had is enough.
it.each<
  [string, (codeOf: (dish: string, store?: number) => string) => string, string | RegExp, (string | RegExp)?]
>([
  [
    'several dishes',
    (of) => `?itemCodes=${of('Flat white')},${of('Americano')},${of('Flat white')}`,
    'shown',
    outOfPlace,
  ],
  ['a part of the menu', () => '1203', 'shown', outOfPlace],
  ['several parts', () => '?subcategoryCodes=1201,1203,9', 'shown', outOfPlace],
  [
    'dishes of another store',
    (of) => `?itemCodes=${of('Flat white')},${of('Garden bowl', KITCHEN)}`,
    /Store ID 11 did not match/,
    outOfPlace,
  ],
  ['dishes that nobody has', () => '?itemCodes=X,Y', /barcode \(X, Y\)/, outOfPlace],
  ['a part of another day', () => '1202', /not on today's menu/, outOfPlace],
  ['a part of another store', () => '1101', /only available from Green Kitchen/, outOfPlace],
  ['a site', () => '10417', /site check-in code: +10417/],
  ['a web address', () => 'https://wrenfold.example', /scanned a website/],
  ['nothing', () => 'NOBODY-KNOWS-THIS', /barcode \(NOBODY-KNOWS-THIS\)/],
])('the code of %s', async (_what, code, inStore, inBasket = inStore) => {
  for (const [isBasket, answer] of [
    [false, inStore],
    [true, inBasket],
  ] as const) {
    const { codeOf, said, scan, show } = await start({
      isBasket,
      prepare({ site }) {
        // Tomorrow's weekday, raised by 7 because the reader compares days modulo 7. On a
        // Saturday, (6 + 1) % 7 + 7 gives 7, which counts as Sunday, so the part is never on
        // today's menu.
        const another = ((new Date().getDay() + 1) % 7) + 7
        site.menus
          .get(COFFEE)!
          .menu.flatMap((part) => part.menuSubcategories)
          .find(({ id }) => id === 1202)!.dayOfWeek = another
      },
    })
    await scan(code(codeOf))
    expect(said()).toEqual(answer === 'shown' ? [] : [expect.stringMatching(answer)])
    expect(show).toHaveBeenCalledTimes(answer === 'shown' ? 1 : 0)
  }
})

// `choice` holds what people pick when several dishes are sold by weight: an empty list queues no
// answer, while `[undefined]` queues one that picks nothing. For `Warme keuken` the 0,75 kg of the
// label arrive as 750 grams.
it.each([
  ['the only dish by weight', 'session-of-noor', WEAVERS, [], 'Salads by weight', 270],
  ['the one that people choose', 'session-of-sanne', BY_WEIGHT, ['Warme keuken'], 'Warme keuken', 750],
  ['none when they choose none', 'session-of-sanne', BY_WEIGHT, [undefined], null, 0],
])('the label of a scale opens %s', async (_what, token, storeId, choice, name, weightInGrams) => {
  const { answers, backend, chosen, scan, services } = await start({ token, storeId })
  // The backend's record only supplies the id; the answer itself is the item from the phone's own
  // menus.
  const dishOf = (dish?: string) =>
    dish && services.menus.getMenuItem(itemNamed(backend.site.menus, storeId, dish).id)
  answers.push(...choice.map(dishOf))
  await scan('weight 0,75kg')
  expect(chosen()).toMatchObject(name ? [{ menuItem: { name }, weightInGrams }] : [])
})

it('without an answer, labels still count, and nobody hears that a code is unknown', async () => {
  // Only these two timers are faked, so promises still settle by themselves while `passTime` moves
  // the waiting along.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  const { backend, chosen, said, scan } = await start({ token: 'session-of-noor', storeId: WEAVERS })
  backend.faults.set('*', { kind: 'late', milliseconds: 50_000 })
  const label = scan('0.75 kg')
  // Enough for a label: the reader gives the other menus 2 seconds and, where the label has a
  // unit, the till 2 more. The backend's 50 seconds are never waited for.
  await passTime(5_000)
  await label
  expect(chosen()).toHaveLength(1)
  void scan('NOBODY-KNOWS-THIS')
  // Without a label the till gets 10 seconds. A code whose till didn't answer must not be called
  // unknown, so the message is about the network.
  await passTime(60_000)
  expect(said()).toEqual([expect.stringMatching('check your network connection')])
})

it('takes a till’s basket to the checkout, at the counter; one of another store changes nothing', async () => {
  const { said, scan, services } = await start()
  const { cart, chosenPlace, navigation } = services
  await scan('TILL-2207')
  expect([navigation.current?.name, chosenPlace.state.meetingRoomId]).toEqual(['app.store-checkout', '-1'])
  expect(cart.state).toMatchObject({ eposQRCode: 'TILL-2207', lines: [{ quantity: 2 }, { quantity: 1 }] })

  // A second phone with a backend of its own. The basket belongs to store 12, so the kitchen's
  // screen must refuse it and keep its cart as it was.
  const other = await start({ storeId: KITCHEN })
  await other.scan('?eposCartCode=TILL-2207')
  expect([said(), other.said()]).toEqual([[], [expect.stringContaining('Store ID 12 did not match')]])
  expect(other.services.cart.state).toMatchObject({ storeId: KITCHEN, lines: [] })
})

it.each(['has left', 'has scanned again'])('who %s hears no more of a code', async (what) => {
  const { answers, backend, life, scan, scanning, services } = await start()
  // Holds the till's answer back long enough for the customer to leave or scan again while the
  // code is still being read.
  backend.faults.set('/trade/retrieveEposTradeCart', { kind: 'late', milliseconds: 200 })
  const scanned = scan('TILL-2207')
  await settled()
  expect(scanning.state.isReading).toBe(true)
  // The second scanner closes without a code. Opening it is enough to drop the first code, since
  // `scan` calls `forget` before it reads anything.
  answers.push(undefined)
  if (what === 'has left') life.end()
  else await scanning.scan()
  await scanned
  expect(services.cart.state.lines).toEqual([])
})

it('says that the camera is refused, and the next scan can start', async () => {
  const { camera, codeOf, said, scan, scanning, services } = await start()
  camera.status = 'DENIED_ALWAYS'
  // No code comes back, yet the busy state has to end; otherwise the scan below would return at
  // once.
  await scanning.scan()
  expect(said()).toEqual([expect.stringContaining('Access To The Camera')])
  camera.status = 'GRANTED'
  await scan(codeOf('Sencha green tea'))
  expect(services.cart.state.lines).toHaveLength(1)
})

it('offers the store that has a dish, also when its menu comes only now, and takes along what was scanned', async () => {
  const { answers, codeOf, said, scan, services } = await start()
  const { cart, navigation, pendingLink } = services
  await scan(codeOf('Sencha green tea'))
  const code = codeOf('Garden bowl', KITCHEN)
  // No answer is queued for the question, so the store isn't changed and the tea stays in the
  // basket.
  await scan(code)
  expect([said(), cart.state.lines.length]).toEqual([
    [expect.stringContaining('exists in store Green Kitchen')],
    1,
  ])
  answers.push(true)
  await scan(code)
  expect(cart.state.lines).toEqual([])
  expect(navigation.current).toMatchObject({ name: 'app.store', params: { storeId: '11' } })
  expect(pendingLink.state).toMatchObject({ storeId: KITCHEN, menuItemLevelQrCodes: [code] })
})

it('knows a dish of another store also where its menu comes late', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  const { backend, codeOf, said, scan } = await start()
  // Longer than the 2 seconds of the first look. The till then knows nothing either, and only the
  // second look, which has no limit, finds the dish.
  backend.faults.set('/menu/listV4', { kind: 'late', milliseconds: 5_000 })
  const scanned = scan(codeOf('Garden bowl', KITCHEN))
  await passTime(20_000)
  await scanned
  expect(said()).toEqual([expect.stringContaining('only available from Green Kitchen')])
})

it('says at once that nobody knows a code, though a store of the site has no menu', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  const { backend, said, scan } = await start()
  // The answer comes promptly but holds no menu. The reader looks twice for an unknown code, and
  // the second look must pass over stores that have just failed.
  backend.faults.set('/menu/listV4', { kind: 'refused', status: 200, body: [] })
  void scan('NOBODY-KNOWS-THIS')
  await passTime(200)
  expect(said()).toEqual([expect.stringMatching(/barcode \(NOBODY-KNOWS-THIS\)/)])
})

it('where a site lets people begin anywhere, an empty basket changes the store unasked', async () => {
  const { codeOf, said, scan, services } = await start()
  // Changes the very building that `changeStore` reads. Nothing is in the basket, so both
  // conditions for a silent change are met.
  Object.assign(services.buildings.getCurrentBuilding(), { chooseFirstScanAndGoStore: true })
  await scan(codeOf('Garden bowl', KITCHEN))
  expect([said(), services.navigation.current?.name]).toEqual([[], 'app.store'])
})

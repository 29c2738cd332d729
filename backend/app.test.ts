/*
 * Drives the backend in memory through its `fetch`, without a port. Each test builds a backend of
 * its own, so sessions, menus, faults and recorded requests don't pass from one to the next. `ask`
 * sends a request, as Maya unless told otherwise, and `post` prepares one with a JSON body; some
 * tests also reach into `backend.site` or `backend.cloud` to change or watch what lies behind the
 * answers. The last group sets faults and looks at when and how the pending answer settles, partly
 * on a fake clock that is put back after each test.
 */
import { setFlagsFromString } from 'node:v8'
import { runInNewContext } from 'node:vm'
import { afterEach, describe, expect, test, vi } from 'vitest'
import { allergenIds } from './site/menus/allergens'
import { createBackend, type Backend } from './app'
import type { Fault } from './Faults'
import { changeMenu } from './site/menus'
import type { MenuRecord } from './site/menus/menuOf'
import { markers, pictures, scenes } from './site/pictures'

/**
 * The backend looks this header up before any route runs, and keeps the account it finds for the
 * request.
 */
const maya = { 'X-Auth-Token': 'session-of-maya' }

/**
 * A given `init` replaces the default as a whole: `{}` or a mere `signal` asks without a session.
 */
function ask(backend: Backend, path: string, init: RequestInit = { headers: maya }) {
  return backend.fetch(`https://site.test${path}`, init)
}

const post = (record: object, headers: Record<string, string> = maya): RequestInit => ({
  method: 'POST',
  headers,
  body: JSON.stringify(record),
})

// With a fake clock left on, a later test that waits with `setTimeout` would wait for a time that
// nobody moves forward.
afterEach(() => vi.useRealTimers())

test('only what is registered answers, and an unknown path is on record', async () => {
  const backend = createBackend()
  const reply = await ask(backend, '/customer/nonsense?id=1')
  expect(reply.status).toBe(404)
  // Only method and path are recorded, so `?id=1` is missing here.
  expect(backend.unknownRequests).toEqual(['GET /customer/nonsense'])
})

test('a session is valid until its customer signs out, and each backend starts afresh', async () => {
  const backend = createBackend()
  expect(await (await ask(backend, '/customer/validate')).json()).toEqual({
    valid: true,
    userId: 101,
    username: 'maya@harbour.example',
  })
  // After this, `/customer/validate` still answers with a record that says no, while
  // `/customer/retrieve` refuses with 401.
  await ask(backend, '/api/logout', post({}))
  expect(await (await ask(backend, '/customer/validate')).json()).toEqual({ valid: false })
  expect((await ask(backend, '/customer/retrieve')).status).toBe(401)
  // The same token still works in a second backend, because `createBackend()` makes a new site by
  // default.
  expect((await ask(createBackend(), '/customer/retrieve')).status).toBe(200)
  // Opening this address makes the signed-out token valid again.
  await ask(backend, '/_demo/person?with=session-of-maya')
  expect((await ask(backend, '/customer/retrieve')).status).toBe(200)
})

/** Paths that the app asks while it starts, and again in the background afterwards. */
const start = `
  /customer/validate /customer/retrieve /customer/retrieveUserRoles /customer/isQuorvoEmployee /partner/retrieve
  /partner/retrieveApplication /store/listV2 /store/getFavourites /customer/getMenuItemFavourites
  /customer/recentNotifications /building/list /customer/promotions /building/menuItemPromotions
  /building/firstOrderDiscountMenuItems /customer/getLatestReservationSlot /building/listRelevantTesselAccounts
  /sso/hasNotAcceptedTermsAndConditions /currency/list /nutrition/cuisines /nutrition/dietaryLabels
  /trade/tradesMenuItemLevels /trade/lastOrderedMenuItemLevels /trade/getFavouriteOrder /trade/timeSaved
  /customer/getDefaultPaymentMethod /customer/getFilters /customer/mealDeals?storeId=11 /modifier?storeId=11
  /menu/listV4?storeIds=11 /menu/MeetingRoomMenuSubcategories?storeId=11 /customer/getTesselWalletsGeneral
  /card/listPaymentMethods /judopay/listPaymentMethods /freedompay/listPaymentMethods /nets/listPaymentMethods
  /worldlineswiss/listPaymentMethods /version /version/latest /url/img /translation/list?lang=en`
  .trim()
  .split(/\s+/)

test.each(['session-of-maya', 'session-of-elodie', 'session-of-tom'])(
  'the start of %s is answered',
  async (token) => {
    const backend = createBackend()
    const headers = { 'X-Auth-Token': token }
    for (const path of start) {
      const reply = await ask(backend, path, { headers })
      expect(reply.status, path).toBe(200)
      // `json()` rejects if the body isn't JSON, so this also fails for an answer that can't be
      // parsed.
      expect(await reply.json(), path).toBeDefined()
    }
    const asked = [
      '/nutrition/allergensV2',
      '/customer/listAllowances',
      '/announcements/list',
      '/subscriptions/list',
    ]
    for (const path of [...asked, '/customer/pushToken', '/trade/latest'])
      expect((await ask(backend, path, post({ storeId: 11, buildingId: 1 }, headers))).status, path).toBe(200)
  },
)

test('a menu is sent again only after it has changed, and phones hear of the change', async () => {
  const backend = createBackend()
  const told = vi.fn()
  backend.cloud.watch('storeMenuJson/11', told)
  // The watcher is called once with no change made. Waiting for that first call keeps it apart
  // from the one that the change causes.
  await vi.waitFor(() => expect(told).toHaveBeenCalledOnce())
  // A time just ahead of now is later than any change so far, so the backend sends the short note
  // in place of the menu.
  const later = `/menu/listV4?storeIds=11&lastUpdateTime=${Date.now() + 1}`
  expect(await (await ask(backend, later)).json()).toEqual([{ storeId: 11, menuHasNotUpdated: true }])

  changeMenu(backend.site, 11, (menu) => (menu[0]!.name = 'Lunch'))
  await vi.waitFor(() => expect(told).toHaveBeenCalledTimes(2))
  // Without `lastUpdateTime` the whole menu comes. `toMatchObject` compares the lengths of arrays,
  // so `{}` stands for a second entry with any content.
  expect(await (await ask(backend, '/menu/listV4?storeIds=11')).json()).toMatchObject([
    { menu: [{ name: 'Lunch' }, {}] },
  ])
})

test('a cloud document can be read with the types of its fields', async () => {
  const backend = createBackend()
  // One field for each type. A whole number such as 3 comes back as `integerValue` with a string,
  // 0.5 as `doubleValue` with a number.
  await backend.cloud.set('ssoTokens/n1', {
    authToken: 't',
    age: 3,
    share: 0.5,
    on: true,
    of: [null],
    to: { a: 'b' },
  })
  const address = '/documents/projects/site/databases/(default)/documents/ssoTokens'
  expect(await (await ask(backend, `${address}/n1`, {})).json()).toMatchObject({
    fields: {
      authToken: { stringValue: 't' },
      age: { integerValue: '3' },
      share: { doubleValue: 0.5 },
      on: { booleanValue: true },
      of: { arrayValue: { values: [{ nullValue: null }] } },
      to: { mapValue: { fields: { a: { stringValue: 'b' } } } },
    },
  })
  expect((await ask(backend, `${address}/n2`, {})).status).toBe(404)
  // The 404 above comes from a route that knows the address but has no such document; an
  // unregistered path would be listed here.
  expect(backend.unknownRequests).toEqual([])
})

test('every demonstration address leads on', async () => {
  const backend = createBackend()
  const seen = new Set<string>()
  // Follows links depth first. A path is marked before it is fetched, so pages that link to each
  // other don't lead round in circles.
  const open = async (path: string): Promise<void> => {
    if (seen.has(path)) return
    seen.add(path)
    const reply = await ask(backend, path, {})
    expect(reply.status, path).toBe(200)
    // Takes relative links only: an address that is empty or starts with `/` doesn't match.
    const links = [...(await reply.text()).matchAll(/(?:href|src)="([^"/][^"]*)"/g)]
    for (const [, to] of links) {
      // Resolves the link against the page it stands on, query included. The fragment is dropped,
      // so links to two places on one page count as one.
      const { pathname, search } = new URL(to!, `https://site.test${path}`)
      await open(pathname + search)
    }
  }
  await open('/_demo')
})

test('a dish sells out, loses a choice or gets nuts while its menu is open, and all comes back', async () => {
  const backend = createBackend()
  // This group is taken from the site once and read again after each press, so it shows a change
  // only if the backend alters the menu in place.
  const [group] = backend.site.menus.get(11)!.modifiers
  // Presses one button as a form would, fetches the menu again and tells three things: dish
  // hidden, choice hidden, nuts in the dish.
  const press = async (what: string, id: number) => {
    const pressed = { method: 'POST', body: new URLSearchParams({ [what]: String(id) }) }
    await ask(backend, '/_demo/dishes?of=11', pressed)
    const [{ menu }] = (await (await ask(backend, '/menu/listV4?storeIds=11')).json()) as [
      { menu: MenuRecord },
    ]
    const [level] = menu[0]!.menuSubcategories[1]!.menuItems[1]!.menuItemLevels
    const hasNuts = level!.allergens.some((one) => one.id === allergenIds.nuts)
    return [level!.hidden ?? false, group!.modifiers[0]!.hidden ?? false, hasNuts]
  }
  const choice = group!.modifiers[0]!.id
  const changes = [
    ['dish', 11_005],
    ['choice', choice],
    ['recipe', 11_005],
  ] as const
  const pressed = []
  // The second round presses the same buttons again, which undoes the first. The presses run one
  // after another, as each result builds on those before.
  for (const [what, id] of [...changes, ...changes])
    pressed.push((await press(what, id)).map(Number).join(''))
  // The digits stand for dish, choice and nuts. They turn on from left to right, 100, 110, 111,
  // and off in the same order, 011, 001, 000.
  expect(pressed).toEqual(['100', '110', '111', '011', '001', '000'])
})

test('every picture of the site is in the picture package', async () => {
  const backend = createBackend()
  for (const name of Object.keys({ ...pictures, ...scenes, ...markers }))
    expect((await ask(backend, `/images/stores/${name}.webp`)).status, name).toBe(200)
})

describe('faults', () => {
  // A malformed answer still has status 200, so only its text gives it away.
  test.each<[Fault, number, string]>([
    [{ kind: 'refused', status: 503, body: { message: 'Closed' } }, 503, '{"message":"Closed"}'],
    [{ kind: 'malformed', body: '<html>' }, 200, '<html>'],
  ])('%o', async (fault, status, text) => {
    const backend = createBackend()
    backend.faults.set('/customer/retrieve', fault)
    const reply = await ask(backend, '/customer/retrieve')
    expect([reply.status, await reply.text()]).toEqual([status, text])
    // A fault under one path leaves the others alone.
    expect((await ask(backend, '/customer/validate')).status).toBe(200)
  })

  test('out of reach for every path, until it is cleared', async () => {
    const backend = createBackend()
    // `/version` has no fault of its own, so it falls back to `*`.
    backend.faults.set('*', { kind: 'offline' })
    await expect(ask(backend, '/version')).rejects.toThrow(TypeError)
    backend.faults.clear()
    expect((await ask(backend, '/version')).status).toBe(200)
  })

  test('held until it is cleared, whatever else is', async () => {
    const backend = createBackend()
    backend.faults.set('/version', { kind: 'held' })
    const answered = vi.fn()
    const held = ask(backend, '/version').then(answered)
    // Clearing any path wakes all held requests. This one then looks up its fault again, finds it
    // still set and waits once more.
    backend.faults.clear('/customer/retrieve')
    // A full round trip gives the woken request time to answer wrongly; without it, the next check
    // would prove little.
    await ask(backend, '/customer/validate')
    expect(answered).not.toHaveBeenCalled()
    backend.faults.clear('/version')
    await held
  })

  test('silent until the caller gives up, also when memory is cleaned up meanwhile', async () => {
    // The flag adds `gc` only to contexts created afterwards, so the function is fetched from a
    // new one.
    setFlagsFromString('--expose-gc')
    const cleanUp = runInNewContext('gc') as () => void
    const backend = createBackend()
    backend.faults.set('/version', { kind: 'silent' })
    const patience = new AbortController()
    const refused = vi.fn()
    // The request is deliberately not kept in a variable: only the backend can keep it alive
    // through the clean-up.
    backend.fetch(new Request('https://site.test/version', { signal: patience.signal })).catch(refused)
    await new Promise((resolve) => setTimeout(resolve, 10))
    cleanUp()
    patience.abort()
    await new Promise((resolve) => setTimeout(resolve, 10))
    expect(refused).toHaveBeenCalledOnce()
  })

  test('silent until the caller gives up; late by its time', async () => {
    // Must come before the request, so that the delay of `late` is set on the fake clock.
    vi.useFakeTimers()
    const backend = createBackend()
    backend.faults.set('/version', { kind: 'silent' })
    const patience = new AbortController()
    const given = ask(backend, '/version', { signal: patience.signal })
    patience.abort()
    // `abort()` without a reason rejects with the platform's `AbortError`, whose message contains
    // this word.
    await expect(given).rejects.toThrow('abort')

    backend.faults.set('/version', { kind: 'late', milliseconds: 5000 })
    const answered = vi.fn()
    const late = ask(backend, '/version').then(answered)
    // One millisecond short of 5000. The async form also lets promises run, so an answer that came
    // too early would show.
    await vi.advanceTimersByTimeAsync(4999)
    expect(answered).not.toHaveBeenCalled()
    await vi.advanceTimersByTimeAsync(1)
    await late
    expect(answered).toHaveBeenCalledOnce()
  })
})

import { expect, onTestFinished, test, vi } from 'vitest'
import type { Fault } from '../../../backend/Faults'
import { accountOf } from '../../../backend/site/Sessions'
import { startBackend } from '../../../testing/backend'
import { passTime } from '../../../testing/clock'
import { startPhone, startSignedIn } from '../../../testing/phone'
import { visit } from '../../../testing/visit'
import { personAt } from '../../../testing/people'
import { pause } from '../../platform/pause'
import { GuestAccess } from '../../home/checkIn/GuestAccess'
import { followLink } from './followLink'

type Person = 'maya' | 'guest' | 'nobody'

async function start(person: Person) {
  const backend = startBackend()
  const tom = personAt(backend.site, 'Tom')
  tom.roles = { roles: ['GUEST'] }
  const session = person === 'maya' ? 'session-of-maya' : 'session-of-tom'
  const phone = person === 'nobody' ? await startPhone(backend) : await startSignedIn(session, backend)
  const { services, shown } = phone
  await services.storage.setCustomData('savedCartObjects', ['a salad'])
  return {
    ...phone,
    follow: (path: string) => followLink(services, `https://links.example${path}`),
    told: () => shown.map(({ message }) => message),
    whoIsIn: async () => {
      const token = await services.storage.getLocalToken()
      return accountOf(backend.site, token ?? '')?.customer.firstName
    },
    basket: () => services.storage.getCustomData('savedCartObjects'),
    screen: () => services.navigation.current?.name,
  }
}

const toElodie = '/login?t=session-of-elodie'
const elodie = 'elodie@lindenwerft.example'
const asked = `You are already logged in. Log in as ${elodie} instead? Your basket will be emptied.`
const broken = 'This link no longer works. '
const noNetwork = 'Please check your network connection and try again. '

test.each<[string, string, Fault | null, string]>([
  ['a made-up session', '/login?t=made-up', null, broken],
  ['a line break', `${toElodie}%0AVersion:%201`, null, broken],
  ['a mark that turns the writing round', '/login?t=%E2%80%AEsession-of-elodie', null, broken],
  ['a blank', `${toElodie}%20`, null, broken],
  ['two sessions', `${toElodie}&t=made-up`, null, broken],
  ['nobody to ask', toElodie, { kind: 'offline' }, noNetwork],
  ['the page of a hotel in between', toElodie, { kind: 'malformed', body: '<p>Welcome' }, noNetwork],
  ['a backend in trouble', toElodie, { kind: 'refused', status: 500 }, 'Please try again. '],
])('a link with %s changes nothing, whoever is here, and says so', async (_case, path, fault, message) => {
  for (const person of ['maya', 'guest', 'nobody'] as const) {
    const phone = await start(person)
    const state = async () => [await phone.whoIsIn(), await phone.basket(), phone.screen()]
    const before = await state()
    if (fault) phone.backend.faults.set('/customer/validate', fault)
    await phone.follow(path)
    expect(phone.told()).toEqual([message])
    expect(await state()).toEqual(before)
  }
})

test.each<[string, Person, boolean | null, string, string, unknown]>([
  ['another customer who stays', 'maya', false, 'Maya', 'app.before-home', ['a salad']],
  ['another customer who agrees', 'maya', true, 'Élodie', 'app.loading', null],
  ['a guest, unasked', 'guest', null, 'Élodie', 'app.loading', null],
  ['nobody, unasked', 'nobody', null, 'Élodie', 'app.loading', ['a salad']],
])('a link to a session, opened by %s', async (_case, person, answer, name, screen, basket) => {
  const phone = await start(person)
  if (answer !== null) phone.answers.push(answer)
  await phone.follow(toElodie)
  expect(phone.told()).toEqual(answer === null ? [] : [asked])
  expect([await phone.whoIsIn(), phone.screen(), await phone.basket()]).toEqual([name, screen, basket])
})

test('who waits for a link to be checked hears why, and gets in', async () => {
  const phone = await start('nobody')
  phone.backend.faults.set('/customer/validate', { kind: 'late', milliseconds: 8_000 })
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  const followed = phone.follow(toElodie)
  await passTime(9_000)
  await followed
  expect(phone.told()).toEqual(['Your internet connection is slow'])
  expect(await phone.whoIsIn()).toBe('Élodie')
})

test('an e-mailed link asks another customer, too, and leaves its own customer all they have', async () => {
  const phone = await start('maya')
  const { mailedCodes } = phone.backend.site
  const linkFor = (email: string) =>
    `/login?username=${email}&magicLinkToken=${mailedCodes.send(email, () => 'link')}`
  phone.answers.push(false)
  await phone.follow(linkFor(elodie))
  expect([phone.told(), await phone.whoIsIn(), phone.screen()]).toEqual([[asked], 'Maya', 'app.before-home'])

  const before = await phone.services.storage.getLocalToken()
  const toMaya = linkFor('maya@harbour.example')
  await phone.follow(toMaya)
  expect([await phone.whoIsIn(), await phone.basket(), phone.screen()]).toEqual([
    'Maya',
    ['a salad'],
    'app.loading',
  ])
  expect(await phone.services.storage.getLocalToken()).not.toBe(before)
  await phone.follow(toMaya)
  expect(phone.told()).toEqual([asked, 'That code is wrong, or it has been used already'])
  expect(await phone.whoIsIn()).toBe('Maya')
})

test.each([0, 100, 200])(
  'who opens the app with a link is no guest, whose account comes after %d ms',
  async (milliseconds) => {
    const phone = await start('nobody')
    phone.backend.faults.set('/customer/createGuestUser', { kind: 'late', milliseconds })
    phone.backend.faults.set('/customer/validate', { kind: 'late', milliseconds: 100 })
    const { life } = await visit(phone.services, 'app.building-check-in-guest')
    await Promise.all([new GuestAccess(phone.services, life).open(), phone.follow(toElodie)])
    expect([await phone.whoIsIn(), phone.screen(), phone.told()]).toEqual(['Élodie', 'app.loading', []])
  },
)

test('a link that arrives while somebody signs out counts', async () => {
  const phone = await start('guest')
  phone.backend.faults.set('/api/logout', { kind: 'late', milliseconds: 500 })
  await Promise.all([phone.services.session.endSession('menu'), phone.follow(toElodie)])
  expect([await phone.whoIsIn(), phone.screen()]).toEqual(['Élodie', 'app.loading'])
})

test.each(['/building/999', '/store/999', '/store/nowhere/t-1'])(
  'a link to %s, which doesn’t exist, leaves people where they are and says so',
  async (path) => {
    const phone = await start('maya')
    await phone.follow(path)
    expect([phone.screen(), phone.told()]).toEqual(['app.before-home', [expect.stringMatching(/^No such/)]])
  },
)

test('of two links on a weak signal, the second one counts, for the phone and for the backend', async () => {
  const phone = await start('maya')
  const { http } = phone.services.platform
  const send = http.send.bind(http)
  let held = 1_000
  vi.spyOn(http, 'send').mockImplementation(async (request) => {
    const isHeld = request.url.endsWith('/building/set') && held
    if (isHeld) held = 0
    const reply = await send(request)
    if (isHeld) await pause(isHeld)
    return reply
  })
  await Promise.all([phone.follow('/building/2'), phone.follow('/building/3')])
  expect(phone.services.buildings.getBuildingId()).toBe(3)
  expect(personAt(phone.backend.site, 'Maya').customer.building).toBe(3)
})

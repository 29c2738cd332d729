import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { accountOf } from '../../../backend/site/sessions'
import { startBackend } from '../../../testing/backend'
import { passTime, settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import { Lifetime } from '../../foundation/screens/lifetime'
import { CampusCardsCtrl } from './CampusCardsCtrl'

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
})

/** Maya, who is checked in at a site with campus cards and looks at her wallet there. */
async function startMaya(building = 2) {
  const backend = startBackend()
  accountOf(backend.site, 'session-of-maya')!.customer.building = building
  const phone = await startSignedIn('session-of-maya', backend)
  const { navigation, tesselAccounts } = phone.services
  await tesselAccounts.tesselAllAccountDetails()
  const life = new Lifetime()
  onTestFinished(() => life.end())
  const ctrl = new CampusCardsCtrl(phone.services, life)
  const messages = () => phone.shown.splice(0).map(({ message }) => message)
  const { browser } = phone
  /** The issuer's page, once the customer has signed in on it. */
  const signIn = async (path = '') => {
    const address = new URL(path || browser.opened.at(-1)!, browser.opened.at(-1))
    const markup = await (await backend.fetch(address)).text()
    return { address: address.href, markup, token: /value="([^"]+)"/.exec(markup)?.[1] }
  }
  const show = async (address: string, markup = '') => {
    browser.arrive(address, markup)
    await settled()
  }
  return { ...phone, ctrl, life, messages, navigation, show, signIn }
}

const LINKED = 'Your account was successfully linked'

test('an address that carries the proof links a card, whose purses come a moment later', async () => {
  const { answers, browser, ctrl, messages, show, signIn } = await startMaya()
  answers.push(['1'])
  const taps = Array.from({ length: 10 }, () => ctrl.changeLink())
  await settled()
  expect([browser.opened.length, browser.closed.length, ctrl.link.busy.now]).toEqual([1, 0, true])
  const { address, token } = await signIn()
  await show(address)
  expect(browser.closed).toEqual([])
  await show(`${address}?token=${token}`)
  await show(`${address}?token=${token}`)
  await Promise.all(taps)
  expect([browser.closed.length, messages(), ctrl.isLinked]).toEqual([1, [LINKED], false])
  await passTime(2_000)
  expect([ctrl.isLinked, ctrl.state.purses.map(({ name }) => name)]).toEqual([true, ['Campus purse']])
  expect(ctrl.code.state).toEqual({ token: expect.stringMatching(/.{30}/), failed: false })

  answers.push(false)
  await ctrl.changeLink()
  expect([messages().length, ctrl.isLinked]).toEqual([1, true])
  answers.push(true)
  await ctrl.changeLink()
  await settled()
  expect([messages().at(-1), ctrl.isLinked, ctrl.state.purses]).toEqual([
    'Your account was successfully unlinked',
    false,
    [],
  ])
})

test('an assertion is read from its own page alone', async () => {
  const { answers, backend, browser, ctrl, messages, show, signIn } = await startMaya()
  answers.push(['2'])
  void ctrl.changeLink()
  await settled()
  expect(browser.places).toEqual(['private'])
  const { address, markup } = await signIn('assertion')
  await show('https://elsewhere.test/?token=abc', markup)
  expect(browser.closed).toEqual([])
  await show(address, markup)
  expect([browser.closed.length, messages()]).toEqual([1, [LINKED]])
  const sent = backend.requests.findLast(({ url }) => url.endsWith('/authenticateTesselAccount'))!
  expect(await sent.json()).toMatchObject({ issuer: 2, type: 'oAuthToken' })
})

test('whoever closes the page, or the wallet, links nothing and can begin again', async () => {
  const { answers, browser, ctrl, life, messages, show } = await startMaya()
  answers.push(['1'], ['1'], undefined)
  void ctrl.changeLink()
  await settled()
  browser.leave()
  await settled()
  void ctrl.changeLink()
  await settled()
  expect(browser.opened).toHaveLength(2)
  life.end()
  await show('https://issuer.test/?token=late')
  expect([browser.closed.length, ctrl.link.busy.now, messages()]).toEqual([2, false, []])
})

test.each([
  [
    'a refusal',
    { kind: 'refused', status: 200, body: { success: false, errorMessage: 'Expired' } },
    'Expired',
  ],
  ['no answer', { kind: 'offline' }, 'There was an error linking your account'],
] as const)('after %s people hear why, and the truth is asked for', async (_name, fault, words) => {
  const { answers, backend, ctrl, messages, show } = await startMaya()
  backend.faults.set('/customer/authenticateTesselAccount', fault)
  answers.push(['1'])
  void ctrl.changeLink()
  await settled()
  await show('https://issuer.test/?token=secret-token')
  await passTime(5_000, () => !ctrl.link.busy.now)
  expect(messages()).toEqual([words])
  const { customer } = accountOf(backend.site, 'session-of-maya')!
  Object.assign(customer, { tesselRealId: 'TESSEL-101' })
  await passTime(2_000)
  expect(ctrl.isLinked).toBe(true)
  expect(JSON.stringify(backend.site.actions)).not.toContain('secret-token')
})

test.each([
  [2, ['3'], 3, 'Campus Card'],
  [2, ['4'], 4, 'Campus Card'],
  [6, undefined, 5, 'Quay Card'],
])('at site %i the choice %o is proved in the app', async (building, choice, issuer, name) => {
  const { answers, ctrl, navigation, opened, services } = await startMaya(building)
  if (choice) answers.push(choice)
  expect(ctrl.name).toBe(name)
  await ctrl.changeLink()
  expect(opened).toHaveLength(choice ? 1 : 0)
  expect(services.tesselAccounts.state.selectedIssuer?.id).toBe(issuer)
  expect(navigation.current?.name).toBe('app.payment-link-tessel-check')
})

test('what can’t be had at the wallet is said, and asked for again', async () => {
  const { backend, ctrl, services } = await startMaya()
  for (const path of ['/customer/getTesselWalletsGeneral', '/customer/fetchTesselToken'])
    backend.faults.set(path, { kind: 'refused', status: 500 })
  await services.customer.change({ tesselRealId: 'TESSEL-101' })
  await settled()
  expect([ctrl.state.failed, ctrl.code.state.failed]).toEqual([true, true])
  backend.faults.clear()
  Object.assign(accountOf(backend.site, 'session-of-maya')!.customer, { tesselRealId: 'TESSEL-101' })
  void ctrl.load()
  await ctrl.code.open()
  await settled()
  expect([ctrl.state.failed, ctrl.code.state.failed]).toEqual([false, false])
})

/*
 * Plays whole flows of the campus card on a simulated phone: linking, unlinking, purses, payments
 * and codes for saved cards. `startMaya` opens the wallet and adds helpers that act as the
 * issuer's page, while the tests script the customer's `answers` before the tap that needs them.
 * Faults set on the backend by path stand for refusals and lost connections. `settled` and
 * `passTime` let pending work and timers run before anything is expected.
 */
import { expect, onTestFinished, test } from 'vitest'
import { startAtCampus } from '../../../testing/campusCard'
import { passTime, settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import { visit } from '../../../testing/visit'
import { Lifetime } from '../../foundation/screens/Lifetime'
import type { ShownCode } from '../codes/openCode'
import { CampusCardsCtrl } from './CampusCardsCtrl'
import { CardCodes } from './CardCodes'
import { TesselTradeHistoryCtrl } from './TesselTradeHistoryCtrl'

/** Maya's phone, with her wallet open. */
async function startMaya(building?: number) {
  const phone = await startAtCampus(building)
  const { browser, backend } = phone
  const life = new Lifetime()
  onTestFinished(() => life.end())
  const ctrl = new CampusCardsCtrl(phone.services, life)
  /** Signs the customer in on the issuer's page. */
  const signIn = async (path = '') => {
    // An empty path gives the page that was opened last; "assertion" is resolved against that
    // page's address like a relative link.
    const address = new URL(path || browser.opened.at(-1)!, browser.opened.at(-1))
    const markup = await (await backend.fetch(address)).text()
    // The token is the first `value` attribute in the markup, or undefined if there is none.
    return { address: address.href, markup, token: /value="([^"]+)"/.exec(markup)?.[1] }
  }
  const show = async (address: string, markup = '') => {
    browser.arrive(address, markup)
    await settled()
  }
  await settled()
  return { ...phone, ctrl, life, show, signIn }
}

const LINKED = 'Your account was successfully linked'

test('an address that carries the proof links a card, whose purses come a moment later', async () => {
  const { answers, browser, ctrl, said, show, signIn } = await startMaya()
  answers.push(['1'])
  // Ten taps must open a single page, because linking runs under `busy`, which stays true until
  // that page is done with.
  const taps = Array.from({ length: 10 }, () => ctrl.changeLink())
  await settled()
  expect([browser.opened.length, browser.closed.length, ctrl.isBusy]).toEqual([1, 0, true])
  const { address, token } = await signIn()
  // An arrival without a token proves nothing, so the page has to stay open.
  await show(address)
  expect(browser.closed).toEqual([])
  await show(`${address}?token=${token}`)
  // The same arrival again must neither close a page nor tell of the link a second time.
  await show(`${address}?token=${token}`)
  await Promise.all(taps)
  expect([browser.closed.length, said(), ctrl.isLinked]).toEqual([1, [LINKED], false])
  // The link is announced at once, but the customer's record is asked for only 2,000 ms later.
  // That is why `isLinked` was still false above.
  await passTime(2_000)
  expect([ctrl.isLinked, ctrl.state.purses.map(({ name }) => name)]).toEqual([true, ['Campus purse']])
  expect(ctrl.code.state).toEqual({ token: expect.stringMatching(/.{30}/), failed: false })

  // Saying no ends the unlinking before any request: the card stays linked and no further message
  // appears.
  answers.push(false)
  await ctrl.changeLink()
  expect([said().length, ctrl.isLinked]).toEqual([1, true])
  answers.push(true)
  await ctrl.changeLink()
  await settled()
  expect([said().at(-1), ctrl.isLinked, ctrl.state.purses]).toEqual([
    'Your account was successfully unlinked',
    false,
    [],
  ])
})

test('an assertion is read from its own page alone', async () => {
  const { answers, backend, browser, ctrl, said, show, signIn } = await startMaya()
  answers.push(['2'])
  void ctrl.changeLink()
  await settled()
  expect(browser.places).toEqual(['private'])
  const { address, markup } = await signIn('assertion')
  // The right markup at a foreign address must not count; the page stays open until the same
  // markup comes from the issuer's own address.
  await show('https://elsewhere.test/?token=abc', markup)
  expect(browser.closed).toEqual([])
  await show(address, markup)
  expect([browser.closed.length, said()]).toEqual([1, [LINKED]])
  const sent = backend.requestsTo('/authenticateTesselAccount').at(-1)!
  expect(await sent.json()).toMatchObject({ issuer: 2, type: 'oAuthToken' })
})

test('an app that can’t read pages links no issuer who proves accounts there', async () => {
  const { answers, browser, ctrl, opened, services } = await startMaya()
  browser.reachesPages = false
  // Closes the choice without an answer, so no issuer is found and nothing is linked. The choices
  // offered leave out issuer 2.
  answers.push(undefined)
  await ctrl.changeLink()
  const choices = opened.at(-1)!.props.choices as { id: string }[]
  expect(choices.map(({ id }) => id)).toEqual(['1', '3', '4', '7'])
  const { state } = services.tesselAccounts
  // Issuer 2 is now the only one, and this app can't link it.
  state.issuers = state.issuers.filter(({ id }) => id === 2)
  expect(ctrl.canLink).toBe(false)
  // With a linked card, `canLink` looks at all issuers of the site instead of the linkable ones,
  // so that the card can still be unlinked.
  await services.customer.change({ tesselRealId: 'TESSEL-101' })
  expect(ctrl.canLink).toBe(true)
})

test('whoever closes the page, or the wallet, links nothing and can begin again', async () => {
  const { answers, browser, ctrl, life, said, show } = await startMaya()
  answers.push(['1'], ['1'], undefined)
  void ctrl.changeLink()
  await settled()
  // Closing the page frees `busy`; otherwise the next tap would not open a second page.
  browser.leave()
  await settled()
  void ctrl.changeLink()
  await settled()
  expect(browser.opened).toHaveLength(2)
  // The end of the wallet's life closes the second page, and the token that arrives afterwards
  // must have no effect.
  life.end()
  await show('https://issuer.test/?token=late')
  expect([browser.closed.length, ctrl.isBusy, said()]).toEqual([2, false, []])
})

// A refusal comes as a reply with its own words, and these are shown. Without an answer there are
// none, so the general text takes their place.
test.each([
  [
    'a refusal',
    { kind: 'refused', status: 200, body: { success: false, errorMessage: 'Expired' } },
    'Expired',
  ],
  ['no answer', { kind: 'offline' }, 'There was an error linking your account'],
] as const)('after %s people hear why', async (_name, fault, words) => {
  const { answers, backend, ctrl, said, show } = await startMaya()
  backend.faults.set('/customer/authenticateTesselAccount', fault)
  answers.push(['1'])
  void ctrl.changeLink()
  await settled()
  await show('https://issuer.test/?token=secret-token')
  await passTime(5_000, () => !ctrl.isBusy)
  expect(said()).toEqual([words])
  // Failures are recorded together with their error, so this makes sure that the proof itself
  // never gets into those records.
  expect(JSON.stringify(backend.site.actions)).not.toContain('secret-token')
})

test('a card that was linked although the answer is lost counts as linked', async () => {
  const { account, answers, backend, ctrl, said, show } = await startMaya()
  answers.push(['1'])
  void ctrl.changeLink()
  await settled()
  // The backend already has the link when the request fails, just as if only its answer had been
  // lost on the way.
  account.customer.tesselRealId = 'TESSEL-101'
  backend.faults.set('/customer/authenticateTesselAccount', { kind: 'offline' })
  await show('https://issuer.test/?token=abc')
  await passTime(1_000, () => !ctrl.isBusy)
  expect([said(), ctrl.isLinked]).toEqual([[LINKED], true])
})

// Site 2 accepts several issuers and asks which one. At site 6 a single issuer is left, which is
// taken without a question, so no choice opens there.
test.each([
  [2, ['3'], 3, 'Campus Card'],
  [2, ['4'], 4, 'Campus Card'],
  [6, undefined, 5, 'Quay Card'],
])('at site %i the choice %o is proved in the app', async (building, choice, issuer, name) => {
  const { answers, ctrl, opened, services } = await startMaya(building)
  if (choice) answers.push(choice)
  expect(ctrl.name).toBe(name)
  await ctrl.changeLink()
  expect(opened).toHaveLength(choice ? 1 : 0)
  expect(services.tesselAccounts.state.selectedIssuer?.id).toBe(issuer)
  expect(services.navigation.current?.name).toBe('app.payment-link-tessel-check')
})

test('what can’t be had at the wallet is said, and asked for again', async () => {
  const { account, backend, ctrl, services } = await startMaya()
  for (const path of ['/customer/getTesselWalletsGeneral', '/customer/fetchTesselToken'])
    backend.faults.set(path, { kind: 'refused', status: 500 })
  // The new id sets off both watchers, the one for the purses and the one for the code, and each
  // runs into its fault.
  await services.customer.change({ tesselRealId: 'TESSEL-101' })
  await settled()
  expect([ctrl.state.failed, ctrl.code.state.failed]).toEqual([true, true])
  backend.faults.clear()
  Object.assign(account.customer, { tesselRealId: 'TESSEL-101' })
  void ctrl.load()
  // Opening a failed code fetches it again, whereas the purses need the call of `load` above.
  await ctrl.code.open()
  await settled()
  expect([ctrl.state.failed, ctrl.code.state.failed]).toEqual([false, false])
})

test('the payments of a purse come newest first, less what was paid back', async () => {
  const { backend, services } = await startSignedIn('session-of-noor')
  const [purse] = (await services.tesselAccounts.getTesselWalletsGeneral())!.wallet!
  const path = '/trade/tradesForTesselId'
  // The first load fails, so that the second one also shows that `trouble` doesn't keep the list
  // away.
  backend.faults.set(path, { kind: 'refused', status: 500 })
  const screen = await visit(services, 'app.tessel-trade-history', { tesselWallet: purse })
  const ctrl = new TesselTradeHistoryCtrl(services, screen)
  await settled()
  expect(ctrl.state).toMatchObject({ loading: false, trouble: 'AN_UNKNOWN_ERROR_OCCURRED' })
  backend.faults.clear()
  await ctrl.load()
  const rows = ctrl.state.tesselHistory.map((trade) => [trade.tradeId, ctrl.amountOf(trade)])
  expect([ctrl.title, rows]).toEqual([
    'Campus Purse',
    [
      [3952, '£7.20'],
      [3907, '£5.95'],
    ],
  ])
})

test('each saved card has a code of its own where the campus card pays at tills', async () => {
  const { account, backend, ctrl, life, said, opened, services } = await startMaya()
  expect(ctrl.isLinked).toBe(false)
  // Only the backend's account gets the card. Whether codes are offered is the backend's reply to
  // `CardCodes`, not something read from the phone's record.
  account.customer.tesselRealId = 'TESSEL-101'
  account.cards.freedompay = [{ id: 41, brand: 'visa', last4: '4242', endDate: '1226' }]
  await services.savedCards.refresh('FREEDOMPAY', true)
  const codes = new CardCodes(services, life)
  await settled()
  expect(codes.areOffered).toBe(true)
  // Two taps at once lead to one request and one opened code.
  await Promise.all([codes.open('41'), codes.open('41')])
  expect(opened.map(({ props }) => (props.code as ShownCode).text)).toEqual(['TESSEL-101'])
  const asked = backend.requestsTo('/tessel/getQr')
  expect(await Promise.all(asked.map((request) => request.json()))).toMatchObject([
    { selectedCard: { id: 41, endDate: '1226' } },
  ])
  // Without a campus card the backend refuses: its reason is told, and the count of opened codes
  // stays at 1.
  account.customer.tesselRealId = ''
  await codes.open('41')
  expect([opened.length, said()]).toEqual([1, ['No campus card is linked']])
})

test('the cards of one site are never offered at another, even while nobody tells which that takes', async () => {
  const { backend, services } = await startAtCampus()
  const { buildings, tesselAccounts } = services
  // The first site's cards have to be there before the move; otherwise the empty list at the end
  // would prove nothing.
  expect(await tesselAccounts.tesselAllAccountDetails()).not.toEqual([])
  backend.faults.set('/building/listRelevantTesselAccounts', { kind: 'refused', status: 500 })
  await buildings.set(1)
  expect(await tesselAccounts.tesselAllAccountDetails()).toEqual([])
})

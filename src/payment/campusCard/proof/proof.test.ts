/*
 * Drives the two pages that link a campus card against a simulated phone, backend, browser and
 * clock. Each test begins with startMaya, whose issuer decides whether the link page takes a name
 * and password or opens the issuer's widget. The tests then move time by hand and look at notices,
 * pages and requests before and after each wait. Reading the notices through said() also empties
 * them, so an expectation lists just what was said since the last reading.
 */
import { expect, test } from 'vitest'
import { startAtCampus } from '../../../../testing/campusCard'
import { passTime, settled } from '../../../../testing/clock'
import { visit } from '../../../../testing/visit'
import { PaymentLinkTesselCheckCtrl } from '../PaymentLinkTesselCheckCtrl'
import { PaymentLinkTesselCtrl } from '../PaymentLinkTesselCtrl'
import { CardCredentials } from './CardCredentials'

const LINKED = 'Your account was successfully linked'

/** Maya's phone, with an issuer chosen whose accounts are proved in the app. */
async function startMaya(issuerId: number, change: object = {}) {
  const phone = await startAtCampus()
  const { services } = phone
  // The change has to be in before retrieve() fetches the customer for the services.
  Object.assign(phone.account.customer, change)
  await services.customer.retrieve()
  const { issuers } = services.tesselAccounts.state
  services.tesselAccounts.selectIssuer(issuers.find(({ id }) => id === issuerId)!)
  const screen = await visit(services, 'app.payment-link-tessel-check')
  const check = new PaymentLinkTesselCheckCtrl(services, screen)
  // Builds a new controller for the link page and hands out its proof, so a test calls this once
  // issuer and customer are set.
  const openLink = async () => {
    const ctrl = new PaymentLinkTesselCtrl(services, await visit(services, 'app.payment-link-tessel'))
    return ctrl.proof!
  }
  // A function, since the current page changes during a test.
  const place = () => services.navigation.current?.name
  return { ...phone, address: check.address, openLink, place }
}

test('another address is proved by a code, and brings its card along', async () => {
  const { account, address, backend, said, place } = await startMaya(3)
  for (const [email, words] of [
    [' ', 'Please enter your email address. '],
    ['maya', 'Please enter a valid email address. '],
  ] as const) {
    address.state.email = email
    await address.next()
    expect(said()).toEqual([words])
  }
  address.state.email = 'Maya@harbour.example'
  // Ten taps at once send one mail, and the wait for another starts at 30 seconds.
  await Promise.all(Array.from({ length: 10 }, () => address.next()))
  expect([backend.site.mailedCodes.sent.length, address.state.isSent, address.state.cooldown]).toEqual([
    1,
    true,
    30,
  ])
  // 29 of the 30 seconds have gone, which leaves 1.
  await passTime(29_000)
  expect(address.state.cooldown).toBe(1)

  address.state.passcode = '1'
  await address.next()
  expect(said()).toEqual(['This code is wrong or has been used'])
  // A blank in front of the code doesn't spoil it.
  address.state.passcode = ` ${backend.site.mailedCodes.sent[0]!.code}`
  // Not awaited, so that the notice is seen while the page is still there. The move to
  // app.before-home comes within the next five seconds.
  void address.next()
  await settled()
  expect([said(), place()]).toEqual([['Tessel real ID migrated. '], 'app.payment-link-tessel-check'])
  await passTime(5_000)
  expect([place(), account.customer.tesselRealId]).toEqual(['app.before-home', 'TESSEL-101'])
})

test('name and password link a card once the issuer has accepted them', async () => {
  const { address, backend, said, openLink, place } = await startMaya(3)
  // With the email address left as it was, next() leads on to the link page.
  await address.next()
  expect(place()).toBe('app.payment-link-tessel')
  const proof = (await openLink()) as CardCredentials
  // The three calls stop at the missing password, at the missing name, and at the backend's
  // refusal, so just the last of them sends a request.
  await proof.next()
  proof.state.password = 'wrong'
  await proof.next()
  proof.state.username = 'reader-7'
  await proof.next()
  expect(said()).toEqual(['Please enter a password. ', 'Please enter your first name. ', 'No such account'])
  proof.state.password = 'p&lt;w'
  // These ten taps share one request. With the refused one before them, the backend has seen two.
  const taps = Array.from({ length: 10 }, () => proof.next())
  // Success is told about five seconds after the tap: nothing yet at 4,900 ms, the notice by 5,100
  // ms. The proof stays busy in between.
  await passTime(4_900)
  expect([said(), proof.isBusy]).toEqual([[], true])
  await passTime(200)
  expect(said()).toEqual([LINKED])
  await passTime(2_000)
  await Promise.all(taps)
  expect(place()).toBe('app.before-home')
  const sent = backend.requestsTo('/authenticateTesselAccount')
  expect(sent).toHaveLength(2)
  expect(await sent[1]!.json()).toMatchObject({ username: 'reader-7', password: 'p&lt;w', accountNumber: '' })
})

test('an institution links its own people alone', async () => {
  const outsider = await startMaya(7)
  const proof = (await outsider.openLink()) as CardCredentials
  await passTime(100)
  await proof.next()
  const words = outsider.said()
  // The customer's own address is at another domain, so the notice names the one that the
  // institution asks for.
  expect([words.length, words[0]]).toEqual([2, expect.stringContaining('milllane.example')])
  expect(proof.isNameGiven).toBe(true)

  const insider = await startMaya(7, { email: 'maya@milllane.example' })
  void (await insider.openLink()).next()
  await passTime(5_100)
  expect(insider.said()).toEqual([LINKED])
  const { requests } = insider.backend
  const sent = requests.findLast(({ url }) => url.endsWith('/authenticateTesselAccount'))!
  const username = 'maya@milllane.example'
  // The email address serves as both name and account number, without a password. The issuer with
  // id 3 gets an empty account number instead.
  expect(await sent.json()).toMatchObject({ username, password: '', accountNumber: username })
})

test.each([
  ['the card that was sent', '', 'OLD/7&8'],
  ['the card that the widget names', encodeURIComponent('A/1&b'), 'A/1&b'],
])('the widget’s page links %s', async (_name, realId, linked) => {
  // The mark in front of the old id is dropped on the way: 'DELETE*OLD/7&8' reaches the widget as
  // 'OLD/7&8'.
  const before = { tesselRealId: '', rawTesselRealId: 'DELETE*OLD/7&8' }
  const { account, backend, browser, said, openLink, place } = await startMaya(4, before)
  await openLink()
  await passTime(1_500)
  expect(browser.places).toEqual(['tab'])
  const query = new URL(browser.opened[0]!).searchParams
  expect(JSON.parse(query.get('userData')!)).toEqual({
    realId: 'OLD/7&8',
    firstName: 'Maya',
    lastName: 'Okafor',
    email: 'maya@harbour.example',
    institutionId: 4,
  })
  // The address tells the page which cloud document takes its answer, so the test writes to that
  // very one.
  const path = `${query.get('collectionName')}/${query.get('docId')}`
  // None of these three is a success: the first says 'fail', the second holds an object where a
  // string is due, and '%' can't be decoded, which reads as empty.
  await backend.cloud.set(path, { brazierAction: 'fail', realId: '' })
  await backend.cloud.set(path, { brazierAction: { success: true } })
  await backend.cloud.set(path, { brazierAction: '%', realId: '%' })
  await passTime(3_000)
  expect([said(), browser.closed]).toEqual([[], []])

  const answer = { brazierAction: 'success', realId }
  await backend.cloud.set(path, answer)
  // The answer comes twice and the page is closed as well, yet success is told once.
  await backend.cloud.set(path, { ...answer, again: true })
  browser.leave()
  await passTime(1_600)
  // The page encodes what it writes: 'A%2F1%26b' in the document has to end up as 'A/1&b' on the
  // account.
  expect([account.customer.tesselRealId, said()]).toEqual([linked, [LINKED]])
  await passTime(3_000)
  expect([place(), said(), JSON.stringify(backend.site.actions).includes(linked)]).toEqual([
    'app.before-home',
    [],
    false,
  ])
})

test('a page that can’t be opened, is closed, or whose answer can’t be saved, can be tried again', async () => {
  const { account, backend, browser, said, openLink } = await startMaya(4)
  // Bound, because the replacement calls it without its browser.
  const open = browser.open.bind(browser)
  browser.open = (address, where) => {
    // Throws before the real open is reached, so the failed tab isn't in the browser's places and
    // 'inApp' comes first.
    if (where === 'tab') throw new Error('There is none')
    return open(address, where)
  }
  const proof = await openLink()
  await passTime(1_500)
  expect([said(), browser.places]).toEqual([['SFViewController not available'], ['inApp']])
  // Closed without an answer, the page sets the proof free again.
  browser.leave()
  await passTime(3_000)
  expect(proof.isBusy).toBe(false)
  browser.open = open
  void proof.next()
  // Checked without a wait: next() is busy and has opened the page by the time it returns its
  // promise.
  expect([proof.isBusy, browser.places]).toEqual([true, ['inApp', 'tab']])

  backend.faults.set('/customer/updateTesselRealId', { kind: 'refused', status: 500 })
  const query = new URL(browser.opened[1]!).searchParams
  await backend.cloud.set(`ssoTokens/${query.get('docId')}`, { brazierAction: 'success', realId: 'new' })
  await passTime(1_600)
  expect([said(), proof.isBusy]).toEqual([['There was an error linking your account'], false])
  backend.faults.clear()
  // The page writes no new answer here, so the id 'new' from the attempt that couldn't be saved is
  // what gets linked.
  void proof.next()
  await settled()
  expect([said(), account.customer.tesselRealId]).toEqual([[LINKED], 'new'])
})

/*
 * Drives the wallet and top-up controllers on a simulated phone and backend. The helper signs
 * somebody in, loads buildings and stores, and waits until the wallet has loaded. Tests then set
 * or clear faults for backend paths, act through the controllers or the phone's lifecycle, and
 * compare the state on the phone with what the backend holds.
 */
import { expect, test, vi } from 'vitest'
import { startBackend } from '../../../testing/backend'
import { startSignedIn } from '../../../testing/phone'
import { visit } from '../../../testing/visit'
import { personAt } from '../../../testing/people'
import { Lifetime } from '../../foundation/screens/Lifetime'
import { TopUpCtrl } from './TopUpCtrl'
import { WalletCtrl } from './WalletCtrl'

async function open(
  token = 'session-of-maya',
  prepare: (backend: ReturnType<typeof startBackend>) => void = () => {},
) {
  const backend = startBackend()
  // Comes before sign-in, so that faults and changed site data already apply to the wallet's first
  // load.
  prepare(backend)
  const phone = await startSignedIn(token, backend)
  await Promise.all([phone.services.buildings.refresh(), phone.services.stores.list()])
  const wallet = new WalletCtrl(phone.services, await visit(phone.services, 'app.payment'))
  // A constructor can't hand back a promise to await, so the end of loading is polled.
  await vi.waitFor(() => expect(wallet.state.isLoading).toBe(false))
  return { ...phone, wallet }
}

test('ten taps on “Charge” pay once, also while the window goes', async () => {
  const { backend, services, wallet } = await open()
  const ctrl = new TopUpCtrl(services, { wallet, buys: 'credit', autoTopUp: null }, new Lifetime())
  const taps = () => Promise.all(Array.from({ length: 5 }, () => ctrl.charge()))
  await taps()
  // The first five calls overlap; these five start once those have settled, which covers taps on a
  // window that is already over.
  await taps()
  expect([ctrl.state.isOver, backend.site.statement.payments.length]).toEqual([true, 1])
})

test('what couldn’t be read says so, isn’t nothing, and comes with the next try', async () => {
  const { backend, services, wallet } = await open('session-of-maya', ({ faults }) => {
    for (const path of ['creditAmount', 'creditRenewalStatus'])
      faults.set(`/customer/${path}`, { kind: 'offline' })
  })
  // Both paths failed, yet only the balance is reported as trouble; the renewal shows its failure
  // by settings that stay null.
  expect(wallet.state.trouble).toEqual({ balance: 'SLOW_INTERNET_CONNECTION' })
  expect([services.credit.state.balance, wallet.autoTopUp?.state.settings]).toEqual([null, null])
  backend.faults.clear()
  await wallet.load()
  expect([wallet.state.trouble, services.credit.state.balance]).toEqual([{}, 1250])
  expect(wallet.autoTopUp?.state.settings).toMatchObject({ active: true, amount: 1500, threshold: 500 })
})

test('whoever has paid at a till sees what is left when they take their phone out again', async () => {
  const { backend, lifecycle, services } = await open()
  // Changes the credit on the backend alone, so 900 can reach the phone only by a new request
  // after it resumes.
  personAt(backend.site, 'Maya').credit = 900
  lifecycle.resume()
  await vi.waitFor(() => expect(services.credit.state.balance).toBe(900))
})

test('a provider’s kit isn’t asked for cards while people come back from their bank’s app to a top-up', async () => {
  const { backend, lifecycle, services, wallet } = await open()
  // Holds the answers of all paths, so that the purchase is still under way when the app resumes.
  backend.faults.set('*', { kind: 'held' })
  const { defaultMethod: method, store } = wallet
  const bought = services.topUps.buy({ amount: 1500, method, store, buys: 'credit', life: new Lifetime() })
  lifecycle.resume()
  // Read in the same tick as the resume, which shows that no visible loading begins at once.
  expect(wallet.state.isLoading).toBe(false)
  backend.faults.clear()
  expect(await bought).toBe('bought')
})

test('whoever taps a wrong card and then the right one pays with that from now on', async () => {
  const { backend, wallet } = await open()
  const right = wallet.defaultMethod
  const wrong = wallet.methods.find(({ id, isCard }) => isCard && id !== right)!.id
  const path = '/customer/updateDefaultPaymentMethod'
  backend.faults.set(path, { kind: 'late', milliseconds: 100 })
  const first = wallet.setDefaultPayment(wrong)
  // The faults may go only after the first request has arrived. That way the choice of the wrong
  // card is still under way when the right one is tapped.
  await vi.waitFor(() => expect(backend.requestsTo(path)).toHaveLength(1))
  backend.faults.clear()
  await Promise.all([first, wallet.setDefaultPayment(right)])
  // Phone and backend must both end with the later choice, although the earlier one is answered
  // late.
  expect([wallet.defaultMethod, personAt(backend.site, 'Maya').defaultPayment]).toEqual([right, right])
})

test('a card that the phone alone remembers doesn’t end the automatic top-up', async () => {
  // The site has no cards and the list can't be read, so the phone has only its own memory to go
  // by.
  const { backend, wallet } = await open('session-of-maya', ({ faults, site }) => {
    personAt(site, 'Maya').cards = {}
    faults.set('/card/listPaymentMethods', { kind: 'offline' })
  })
  const { settings } = wallet.autoTopUp!.state
  expect(settings?.active).toBe(true)
  backend.faults.clear()
  await wallet.load()
  // Now the list has been read and is empty, which does end the automatic top-up.
  expect(wallet.autoTopUp!.state.settings?.active).toBe(false)
})

test('where another provider takes the money, the automatic top-up stays on', async () => {
  const { backend, services } = await open()
  const wallet = new WalletCtrl(services, await visit(services, 'app.payment-nets'))
  await vi.waitFor(() => expect(wallet.state.isLoading).toBe(false))
  expect(wallet.autoTopUp!.state.settings?.active).toBe(true)
  // Nothing was sent either, so the setting wasn't switched off behind the wallet's back.
  expect(backend.requestsTo('updateCreditRenewal')).toEqual([])
})

test('whoever taps “top up” at once waits for a way to pay, and not for a slow answer about the rest', async () => {
  // Built by hand, because the helper waits for the end of loading, which the silent paths below
  // hold up.
  const { backend, opened, services } = await startSignedIn()
  await Promise.all([services.buildings.refresh(), services.stores.list()])
  for (const path of ['creditAmount', 'getPaymentTendersGeneral'])
    backend.faults.set(`/customer/${path}`, { kind: 'silent' })
  const wallet = new WalletCtrl(services, await visit(services, 'app.payment'))
  void wallet.addCredit()
  await vi.waitFor(() => expect(opened).toHaveLength(1))
  // That loading still goes on proves that the window didn't wait for the two silent paths.
  expect(wallet.state.isLoading).toBe(true)
})

test('nobody tops up without a way to pay, or what has no balance', async () => {
  const { opened, shown, wallet } = await open('session-of-kai')
  // Only the first badge can be topped up: the second opens nothing, while the first becomes what
  // the window buys.
  const [staff, payroll] = wallet.badges
  await wallet.addCredit(payroll)
  expect(opened).toEqual([])
  await wallet.addCredit(staff)
  expect(opened[0]?.props).toMatchObject({ buys: staff })

  const poor = await open('session-of-noor')
  await poor.wallet.addCredit()
  expect(poor.shown).toMatchObject([{ message: 'A valid payment method is required' }])
  // The list of messages belongs to the first person, so the badge that was turned down must have
  // stayed without one.
  expect([poor.opened, shown]).toEqual([[], []])

  // Methods that couldn't be read differ from having none: the message has to mention the
  // connection.
  const unknown = await open('session-of-maya', ({ faults, site }) => {
    personAt(site, 'Maya').cards = {}
    faults.set('/card/listPaymentMethods', { kind: 'offline' })
  })
  await unknown.wallet.addCredit()
  expect(JSON.stringify(unknown.shown)).toContain('connection')
})

/*
 * Runs the whole way into a shop against a signed-in test phone. Faults set per path decide what
 * the backend answers, the count of requests shows how often money was held, and the collected
 * messages show what people were told. The controller is mostly driven directly; the last test
 * goes through openEntry and both of its windows.
 */
import { expect, test, vi } from 'vitest'
import { startSignedIn } from '../../../testing/phone'
import { Lifetime } from '../../foundation/screens/Lifetime'
import type { CardLibrary } from '../../platform/platform'
import { EntryCtrl } from './EntryCtrl'
import CodeSheet from '../codes/CodeSheet.vue'
import { openEntry } from './openEntry'
import { paysEntry } from './purses'

// Type 1 pays even with a balance of 0, so it is the unlimited one. Type 3 is refused at 5000, as
// meals are. Type 2 depends on the balance: 0.5 is below the minimum of 1, 150 is above it.
test.each([
  [0, 1, true],
  [0.5, 2, false],
  [5000, 3, false],
  [150, 2, true],
])('a purse with %d of type %i', (balance, tenderType, pays) => {
  expect(paysEntry({ balance, tenderType })).toBe(pays)
})

/** Ada's phone at the door of a shop without tills. */
async function atTheDoor(storeId = 56) {
  const phone = await startSignedIn('session-of-ada')
  const { partner, savedCards, stores } = phone.services
  // The shop is read from the loaded list below, so the stores have to be there first.
  await Promise.all([stores.list(), partner.retrieve(), savedCards.refresh('STRIPE')])
  const store = stores.getStore(storeId)!
  const shop = { ...store, country: store.country ?? null, currency: store.currency ?? null }
  // Each call gives a new controller with its own lifetime and no purses known as empty, but on
  // the same services. A hold kept there outlives the controller.
  const open = () => new EntryCtrl(phone.services, new Lifetime(), shop, new Set())
  const asked = (path: string) => phone.backend.requestsTo(path).length
  return { ...phone, asked, ctrl: open(), open, shop }
}

test.each([56, 57])('two taps hold the money once, and bring the code of shop %i', async (storeId) => {
  const { asked, ctrl } = await atTheDoor(storeId)
  const codes = await Promise.all([ctrl.enter(), ctrl.enter()])
  expect(codes.filter(Boolean)).toHaveLength(1)
  // The sum serves both shops, whichever of the two paths the operator uses.
  expect(asked('/aifi/payment') + asked('/jwo/payment')).toBe(1)
})

test('a tap that comes before the cards waits for them', async () => {
  const { ctrl, services } = await atTheDoor()
  // Without a card, findCode has to wait for knowCardsToPay before it can hold anything.
  services.savedCards.state.STRIPE = []
  expect(await ctrl.enter()).toMatchObject({ text: expect.stringContaining('ENTRY') as string })
})

test('money that may be held isn’t held again by our advice', async () => {
  const { backend, ctrl, shown } = await atTheDoor()
  backend.faults.set('/aifi/payment', { kind: 'offline' })
  expect(await ctrl.enter()).toBeNull()
  expect(shown.at(-1)!.message).not.toMatch(/try again/i)

  // These words prove that the backend answered, so they are shown in place of the warning that
  // the amount may be held.
  const body = { error: { message: 'No funds' } }
  backend.faults.set('/aifi/payment', { kind: 'refused', status: 400, body })
  expect(await ctrl.enter()).toBeNull()
  expect(shown.at(-1)!.message).toBe('No funds')
})

test('a code that couldn’t be had is asked for on the same money, also from the next screen', async () => {
  const { asked, backend, ctrl, open } = await atTheDoor()
  // An answer with an empty code counts as no code: the hold isn't spent, and the next controller
  // finds it under the same shop, card and purse.
  backend.faults.set('/aifi/generateQRCode', { kind: 'refused', status: 200, body: { code: '' } })
  expect(await ctrl.enter()).toBeNull()
  backend.faults.clear()
  expect(await open().enter()).toMatchObject({ text: expect.stringContaining('ENTRY') as string })
  expect([asked('/aifi/payment'), asked('/aifi/generateQRCode')]).toEqual([1, 2])
})

test('a bank that answers once the customer has signed out tells nobody else', async () => {
  const { backend, cards, ctrl, services, shown } = await atTheDoor()
  // Both the flag and the secret are needed for hold to turn to the bank.
  const body = { aifiPaymentId: 1, requires_action: true, payment_intent_client_secret: 'secret' }
  backend.faults.set('/aifi/payment', { kind: 'refused', status: 200, body })
  let tell = (_answer: object) => {}
  const handleCardPayment = vi.fn(() => new Promise((resolve) => (tell = resolve)))
  vi.spyOn(cards, 'open').mockResolvedValue({ handleCardPayment } as unknown as CardLibrary)
  const entered = ctrl.enter()
  await vi.waitFor(() => expect(handleCardPayment).toHaveBeenCalled())
  await services.session.endSession('menu')
  tell({ error: { message: 'Card declined' } })
  expect([await entered, shown]).toEqual([null, []])
})

test('once the code has gone, the screen is as bright as before', async () => {
  const { answers, brightness, opened, services, shop } = await atTheDoor()
  // This answers the entry window at once, so openEntry goes straight on to the code.
  answers.push({ text: 'ENTRY-1', sessionId: 'visit-1' })
  await openEntry(services, new Lifetime(), shop)
  expect(opened.at(-1)?.component).toBe(CodeSheet)
  // Nothing awaits the reset of the brightness, hence the wait.
  await vi.waitFor(() => expect([brightness.brightness < 1, brightness.awake]).toEqual([true, false]))
})

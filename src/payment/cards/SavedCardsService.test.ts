/*
 * Checks how received cards are read and how the lists of saved cards hold up when requests fail.
 * Apart from the table of card shapes, the tests sign a customer in on a simulated phone, change
 * that customer's cards at the backend and set faults on single paths. Comparing the service's
 * state with the backend's then shows which answer, known list or stored copy was used.
 */
import { expect, test } from 'vitest'
import { settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import { personAt } from '../../../testing/people'
import { normaliseCard, type ReceivedCard } from './savedCard'

/**
 * The nested form, with the year in full: month 4 and year 2028 read as '4/2028'. The flat form
 * has one value whose last two digits are the year, so 426 reads as '4/26', and '26' alone has no
 * month and gives no expiry.
 */
const visa = { id: 'pm_1', card: { brand: 'visa', last4: '4242', exp_month: 4, exp_year: 2028 } }

test.each<[what: string, received: ReceivedCard, known: object]>([
  ['a flat card', { id: 7, brand: 'VISA', last4: '1111', endDate: '1226' }, { expiry: '12/26', work: false }],
  ['one that ends in spring', { id: 7, endDate: 426 }, { expiry: '4/26', last4: '' }],
  ['one without an end', { id: 7, endDate: '26' }, { expiry: '' }],
  ['a nested card', visa, { id: 'pm_1', last4: '4242', expiry: '4/2028', postcode: '', work: false }],
  ['a corporate one', { ...visa, card: { ...visa.card, metadata: { work: 'true' } } }, { work: true }],
  ['one with a broken mark', { ...visa, card: { metadata: { work: '{' } } }, { work: false, brand: '' }],
  [
    'one with two postcodes',
    {
      ...visa,
      card: { address_zip: 'BS1' },
      billing_details: { address: { postal_code: 'M1 2JB' } },
    },
    { postcode: 'M1 2JB' },
  ],
])('%s is read', (_what, received, known) => {
  // Compares just the fields that a row names.
  expect(normaliseCard(received)).toMatchObject(known)
})

test('a provider that fails keeps its cards and holds up no other; all go with the customer', async () => {
  const { backend, services } = await startSignedIn()
  const { savedCards, session } = services
  await savedCards.refreshAll()
  const maya = personAt(backend.site, 'Maya')
  // The backend now has no Stripe cards at all, so the two that are still expected below can only
  // be the known ones.
  maya.cards = { card: [], nets: [{ id: 3, last4: '0003' }] }
  backend.faults.set('/card/listPaymentMethods', { kind: 'refused', status: 500 })
  await savedCards.refreshAll()
  expect(savedCards.state.STRIPE.map(({ last4 }) => last4)).toEqual(['4242', '8210'])
  expect(savedCards.state.NETS.map(({ last4 }) => last4)).toEqual(['0003'])

  // Ending the session raises the log-out on which the service empties the list of every provider.
  await session.endSession('menu')
  expect(Object.values(savedCards.state).flat()).toEqual([])
})

test('the cards of the last time can pay while the backend is still to answer', async () => {
  const { backend, disk, services } = await startSignedIn()
  await services.savedCards.refreshAll()
  await settled()
  // A second start on the same backend and disk: its state begins empty, but the phone's stored
  // copy is there.
  const again = await startSignedIn('session-of-maya', backend, disk)
  again.services.loading.reach('open')
  backend.faults.set('/card/listPaymentMethods', { kind: 'held' })
  const { savedCards } = again.services
  // Not awaited, because the backend's answer is held. The stored cards have to show before it
  // comes.
  const known = savedCards.know('STRIPE')
  await settled()
  expect(savedCards.state.STRIPE.map(({ last4 }) => last4)).toEqual(['4242', '8210'])
  // Emptied while the request is held, so that the backend's answer differs from the stored copy
  // and is seen to replace it.
  personAt(backend.site, 'Maya').cards = {}
  backend.faults.clear()
  await known
  expect(savedCards.state.STRIPE).toEqual([])
})

test('a card comes and goes at once, even when the list can’t be had', async () => {
  const { backend, services } = await startSignedIn()
  const { savedCards } = services
  const ends = () => savedCards.state.STRIPE.map(({ last4 }) => last4)
  await savedCards.createSetupIntent()
  expect(await savedCards.setupPaymentMethod('pm_new', 0)).toMatchObject({ created: true })
  expect(ends()).toEqual(['4242', '8210', '4444'])
  // With the list refused, the backend's word that the card is deleted is enough to take it out of
  // the state.
  backend.faults.set('/card/listPaymentMethods', { kind: 'refused', status: 500 })
  expect(await savedCards.deletePaymentMethod('STRIPE', 'pm_new')).toBe(true)
  expect(ends()).toEqual(['4242', '8210'])
  backend.faults.clear()

  // A refusal that arrives with status 200: `success` is false, so the call rejects with the reply
  // itself, message included.
  const body = { success: false, message: 'Not now' }
  backend.faults.set('/card/createSetupIntent', { kind: 'refused', status: 200, body })
  await expect(savedCards.createSetupIntent()).rejects.toEqual(body)
})

test('where a save or deletion gets no answer, the list tells', async () => {
  const { backend, services } = await startSignedIn()
  const { savedCards } = services
  const maya = personAt(backend.site, 'Maya')
  const saved = maya.cards.card![0]!
  for (const path of ['/card/setupPaymentMethod', '/card/deletePaymentMethod'])
    backend.faults.set(path, { kind: 'refused', status: 502 })
  // Neither request is answered, but the list is. It has no 'pm_new', so the save rejects, and it
  // still has the saved card, so the deletion gives false.
  await expect(savedCards.setupPaymentMethod('pm_new', 0)).rejects.toBeDefined()
  expect(await savedCards.deletePaymentMethod('STRIPE', saved.id)).toBe(false)

  // As if both requests had been carried out and just their replies lost. They still fail with
  // 502, and the list now turns both results round.
  maya.cards.card = [{ ...saved, id: 'pm_new' }]
  expect(await savedCards.setupPaymentMethod('pm_new', 0)).toEqual({ created: true })
  expect(await savedCards.deletePaymentMethod('STRIPE', saved.id)).toBe(true)
  // Without the list nothing can tell whether the card was kept, so the save rejects with its
  // first reason. A fresh refresh rejects too, while a plain one still gives the one card known.
  backend.faults.set('/card/listPaymentMethods', { kind: 'offline' })
  await expect(savedCards.setupPaymentMethod('pm_new', 0)).rejects.toBeDefined()
  await expect(savedCards.refresh('STRIPE', true)).rejects.toBeDefined()
  expect(await savedCards.refresh('STRIPE')).toHaveLength(1)
})

test('a card isn’t gone that Adyen has listed last time, or whose provider says nothing', async () => {
  const { backend, services } = await startSignedIn()
  const { savedCards } = services
  savedCards.keepAdyens([{ ...normaliseCard(visa), id: 'adyen-1' }])
  // Lets the ids reach the phone's storage before the state is emptied, so that 'adyen-1' can be
  // found there alone.
  await settled()
  savedCards.state.ADYEN = []
  const isElsewhere = () => Promise.all(['adyen-1', 'pm_9'].map((id) => savedCards.isElsewhere('STRIPE', id)))
  backend.faults.set('/nets/listPaymentMethods', { kind: 'refused', status: 500 })
  // No list has 'pm_9', but NETS gave no answer and may keep it, so it counts as elsewhere until
  // NETS answers.
  expect(await isElsewhere()).toEqual([true, true])
  backend.faults.clear()
  expect(await isElsewhere()).toEqual([true, false])
})

/*
 * Checks the pages on which saved cards are shown, added and deleted, against a simulated phone
 * and backend. The tests drive the controllers directly and then look at the navigation trail, the
 * saved cards and the messages shown. Most of the cases concern where people end up afterwards,
 * which depends on the screen they came from or the provider of the card. Failures are set up
 * beforehand as faults of the backend or as queued answers of the card library.
 */
import { expect, test } from 'vitest'
import { settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import { visit } from '../../../testing/visit'
import { personAt } from '../../../testing/people'
import type { RouteName } from '../../foundation/navigation/routes'
import { CardCtrl } from './CardCtrl'
import { cardFacts } from './cardFacts'
import { NewCardCtrl } from './NewCardCtrl'
import type { SavedCard } from './savedCard'

/**
 * Its postcode is in lower case on purpose: the page is expected to show it as BS1 4ST.
 */
const visa: SavedCard = {
  id: 'pm_maya_visa',
  brand: 'visa',
  last4: '4242',
  expiry: '12/26',
  postcode: 'bs1 4st',
  funding: 'debit',
  work: false,
}

// Facts that are empty drop out of the list, and the brand loses its brackets when the funding is
// unknown. Without a card, the number and the brand remain, with nothing filled in.
test.each([
  ['everything', visa, ['\u200e••••\u00a04242', '12/26', 'BS1 4ST', 'visa (Debit)']],
  ['little', { ...visa, expiry: '', postcode: '', funding: '' }, ['\u200e••••\u00a04242', 'visa']],
  ['nothing', undefined, ['\u200e••••\u00a0', '']],
])('the page of a card of which we know %s', (_what, card, values) => {
  expect(cardFacts(card).map(({ value }) => value)).toEqual(values)
})

/** Opens the form for a new card from the given screen. */
async function addCard(from: RouteName, params: object = {}) {
  const phone = await startSignedIn()
  const { navigation, stores } = phone.services
  await stores.list()
  await navigation.follow(from, params)
  // Kept as the object itself, so that a test can tell a return to this very visit from a new
  // visit to the same screen.
  const before = navigation.current
  const ctrl = new NewCardCtrl(
    phone.services,
    await visit(phone.services, 'app.payment-add', { subscriptionId: 7 }),
  )
  // A bare object does for the element, as the card library is simulated too.
  await ctrl.open({} as HTMLElement)
  expect(ctrl.state.isReady).toBe(true)
  return { ...phone, before, ctrl, navigation }
}

test.each([
  ['app.store-basket', { storeId: '12', selectedDate: 5 }],
  ['app.store-checkout', { storeId: '12', couponText: 'LUNCH' }],
  ['app.payment', {}],
] as const)('a new card leads back to the same visit of %s', async (from, params) => {
  const { before, ctrl, navigation, services } = await addCard(from, params)
  await ctrl.addCard()
  await settled()
  // Compares identity, so a fresh visit with equal parameters would fail here.
  expect(navigation.current).toBe(before)
  expect(services.savedCards.state.STRIPE.map(({ id }) => id)).toContain('pm_new')
})

// The 7 is the subscriptionId that addCard gives to the form. It has to arrive in the parameters
// of the subscriptions screen, which had none when it was opened.
test('a subscription hears which one the card is for; from anywhere else the wallet follows', async () => {
  const subscribing = await addCard('app.subscriptions')
  await subscribing.ctrl.addCard()
  await settled()
  expect(subscribing.navigation.current).toMatchObject({
    name: 'app.subscriptions',
    params: { subscriptionId: 7 },
  })
  const other = await addCard('app.profile')
  await other.ctrl.addCard()
  await settled()
  // The wallet replaces the form, so going back from it leads to the profile and not to a form
  // already used.
  expect(other.navigation.trail.slice(1).map(({ name }) => name)).toEqual([
    'app.before-home',
    'app.profile',
    'app.payment',
  ])
})

test('a card that isn’t taken stays in its form, with the reason', async () => {
  const { backend, cards, ctrl, navigation, shown } = await addCard('app.payment')
  // First refusal: the card library turns the card down, and its words appear in the form instead
  // of in an alert.
  cards.setups.push({ error: { message: 'Your card was declined.' } })
  await ctrl.addCard()
  expect([ctrl.state.refusal, ctrl.busy.now]).toEqual(['Your card was declined.', false])
  // Second refusal: the backend answers with status 200 but `created: false`, so success can't be
  // read from the status.
  const body = { created: false, message: 'Not this one' }
  backend.faults.set('/card/setupPaymentMethod', { kind: 'refused', status: 200, body })
  await ctrl.addCard()
  // Third refusal: no setup intent is given, which has a title of its own.
  backend.faults.set('/card/createSetupIntent', { kind: 'refused', status: 200, body: { message: 'Later' } })
  await ctrl.addCard()
  expect(shown).toMatchObject([
    { title: 'Card Declined', message: 'Not this one' },
    { title: 'An Unknown Error Occurred', message: 'Later' },
  ])
  // The later attempts have cleared the library's refusal, and the form is still the current
  // screen.
  expect([ctrl.state.refusal, navigation.current?.name]).toEqual(['', 'app.payment-add'])
})

test('a card is deleted at one tap, and its wallet follows; if that fails it stays', async () => {
  const { backend, services, shown } = await startSignedIn()
  const { navigation, savedCards } = services
  await savedCards.refreshAll()
  await navigation.go('app.payment')
  const ctrl = new CardCtrl(services, await visit(services, 'app.payment-show', { paymentMethodId: visa.id }))
  // The deletion fails first, to show that the page stays and is no longer busy, so that a second
  // tap can work.
  backend.faults.set('/card/deletePaymentMethod', { kind: 'refused', status: 500 })
  await ctrl.deleteCard()
  expect(shown).toMatchObject([{ title: 'Deletion unsuccessful' }])
  expect([ctrl.busy.now, navigation.current?.name]).toEqual([false, 'app.payment-show'])
  backend.faults.clear()
  await ctrl.deleteCard()
  await settled()
  // The page of the deleted card is gone from the trail, so nobody can go back to it.
  expect(navigation.trail.slice(1).map(({ name }) => name)).toEqual(['app.before-home', 'app.payment'])
  expect(savedCards.find('STRIPE', visa.id)).toBeUndefined()
})

test('Freedompay asks before a card is deleted, and a card that is gone opens no page of Nets', async () => {
  const { answers, backend, services, shown } = await startSignedIn()
  const { navigation, savedCards } = services
  const maya = personAt(backend.site, 'Maya')
  // The id is a number here but a text in the route's parameters; the page has to match the two.
  maya.cards.freedompay = [{ id: 7, last4: '0007' }]
  await savedCards.refreshAll()
  const params = { paymentMethodId: '7' }
  const ctrl = new CardCtrl(services, await visit(services, 'app.payment-freedompay-show', params))
  // No answer is queued for this question, so the card stays; the `true` queued below lets the
  // second attempt through.
  await ctrl.deleteCard()
  expect(savedCards.state.FREEDOMPAY).toHaveLength(1)
  answers.push(true)
  await ctrl.deleteCard()
  // Two messages were shown, one question for each attempt.
  expect([savedCards.state.FREEDOMPAY, shown.length]).toEqual([[], 2])

  // No Nets card has the id 7. The page of Nets doesn't open empty, so its wallet takes over.
  const gone = new CardCtrl(services, await visit(services, 'app.payment-nets-show', params))
  await settled()
  expect([gone.card, navigation.current?.name]).toEqual([undefined, 'app.payment-nets'])
})

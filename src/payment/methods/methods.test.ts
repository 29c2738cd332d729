/*
 * Checks which ways to pay a checkout offers, which one is chosen, and where new cards are added.
 * openMethods signs in a simulated phone and builds controllers over a payer reduced to what they
 * read. An answer is pushed before choose is called, and the sheet then returns it; opened keeps
 * the props of each sheet. The phone and the card lists answer late, so tests wait with settled
 * before they look at what has changed.
 */
import { expect, test, vi } from 'vitest'
import { settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import { personAt } from '../../../testing/people'
import { Lifetime } from '../../foundation/screens/Lifetime'
import type { PaymentProvider, PaymentProviderId } from '../../foundation/settings/payment'
import { newCardScreen } from '../cards/goToNewCard'
import type { Payer } from '../orders/Payer'
import { MethodsCtrl } from './MethodsCtrl'
import { sortMethods } from './paymentMethods'

test('cards stand among the other ways to pay by their ids', () => {
  const method = (id: string, isCard = false) => ({ id, isCard, name: id, mark: id })
  const methods = [method('swish'), method('pm_1', true), method('applePay'), method('41', true)]
  // Cards aren't kept together: 41 comes first and pm_1 last. Plain text order would put pm_1
  // before swish.
  expect(sortMethods(methods).map(({ id }) => id)).toEqual(['41', 'applePay', 'swish', 'pm_1'])
})

test.each<[PaymentProvider, string]>([
  ['STRIPE', 'app.payment-add'],
  ['SQUARE', 'app.payment-add'],
  ['JUDOPAY', 'app.payment-judopay-add'],
  ['NETS', 'app.payment-nets'],
  ['ADYEN', 'app.payment-adyen'],
])('with %s, %s takes new cards', (provider, screen) => {
  expect(newCardScreen(provider)).toBe(screen)
})

/** The ways to pay at a checkout where cards 41 and pm_1 can pay. */
async function openMethods(provider: PaymentProviderId = 1) {
  const phone = await startSignedIn()
  const { backend, services } = phone
  const maya = personAt(backend.site, 'Maya')
  // The order counts: pm_1 stands first, so it pays where nobody has chosen.
  const cards = ['pm_1', '41'].map((id) => ({ id, card: { brand: 'visa', last4: '4242' } }))
  Object.assign(maya.cards, { card: cards, nets: [] })
  // getStore finds store 11 only in a list that has been loaded, so this has to finish first.
  await Promise.all([services.savedCards.refreshAll(), services.stores.list()])
  services.paymentProvider.state.selectedPaymentProvider = provider
  const store = services.stores.getStore(11)!
  // Only what MethodsCtrl reads is here. Without a kind it is no express checkout, and without
  // isOffline the phone's wallet is offered.
  const payer = {
    life: new Lifetime(),
    store,
    bill: { left: 500 },
    isPaidLater: false,
    reprice: vi.fn(),
    screen: { tenders: { open: vi.fn() } },
  }
  // Each call acts like coming back to the checkout: the controller is new, but the cart keeps the
  // wishes of the one before.
  const open = () => new MethodsCtrl(services, payer as unknown as Payer)
  return { ...phone, payer, open }
}

test('the usual way pays once it can; a late answer of the phone changes nothing that was chosen', async () => {
  const { answers, payer, open, opened, services, walletSheets } = await openMethods()
  walletSheets.setUpApplePay()
  await services.defaultPayment.updateDefaultPayment('applePay')
  const methods = open()
  // The constructor has only begun to ask the phone, so applePay isn't in the list yet and the
  // first card stands in for it.
  expect(methods.chosen?.id).toBe('pm_1')
  await settled()
  expect(methods.chosen?.id).toBe('applePay')
  answers.push('41')
  await methods.choose()
  expect([methods.chosen?.id, payer.reprice.mock.calls.length]).toEqual(['41', 1])
  // The props show the moment of opening: applePay was still chosen then, and 41 came with the
  // answer.
  expect(opened[0]!.props).toMatchObject({
    chosen: 'applePay',
    methods: [{ id: '41' }, { id: 'applePay' }, { id: 'pm_1' }],
    additions: [{ name: 'Add bank card' }],
  })
  // The order is still the same after a new card.
  expect(open().chosen?.id).toBe('41')
  await settled()
  // The phone has answered again by now, but the wish for 41 goes before the stored default.
  expect(open().chosen?.id).toBe('41')
})

test('a card that was chosen and has gone is asked for again: no other pays in its place', async () => {
  const { answers, backend, open, services } = await openMethods()
  answers.push('41')
  await open().choose()
  const { cards } = personAt(backend.site, 'Maya')
  // Takes away the last card, which is 41, the chosen one.
  cards.card!.pop()
  await services.savedCards.refreshAll()
  const methods = open()
  // The cart still wishes for 41, which no longer matches a method, so nothing is chosen although
  // pm_1 could pay.
  expect([methods.all.map(({ id }) => id), methods.chosen]).toEqual([['pm_1'], undefined])
})

test('cards that got lost at the start are asked for where they can pay', async () => {
  const { open, services } = await openMethods()
  // Empties the list after it was loaded, so that only the constructor's call of savedCards.know
  // can bring the cards back.
  services.savedCards.state.STRIPE = []
  const methods = open()
  await settled()
  expect(methods.chosen?.id).toBe('pm_1')
})

test('a new card comes from the provider’s own screen, and a campus card pays here at once', async () => {
  const { answers, payer, open, opened, services } = await openMethods()
  const { customer, navigation, savedCards, tesselAccounts } = services
  tesselAccounts.state.issuers = [{ id: 1, name: 'Issuer', externalName: 'Mill Card', authType: 'manual' }]
  const methods = open()
  answers.push('add card')
  await methods.choose()
  await settled()
  expect(navigation.current?.name).toBe('app.payment-add')
  expect(opened[0]!.props.additions).toMatchObject([{ name: 'Add Mill Card' }, { name: 'Add bank card' }])
  // Going to add a card has noted pm_1 and 41 in methodsBefore. The new card is the only one
  // missing there, so it counts as just added.
  await savedCards.setupPaymentMethod('pm_new_4444', 0)
  await savedCards.refresh('STRIPE')
  // People come back to the same order, and mean to pay with it.
  expect(open().chosen?.id).toBe('pm_new_4444')
  answers.push('41')
  await open().choose()
  // Choosing resets methodsBefore to null. Otherwise the new card would still count as just added
  // and go before the wish for 41.
  expect(open().chosen?.id).toBe('41')
  await customer.change({ tesselRealId: 'T-1' })
  await settled()
  // Several controllers share the payer's life and all still watch the customer, so the number of
  // calls isn't checked.
  expect(payer.screen.tenders.open).toHaveBeenCalled()
  await methods.choose()
  expect(opened[2]!.props.additions).toHaveLength(1)
})

test.each([
  [11, 'ios', true, ['applePay', 'swish'], ['applePay']],
  // Without a card, people are asked for one.
  [11, 'android', true, ['swish'], []],
  [9, 'ios', false, ['multisafepay'], ['multisafepay']],
] as const)('with provider %i on %s people choose here: %s', async (provider, name, isHere, all, usual) => {
  const { open, services } = await openMethods(provider)
  // Has to come before open, since the constructor's check reads the platform's name at once.
  Object.assign(services.platform, { name })
  const methods = open()
  await settled()
  const idsOf = (some: typeof methods.all) => some.map(({ id }) => id)
  expect([methods.isChosenHere, idsOf(methods.all), idsOf(methods.usual)]).toEqual([isHere, all, usual])
  // On android only swish is left, which is never usual, so usual[0] is undefined and nothing may
  // be chosen.
  expect(methods.chosen?.id).toBe(usual[0])
})

test('without its plugin, a provider takes only orders that are paid later', async () => {
  const { payer, open, paymentKits } = await openMethods(7)
  const methods = open()
  expect([methods.isOpen, methods.areMissing]).toEqual([true, false])
  // The same controller is asked again: its getters work out the answer each time and keep none.
  paymentKits.available = false
  expect([methods.isOpen, methods.areMissing]).toEqual([false, true])
  payer.isPaidLater = true
  expect([methods.isOpen, methods.areMissing]).toEqual([true, false])
})

import { expect, onTestFinished, test, vi } from 'vitest'
import { codesToTry } from '../../../backend/site/CardHost'
import type { Fault } from '../../../backend/Faults'
import type { TestBackend } from '../../../testing/backend'
import { inTime, passTime, settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import { visit } from '../../../testing/visit'
import { personAt } from '../../../testing/people'
import type { CardLibrary } from '../../platform/platform'
import type { CardFrame } from '../../payment/freedompay/CardFrame'
import { SubscriptionDetailsCtrl } from './SubscriptionDetailsCtrl'
import { SubscriptionsCtrl } from './SubscriptionsCtrl'

const FRUIT = 62
const COFFEE = 61
const TEA = 63
/** The backend has the words. */
const JOINED = 'SUCCESSFULLY_SUBSCRIBED.'
const LEFT = 'SUCCESSFULLY_UNSUBSCRIBED.'

const offerOf = ({ site }: TestBackend, subscriptionId: number) =>
  Object.values(site.subscriptions)
    .flat()
    .find(({ id }) => id === subscriptionId)!

function stopClock(): void {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
}

/** Opens the page of a subscription, and waits for its cards. */
async function open(subscriptionId: number, token?: string) {
  const phone = await startSignedIn(token)
  const { backend, services } = phone
  await Promise.all([services.buildings.refresh(), services.stores.list()])
  services.paymentProvider.choosePaymentProvider()
  const show = async () => {
    const screen = await visit(services, 'app.subscription-details', { subscriptionId })
    const ctrl = new SubscriptionDetailsCtrl(services, screen)
    await settled()
    return ctrl
  }
  const paid = () => backend.site.statement.payments.map(({ amount }) => amount)
  return { ...phone, ctrl: await show(), show, paid }
}

test('ten taps join once; the way out asks first', async () => {
  const { answers, ctrl, paid, said } = await open(FRUIT)
  expect([ctrl.canJoin, ctrl.priceOf(ctrl.plan!), ctrl.card?.id]).toEqual([
    true,
    '£9.99 a month',
    'pm_maya_visa',
  ])
  await Promise.all(Array.from({ length: 10 }, () => ctrl.signUpToSubscription()))
  expect([paid(), ctrl.joined?.subscriptionPlanId, ctrl.canJoin]).toEqual([[999], 621, false])
  await ctrl.confirmCancelSubscription()
  expect(ctrl.joined).toBeDefined()
  answers.push(true)
  await ctrl.confirmCancelSubscription()
  expect([ctrl.joined, ctrl.canJoin]).toEqual([undefined, true])
  expect(said()).toEqual([
    JOINED,
    expect.stringContaining('CANCEL_THIS_SUBSCRIPTION'),
    expect.stringContaining('CANCEL_THIS_SUBSCRIPTION'),
    LEFT,
  ])
})

test('nobody joins at a higher price than they have read', async () => {
  const { backend, ctrl, paid, said } = await open(FRUIT)
  offerOf(backend, FRUIT).subscriptionPlans[0]!.costPerPayment = 1299
  await ctrl.signUpToSubscription()
  expect([paid(), said(), ctrl.priceOf(ctrl.plan!)]).toEqual([
    [],
    [expect.stringContaining('costs £12.99 a month now')],
    '£12.99 a month',
  ])
  await ctrl.signUpToSubscription()
  expect(paid()).toEqual([1299])
})

test('nobody joins for somebody who has signed out while the price was asked for', async () => {
  const { backend, ctrl, paid, services } = await open(FRUIT)
  stopClock()
  backend.faults.set('/subscriptions/list', { kind: 'late', milliseconds: 3_000 })
  const joined = ctrl.signUpToSubscription()
  await services.session.begin('session-of-noor', 'deepLink')
  await passTime(5_000)
  await joined
  expect([backend.requestsTo('/subscriptions/signUp'), paid()]).toEqual([[], []])
})

test('where a site can’t tell what it offers, people can ask again', async () => {
  const { backend, services, show } = await open(FRUIT)
  backend.faults.set('/subscriptions/list', { kind: 'malformed', body: 'null' })
  services.subscriptions.state.byBuilding = {}
  const later = await show()
  await vi.waitFor(() => expect(later.offers.trouble).not.toBeNull())
  expect([later.subscription, later.standing.answer]).toEqual([undefined, true])
})

test('of several plans none is chosen, until somebody does, also after a new card, which then pays', async () => {
  const { ctrl, paid, said, services, show } = await open(COFFEE)
  await ctrl.signUpToSubscription()
  expect([said(), paid()]).toEqual([['Choose your plan'], []])
  ctrl.selectedPlanOnChange('612')
  ctrl.addCard()
  await settled()
  expect(services.navigation.current?.name).toBe('app.payment-add')
  await services.savedCards.setupPaymentMethod('pm_new_4444', 0)
  services.navigation.back()
  await settled()
  const later = await show()
  expect(later.card?.id).toBe('pm_new_4444')
  later.chooseCard('pm_maya_visa')
  expect(later.card?.id).toBe('pm_maya_visa')
  await later.signUpToSubscription()
  expect(paid()).toEqual([15_000])
  expect((await show()).plan?.id).toBe(612)
})

const offline: Fault = { kind: 'offline' }
const refusal: Fault = { kind: 'refused', status: 200, body: { success: false, message: 'Not this card' } }

test.each<
  [what: string, faults: Record<string, Fault>, paid: number, joined: boolean, ready: boolean, RegExp]
>([
  ['is refused', { signUp: refusal }, 0, false, true, /^Not this card$/],
  ['never arrives', { signUp: offline }, 0, false, true, /^There was an error subscribing\.$/],
  [
    'has lost its answer',
    { signUp: { kind: 'cut', milliseconds: 0 } },
    1,
    true,
    false,
    /SUCCESSFULLY_SUBSCRIBED/,
  ],
  [
    'arrives long after its line broke',
    { signUp: { kind: 'cut', milliseconds: 12_000 } },
    1,
    true,
    false,
    /SUCCESSFULLY_SUBSCRIBED/,
  ],
  ['nobody can tell of', { signUp: offline, retrieve: offline }, 0, false, false, /may have gone through/],
  [
    'worked, of which the record can’t be had',
    { retrieve: offline },
    1,
    true,
    false,
    /SUCCESSFULLY_SUBSCRIBED/,
  ],
])('a sign-up that %s', async (_what, faults, count, isJoined, isReady, words) => {
  const { backend, ctrl, paid, said } = await open(FRUIT)
  if (faults.signUp) backend.faults.set('/subscriptions/signUp', faults.signUp)
  if (faults.retrieve) backend.faults.set('/customer/retrieve', faults.retrieve)
  stopClock()
  await inTime(ctrl.signUpToSubscription(), 30_000)
  expect([paid().length, !!ctrl.joined, ctrl.canJoin]).toEqual([count, isJoined, isReady])
  expect(said()).toEqual([expect.stringMatching(words)])
  backend.faults.clear()
  await ctrl.standing.ask()
  expect([!!ctrl.joined, ctrl.canJoin]).toEqual([isJoined, !isJoined])
})

test.each<[string, Record<string, Fault>, joined: boolean, RegExp]>([
  ['never arrives', { cancelSubscription: offline }, true, /^There was an error unsubscribing\.$/],
  ['is refused', { cancelSubscription: refusal }, true, /^There was an error unsubscribing\. Not this card$/],
  [
    'has lost its answer',
    { cancelSubscription: { kind: 'cut', milliseconds: 0 } },
    false,
    /SUCCESSFULLY_UNSUBSCRIBED/,
  ],
  ['nobody can tell of', { cancelSubscription: offline, retrieve: offline }, true, /may have ended/],
  ['worked, of which the record can’t be had', { retrieve: offline }, false, /SUCCESSFULLY_UNSUBSCRIBED/],
])('a cancellation that %s', async (_what, faults, isJoined, words) => {
  const { answers, backend, ctrl, said } = await open(FRUIT)
  await ctrl.signUpToSubscription()
  said()
  if (faults.cancelSubscription)
    backend.faults.set('/subscriptions/cancelSubscription', faults.cancelSubscription)
  if (faults.retrieve) backend.faults.set('/customer/retrieve', faults.retrieve)
  answers.push(true)
  stopClock()
  await inTime(ctrl.confirmCancelSubscription())
  expect(!!ctrl.joined).toBe(isJoined)
  expect(said().at(-1)).toMatch(words)
})

test('Stripe’s bank asks before anybody pays', async () => {
  const { backend, cards, ctrl, paid, said } = await open(FRUIT)
  const maya = personAt(backend.site, 'Maya')
  const asks = { success: false, requires_action: true, payment_intent_client_secret: 'secret' }
  backend.faults.set('/subscriptions/signUp', { kind: 'refused', status: 200, body: asks })
  cards.payments.push({ error: { message: 'It wasn’t you' } })
  await ctrl.signUpToSubscription()
  expect([said(), ctrl.canJoin, paid()]).toEqual([['It wasn’t you'], true, []])
  // The record follows a little later than the bank.
  await ctrl.signUpToSubscription()
  await ctrl.standing.ask()
  expect([said(), !!ctrl.joined, ctrl.canJoin]).toEqual([[JOINED], true, false])
  expect(maya.customer.customerSubscriptions ?? []).toEqual([])
})

test('a bank that declines once the customer has signed out tells nobody else', async () => {
  const { backend, cards, ctrl, said, services } = await open(FRUIT)
  const asks = { success: false, requires_action: true, payment_intent_client_secret: 'secret' }
  backend.faults.set('/subscriptions/signUp', { kind: 'refused', status: 200, body: asks })
  let tell = (_answer: object) => {}
  const handleCardPayment = vi.fn(() => new Promise((resolve) => (tell = resolve)))
  vi.spyOn(cards, 'open').mockResolvedValue({ handleCardPayment } as unknown as CardLibrary)
  const joined = ctrl.signUpToSubscription()
  await vi.waitFor(() => expect(handleCardPayment).toHaveBeenCalled())
  await services.session.endSession('menu')
  tell({ error: { message: 'Card declined' } })
  await joined
  expect(said()).toEqual([])
})

test('the list opens the one that a link names, and isn’t left for ever', async () => {
  const { services } = await open(FRUIT)
  const { navigation } = services
  await navigation.go('app.before-home')
  const link = await visit(services, 'app.subscriptions', { subscriptionId: COFFEE })
  const list = new SubscriptionsCtrl(services, link)
  await settled()
  expect(list.offers.trouble).toBeNull()
  expect(navigation.current).toMatchObject({ params: { subscriptionId: COFFEE } })
  const ctrl = new SubscriptionDetailsCtrl(
    services,
    await visit(services, 'app.subscription-details', { subscriptionId: COFFEE }),
  )
  ctrl.backToSubscriptions()
  await settled()
  expect(navigation.current).toMatchObject({ name: 'app.subscriptions', params: { subscriptionId: null } })
  expect(navigation.previous?.name).toBe('app.before-home')
})

/** Iris pays with Freedompay in Britain, where banks ask. */
test('with Freedompay a plan is joined in the frame, at its own price, after the bank’s question', async () => {
  const { backend, ctrl, frames, opened, paid, said, services } = await open(TEA, 'session-of-iris')
  const offer = offerOf(backend, TEA)
  offer.currency = 'jpy'
  offer.subscriptionPlans[0]!.costPerPayment = 1500
  await ctrl.offers.ask()
  stopClock()
  void ctrl.signUpToSubscription()
  await passTime(1_100)
  const { frame } = opened.at(-1)!.props as { frame: CardFrame<unknown> }
  await frame.show(null as never)
  const typed = { number: '4000 0000 0000 4242', expiry: '04 / 39', postcode: '', code: codesToTry.asked }
  const enter = async (hasAgreed: boolean) => {
    const paymentKeys = backend.site.cardHost.issueKeys(typed, hasAgreed)
    frames.opened.at(-1)!.say({ type: 3, data: { paymentKeys } })
    await settled()
  }
  await enter(false)
  expect([frames.asked, paid(), services.subscriptions.changing.now]).toEqual([1, [], true])
  await enter(true)
  expect([paid().length, !!ctrl.joined, said()]).toEqual([1, true, [JOINED]])

  const asked = backend.requestsTo('loadIFrameContentFor3DSCheckout')[0]!
  const configuration = (await asked.clone().json()) as Record<string, unknown>
  expect(configuration).toMatchObject({
    cardId: '1601',
    OrderDetails: { TransactionTotal: '1500.00', CurrencyCode: 'JPY' },
  })
  expect(configuration).not.toHaveProperty('storeId')
  const { Fields } = configuration.ConsumerAuthentication as { Fields: { key: string; value: unknown }[] }
  expect(Fields).toHaveLength(13)
  expect(Fields).toContainEqual({ key: 'MobilePhone', value: expect.stringMatching(/^\+44\d+$/) as string })
})

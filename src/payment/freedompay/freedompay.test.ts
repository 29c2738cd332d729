/*
 * Plays whole purchases against a test backend: saved cards, gift cards, Apple Pay, top-ups and
 * entry to a shop without tills. `start` signs Iris in; the other helpers build on it and hand on
 * its tools. A test sets a payment going, lets the frame send keys through `enter` or other
 * messages through `say`, and then compares the site's statement, the words people saw and whether
 * the payer is still paying. Faults set on the backend make answers late, lost or wrong. The clock
 * is faked, so waits pass only as a test moves it.
 */
import { afterEach, beforeEach, expect, it, test, vi } from 'vitest'
import { startBackend, type TestBackend } from '../../../testing/backend'
import { aLine } from '../../../testing/cart'
import { passTime, settled } from '../../../testing/clock'
import { openPayScreen } from '../../../testing/payScreen'
import { startSignedIn } from '../../../testing/phone'
import { dieAtWrite, weakLine } from '../../../testing/weakLine'
import { personAt } from '../../../testing/people'
import type { Fault } from '../../../backend/Faults'
import { codesToTry } from '../../../backend/site/CardHost'
import { Lifetime } from '../../foundation/screens/Lifetime'
import { takeUpBasket } from '../../ordering/cart/takeUpBasket'
import { scriptedDisk, type ScriptedDisk } from '../../platform/scripted/disk'
import { EntryCtrl } from '../entry/EntryCtrl'
import type { Payer } from '../orders/Payer'
import { pay } from '../orders/pay'
import { awaitNewCard } from './awaitNewCard'
import type { CardFrame } from './CardFrame'
import type { HpcIframeConfiguration } from './frameConfigurations'
import { enterGiftCard } from './giftCard'
import { billedAt } from './savedCardFrame'

// Fakes just the date and timeouts. Promises still settle by themselves, but a pause in the code
// under test lasts until the test moves the clock.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] }))
afterEach(() => void vi.useRealTimers())

/**
 * Id of Iris's saved card. It is passed as the payment method, and comes back as `cardId` in the
 * configuration sent for the frame.
 */
const CARD = '1601'

/** Iris's phone at a site whose cards lie with Freedompay. */
async function start(backend = startBackend(), disk?: ScriptedDisk) {
  const iris = personAt(backend.site, 'Iris')
  const phone = await startSignedIn('session-of-iris', backend, disk)
  const { frames, opened, services } = phone
  // Buildings and outlets have to be there before the provider is chosen, and later helpers look
  // outlets up without waiting, as `getStore(93)!` does.
  await Promise.all([services.buildings.refresh(), services.stores.list()])
  services.paymentProvider.choosePaymentProvider()

  /** Lets the latest frame send a message, once it is there. */
  async function say(type: number, data: object): Promise<void> {
    // Gives the frame a second to fetch its content; a message sent sooner would find no frame to
    // come from.
    await passTime(1_000)
    const { frame } = opened.at(-1)!.props as { frame: CardFrame<unknown> }
    // Shows the frame from here when its content has come but the latest platform frame isn't
    // open. That covers the first frame as well as the successor of a closed one.
    if (frame.state.content && !frames.opened.at(-1)?.isOpen) await frame.show(null as never)
    frames.opened.at(-1)!.say({ type, data })
    await settled()
  }
  const typed = { number: '4000 0000 0000 4242', expiry: '04 / 39', postcode: '' }
  // The security code decides how the bank behaves, as listed in `codesToTry`. Each call has the
  // card host issue keys anew and sends them as a message of type 3; `hasAgreed` tells the host
  // that the owner has answered the bank's question.
  const enter = (code: string, hasAgreed = false) =>
    say(3, { paymentKeys: backend.site.cardHost.issueKeys({ ...typed, code }, hasAgreed) })
  // Sums on the statement are in minor units: a lunch that the frame asks for as '10.00' is listed
  // as 'visa 4242: 1000'.
  const paid = () => backend.site.statement.payments.map(({ amount, by }) => `${by}: ${amount}`)
  const sent = (path: string) => backend.requestsTo(path).length
  return { ...phone, enter, iris, paid, say, sent }
}

async function atPayScreen(backend?: TestBackend) {
  const phone = await start(backend)
  const { services } = phone
  services.cart.fillCart({ storeId: 91, lines: [aLine({ menuItemLevelId: 910_011 })] })
  const screen = await openPayScreen(services)
  const press = async (method = CARD) => {
    // Not awaited, because `pay` ends only after the frame has been given its keys, and the test
    // sends those once `press` is over.
    void pay(services, screen.payer, method)
    await settled()
  }
  return { ...phone, ...screen, press }
}

it('pays in the frame, after the bank’s question if it has one, however often the keys are heard', async () => {
  const { ends, enter, frames, payer, paid, press, said, say, sent } = await atPayScreen()
  await press()
  await enter(codesToTry.asked)
  expect([frames.asked, payer.paying, paid()]).toEqual([1, true, []])
  await say(16, { result: [{ ECIFlag: '05' }] })
  // The same card is heard twice at once, as when a frame repeats itself. One payment and one
  // order may come of it.
  await Promise.all([enter(codesToTry.asked, true), enter(codesToTry.asked, true)])
  await settled()
  expect([paid(), ends.length, said()]).toEqual([['visa 4242: 1000'], 1, []])
  // Two requests in all: one for the keys that led to the bank's question, and one for the pair
  // sent together after it.
  expect([sent('preAuthFor3DS'), frames.opened[0]!.isOpen]).toEqual([2, false])
})

test.each([
  ['refuses', { flag: '07' }, codesToTry.refused, 'failed. Code - 07'],
  ['has no money', {}, codesToTry.empty, 'insufficient funds'],
])('a bank that %s takes nothing, and pay works again', async (_what, flag, code, words) => {
  const { ends, enter, payer, paid, press, said, say } = await atPayScreen()
  await press()
  // The first row's refusal comes from the frame: '07' is neither empty nor '02' or '05', so it
  // ends the payment and its number appears in the words. In the second row, the refusal comes in
  // answer to the keys.
  if ('flag' in flag) await say(16, { ECIFlag: flag.flag })
  await enter(code)
  expect([said().join(), paid(), ends, payer.paying]).toEqual([expect.stringContaining(words), [], [], false])
  await press()
  await enter(codesToTry.paid)
  expect([paid(), ends.length]).toEqual([['visa 4242: 1000'], 1])
})

it('tells who has paid in the frame that their card may have been charged when nobody answers', async () => {
  const { backend, enter, frames, payer, press, said } = await atPayScreen()
  // Without an answer, nobody knows whether the bank has taken the money, so the words have to
  // warn of a charge instead of reporting a plain failure.
  backend.faults.set('/freedompay/preAuthFor3DS', { kind: 'offline' })
  await press()
  await enter(codesToTry.paid)
  expect([said(), payer.paying, frames.opened.at(-1)!.isOpen]).toEqual([
    [expect.stringMatching(/may have been charged/)],
    false,
    false,
  ])
})

it('orders nothing for money that nobody has reserved', async () => {
  const { backend, ends, enter, payer, press, said, sent } = await atPayScreen()
  // The reply claims success but names no transaction. That counts as an error, and no request may
  // reach '/trade/add'.
  const body = { success: true, transactionId: null }
  backend.faults.set('/freedompay/preAuthFor3DS', { kind: 'refused', status: 200, body })
  await press()
  await enter(codesToTry.paid)
  expect([said(), ends, payer.paying, sent('/trade/add')]).toEqual([
    ['There was an error using your card for this payment'],
    [],
    false,
    0,
  ])
})

it('gives a used-up frame a successor with figures of our own', async () => {
  const { backend, frames, press, say } = await atPayScreen()
  await press()
  await say(1, { errors: [{ message: 'Unable to generate payment key: Reached maximum attempts.' }] })
  await passTime(1_000)
  const asked = backend.requestsTo('loadIFrameContentFor3DSCheckout')
  const bodies = await Promise.all(asked.map((request) => request.clone().json() as Promise<object>))
  // The successor's configuration is made afresh. Had the figures from the first frame's content
  // been carried over, as `withFigures` does, the two bodies would differ.
  expect(bodies[1]).toEqual(bodies[0])
  expect(bodies[0]).toMatchObject({
    PaymentType: 'CardOnFile',
    cardId: CARD,
    storeId: 91,
    OrderDetails: { TransactionTotal: '10.00', CurrencyCode: 'GBP' },
  })
  expect(JSON.stringify(bodies[0])).toContain('{"key":"BillingCountryCode","value":826}')
  expect(frames.opened[0]!.host).toContain('cards.localhost')
})

it('finishes what was paid when the screen is left, and nothing else', async () => {
  const { backend, enter, life, paid, press } = await atPayScreen()
  // The answer takes three seconds, so the screen's life ends while the keys are still with the
  // backend. The four seconds after that let the payment finish.
  backend.faults.set('/freedompay/preAuthFor3DS', { kind: 'late', milliseconds: 3_000 })
  await press()
  await enter(codesToTry.paid)
  life.end()
  await passTime(4_000)
  expect(paid()).toEqual(['visa 4242: 1000'])
})

/** Iris's phone at a shop that has cards checked in the frame. */
async function atTheKiosk() {
  const phone = await start()
  const { backend, services } = phone
  // The cards are read before the controller is made, since entry is paid for with the saved one:
  // its id is expected in the frame's body.
  await services.savedCards.refresh('FREEDOMPAY')
  const store = services.stores.getStore(93)!
  const shop = { ...store, country: store.country ?? null, currency: store.currency ?? null }
  const ctrl = new EntryCtrl(services, new Lifetime(), shop, new Set())
  const bodyOf = (path: string) => backend.requestsTo(path).at(-1)!.clone().json() as Promise<object>
  return { ...phone, bodyOf, ctrl }
}

it('has a bank agree to what a shop without tills may take, and asks for the code once', async () => {
  const { bodyOf, ctrl, enter, sent } = await atTheKiosk()
  const codes = Promise.all([ctrl.enter(), ctrl.enter()])
  await settled()
  await Promise.all([enter(codesToTry.paid), enter(codesToTry.paid)])
  // Of two calls at once, one gets the code and the other null, which `code?.text` turns into
  // undefined.
  expect((await codes).map((code) => code?.text)).toEqual([expect.stringMatching(/^ENTRY/), undefined])
  expect([sent('preAuthFor3DS'), sent('/deligo/payment')]).toEqual([1, 1])

  const frame = await bodyOf('loadIFrameContentFor3DSCheckout')
  expect(frame).toMatchObject({ OrderDetails: { TransactionTotal: '25.00' }, cardId: CARD, storeId: 93 })
  // Thirteen fields less the last two, `ChallengeIndicator` and `AuthenticationIndicator`: the
  // frame is filled in with questions set to 'none', so the bank isn't invited to ask.
  expect((frame as HpcIframeConfiguration).ConsumerAuthentication.Fields).toHaveLength(11)
  expect(await bodyOf('preAuthFor3DS')).toMatchObject({
    cartData: { cartPrice: 2500, items: [{ quantity: 1 }] },
  })
  expect(await bodyOf('/deligo/payment')).toMatchObject({
    isToken: false,
    transactionId: expect.stringMatching(/./) as string,
  })
})

// A question from the bank counts as a refusal here, unlike at the pay screen. In the last row the
// answer is lost, so the words speak of money that may be held.
test.each<[string, code: string, lost: boolean, words: RegExp]>([
  ['has a question', codesToTry.asked, false, /try with another card/],
  ['has no money', codesToTry.empty, false, /insufficient funds/],
  ['may have agreed', codesToTry.paid, true, /may already be held/],
])('opens no door when the bank %s', async (_what, code, isLost, words) => {
  const { backend, ctrl, enter, frames, said, sent } = await atTheKiosk()
  if (isLost) backend.faults.set('/freedompay/preAuthFor3DS', { kind: 'offline' })
  const entered = ctrl.enter()
  await settled()
  await enter(code)
  expect([await entered, sent('/deligo/payment'), frames.opened.at(-1)!.isOpen]).toEqual([null, 0, false])
  expect(said()).toEqual([expect.stringMatching(words)])
})

it('asks after ten minutes whether somebody still wants to pay', async () => {
  const { answers, payer, press, said } = await atPayScreen()
  await press()
  // The answer is laid ready before the question comes up: false declines to go on, which must
  // leave the payer free.
  answers.push(false)
  await passTime(1_000)
  // Ten minutes, on top of the second in which the frame has loaded.
  vi.advanceTimersByTime(600_000)
  await settled()
  expect([said(), payer.paying]).toEqual([[expect.stringMatching(/still.want.to.continue/i)], false])
})

/** A lunch of which a gift card pays a part. The outlet takes nothing off for it. */
async function withGiftCard(amount: number, backend = startBackend()) {
  // With the outlet's discount at zero the lunch costs exactly 1000, so a gift card that pays 500
  // leaves 500 for the other card.
  backend.site.stores.find(({ id }) => id === 91)!.vanteeDiscountRate = 0
  const phone = await atPayScreen(backend)
  await addGiftCard(phone, phone.payer, amount)
  return phone
}

async function addGiftCard(
  { enter, services }: Awaited<ReturnType<typeof start>>,
  payer: Payer,
  amount: number,
): Promise<void> {
  const entered = enterGiftCard(services, payer)
  await settled()
  await enter(codesToTry.paid)
  await entered
  // Entering a gift card takes nothing yet. Its amount stays 0 until `useGiftCard` says how much
  // of the balance is to be used.
  expect(payer.bill.giftCard).toMatchObject({ amount: 0 })
  payer.useGiftCard({ balance: payer.bill.giftCard!.left, amount })
}

it.each<[what: string, prepare: (backend: TestBackend) => unknown]>([
  ['is lost', ({ faults }) => faults.set('/trade/add', { kind: 'offline' })],
  ['is a refusal', ({ site }) => (site.mishap.next = 'refused')],
])(
  'redeems a gift card once, and charges the rest once, also when the order’s answer %s',
  async (_what, prepare) => {
    const { backend, ends, enter, paid, press } = await withGiftCard(500)
    prepare(backend)
    await press()
    await enter(codesToTry.paid)
    await passTime(25_000)
    // The gift card's 500 are gone although no order came of it. The other card has not been
    // charged.
    expect([paid(), ends]).toEqual([['gift card 4242: 500'], []])
    backend.faults.clear('/trade/add')
    await press()
    // A refused card has to be confirmed anew.
    await enter(codesToTry.paid)
    // Still a single 500 from the gift card: the second try counts what the first has redeemed,
    // and charges the visa for the rest.
    expect([paid(), ends.length]).toEqual([['visa 4242: 500', 'gift card 4242: 500'], 1])
  },
)

test.each([['leaves the checkout'], ['loses the app']])(
  'what a gift card has paid counts for who %s before they order',
  async (how) => {
    const first = await withGiftCard(500)
    first.services.cart.saveIncompleteCart()
    await first.press()
    await passTime(1_000)
    // No keys were entered, so the gift card has paid its part while the other card's frame was
    // still waiting.
    first.life.end()
    // A lost app is a new phone with a copy of the old disk and the same backend: what it knows of
    // the gift card must come from one of these.
    const phone =
      how === 'loses the app' ? await start(first.backend, scriptedDisk(new Map(first.disk.values))) : first
    await takeUpBasket(phone.services, 91, 'any')
    const { ends, payer } = await openPayScreen(phone.services)
    await payer.resume()
    expect(payer.bill.giftCard).toMatchObject({ amount: 500 })
    void pay(phone.services, payer, CARD)
    await settled()
    await phone.enter(codesToTry.paid)
    expect([phone.paid(), ends.length]).toEqual([['visa 4242: 500', 'gift card 4242: 500'], 1])
  },
)

test.each<[moment: string, kill: typeof dieAtWrite]>([
  ['write to its disk', dieAtWrite],
  ['request', ({ line }, at) => Object.assign(line, { requestsLeft: at, diesLate: true })],
])(
  'a gift card pays lunch once, or people are asked, when the app is killed at any %s',
  async (_moment, kill) => {
    let questions = 0
    // Each round kills the app one write or request later than the last, starting from 0. The loop
    // ends with the first round that the app survives, so no moment in between is left out.
    for (let at = 0, isOver = false; !isOver; at += 1) {
      const backend = startBackend()
      const { backend: mortal, line } = weakLine(backend)
      const first = await withGiftCard(1000, mortal)
      first.services.cart.saveIncompleteCart()
      await settled()
      // With Infinity no write is fatal; `kill` then sets the real limit. Both come after the gift
      // card was entered, so the preparations can't be cut short.
      dieAtWrite({ ...first, line }, Infinity)
      kill({ ...first, line }, at)
      await first.press('none')
      await passTime(30_000, () => !line.isAlive || first.ends.length > 0)
      isOver = line.isAlive
      // The old phone is cut off even if it survived, so that it can't go on ordering beside the
      // new one.
      line.isAlive = false
      // The new phone talks to the backend directly, not through the weak line, and knows just
      // what had reached the disk by then.
      const next = await start(backend, scriptedDisk(new Map(first.disk.values)))
      await takeUpBasket(next.services, 91, 'any')
      // An empty basket leaves nothing to pay for, and the checks below then judge what the first
      // phone has done.
      if (next.services.cart.state.lines.length) {
        const { ends, payer } = await openPayScreen(next.services)
        void payer.resume()
        await passTime(30_000, () => !payer.paying)
        if (!payer.bill.giftCard) await addGiftCard(next, payer, 1000)
        void pay(next.services, payer, 'none')
        await passTime(30_000, () => !payer.paying || ends.length > 0)
      }
      const isAsked = next.said().some((words) => words.startsWith('Your gift card may have been charged'))
      questions += Number(isAsked)
      const orders = backend.site.trades.of(160).filter(({ storeId }) => storeId === 91)
      // `at` is compared with itself so that a failure shows its round. There may be one payment
      // at most, and exactly one order, unless people were asked: then none is placed for them.
      expect([at, next.paid().length <= 1, orders.length]).toEqual([at, true, isAsked ? 0 : 1])
    }
    // The app was killed at least once before the card's answer was written down.
    expect(questions).toBeGreaterThan(0)
  },
)

it('orders with the gift card alone when that pays everything, also when an answer is lost', async () => {
  const { backend, ends, payer, paid, press } = await withGiftCard(1000)
  expect(payer.bill.left).toBe(0)
  backend.faults.set('/trade/add', { kind: 'offline' })
  await press('none')
  await passTime(25_000)
  backend.faults.clear()
  await press('none')
  expect([paid(), ends.length]).toEqual([['gift card 4242: 1000'], 1])
})

/**
 * A clear no from the maker, under status 200. Nothing was redeemed, so the gift card can stay on
 * the bill, unlike after the unclear answers further down.
 */
const refused = { kind: 'refused', status: 200, body: { success: false } } as const

it('charges no other card when the gift card’s maker refuses', async () => {
  const { backend, ends, payer, paid, press, said } = await withGiftCard(500)
  backend.faults.set('/freedompay/redeemGiftCard', refused)
  await press()
  expect(said()).toEqual([expect.stringMatching(/error using your gift card/i)])
  expect([paid(), ends, payer.paying, payer.bill.giftCard?.amount]).toEqual([[], [], false, 500])
})

test.each<[what: string, fault: Fault]>([
  ['no answer', { kind: 'offline' }],
  ['a page', { kind: 'malformed', body: '<h1>Gateway</h1>' }],
  ['nothing', { kind: 'refused', status: 502 }],
])('with %s from the gift card’s maker, nothing else is charged unasked', async (_what, fault) => {
  const { backend, frames, payer, press, said } = await withGiftCard(500)
  backend.faults.set('/freedompay/redeemGiftCard', fault)
  const warning = expect.stringMatching(/may have been charged/) as string
  await press()
  // Whether the gift card was charged is unknown, so it is taken off the bill and people are
  // warned. The payment stops there.
  expect([said(), payer.paying, payer.bill.giftCard]).toEqual([[warning], false, null])
  const before = frames.opened.length
  await press()
  // Pressing again opens no further frame, so the full sum isn't moved to the other card unasked.
  expect([said(), frames.opened.length]).toEqual([[warning], before])
})

it('redeems the gift card after Apple Pay, and closes the sheet when that fails', async () => {
  const { backend, ends, payer, paid, press, services, walletSheets } = await withGiftCard(500)
  walletSheets.setUpApplePay()
  await services.phoneWallet.check(payer.store)
  expect(services.phoneWallet.state.ready).toBe('applePay')
  backend.faults.set('/freedompay/redeemGiftCard', refused)
  await press('applePay')
  // The sheet had already been agreed to when the gift card failed. It must be told of the
  // failure, and nothing may be on the statement.
  expect([walletSheets.completed, paid()]).toEqual([['failure'], []])
  backend.faults.clear()
  await press('applePay')
  expect([paid(), ends.length]).toEqual([['Apple Pay: 500', 'gift card 4242: 500'], 1])
  // The sheet takes major units: the 500 of each part appear as 5.
  expect(walletSheets.requests.at(-1)).toMatchObject({
    items: [{ amount: 5 }, { amount: 5 }],
    countryCode: 'GB',
  })
})

it('asks for Apple Pay once when the answer is lost, and writes nobody’s address down', async () => {
  const { backend, payer, paid, press, services, walletSheets } = await atPayScreen()
  walletSheets.setUpApplePay()
  await services.phoneWallet.check(payer.store)
  backend.faults.set('/trade/add', { kind: 'offline' })
  await press('applePay')
  await passTime(25_000)
  const written = await services.storage.getCustomData('sentOrder')
  // Looked at as an object for the outlet, and as text so that 'inapp' would be found however deep
  // it lay.
  expect([written, JSON.stringify(written)]).toEqual([
    [expect.objectContaining({ storeId: 91 })],
    expect.not.stringContaining('inapp'),
  ])
  backend.faults.clear()
  await press('applePay')
  // One sheet for two presses: the second try makes do with what the first was given.
  expect([paid(), walletSheets.requests.length]).toEqual([['Apple Pay: 1000'], 1])
})

test.each([
  ['after four seconds, once it is there', [2, 2, 3], 4_000],
  ['after ten seconds, though it never came', [2], 10_000],
])('the wait for a new card ends %s', async (_when, lists, milliseconds) => {
  const left = [...lists]
  // Uses up the lengths one by one and repeats the last. With [2, 2, 3] the reads at 0, 2 and 4
  // seconds find the third card at 4,000; with [2] all six reads fail, and the five pauses between
  // them make 10,000.
  const readCards = async () => Array.from({ length: left.length > 1 ? left.shift()! : left[0]! })
  const begun = Date.now()
  let ended = 0
  void awaitNewCard(readCards, 2).then(() => (ended = Date.now()))
  await passTime(12_000, () => ended > 0)
  expect(ended - begun).toBe(milliseconds)
})

test.each<[end: string, code: string, fault: boolean, words: RegExp | null, credit: number]>([
  ['bought', codesToTry.paid, false, null, 1500],
  ['refused', codesToTry.empty, false, /insufficient funds/, 0],
  ['unknown', codesToTry.paid, true, /may have been charged/, 0],
])('a top-up in the frame is %s', async (end, code, isLost, words, credit) => {
  const { backend, enter, iris, said, services } = await start()
  const [store] = services.stores.getStores()
  const what = { amount: 1500, method: CARD, store: store!, buys: 'credit', life: new Lifetime() } as const
  const topUp = services.topUps.buy(what)
  await settled()
  // Set once the frame has been asked for, so that the purchase alone loses its answer.
  if (isLost) backend.faults.set('/freedompay/buyCreditWith3DS', { kind: 'offline' })
  await enter(code)
  // Credit is compared on the backend's side: the 1500 arrive only with 'bought'.
  expect([await topUp, iris.credit]).toEqual([end, credit])
  expect(said()).toEqual(words ? [expect.stringMatching(words)] : [])
})

it('bills a top-up in pounds where a site has no outlets', async () => {
  const { services } = await startSignedIn()
  expect(await billedAt(services, null)).toMatchObject({ currency: 'GBP', phoneCountryCode: '44' })
})

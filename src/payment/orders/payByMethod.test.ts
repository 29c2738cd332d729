/*
 * Presses pay on a simulated phone and checks what came of it: the payments in the backend's
 * statement, how often the screen ended, and whether it still counts as paying. Each test gets its
 * own phone from `start`, then bends one part of it, such as a card's digits, the bank's answer or
 * the network, before it presses. Messages are taken out of the list as they are read, so each
 * check sees just those since the previous one.
 */
import { expect, it, test, vi } from 'vitest'
import { aLine } from '../../../testing/cart'
import { passTime, settled } from '../../../testing/clock'
import { openPayScreen } from '../../../testing/payScreen'
import { startSignedIn } from '../../../testing/phone'
import { cardsToTry } from '../../../backend/site/PlayedCards'
import type { NestedCard } from '../cards/savedCard'
import { pay } from './pay'
import { stripe } from '../purchase/stripeCharge'

/** Maya's phone, without credit, and with an americano in the basket, which costs 260. */
async function start() {
  const phone = await startSignedIn()
  const { backend, services, shown, walletSheets } = phone
  const maya = backend.site.accounts.find(({ customer }) => customer.id === 101)!
  // Leaves the whole 260 to the method under test; any credit could pay a part and change the
  // expected sums.
  maya.credit = 0
  walletSheets.setUpApplePay()
  await Promise.all([services.stores.list(), services.latestOrder.refreshLatestOrder(-1)])
  services.cart.fillCart({ storeId: 12, lines: [aLine({ menuItemLevelId: 120_031 })] })
  const screen = await openPayScreen(services)
  await services.phoneWallet.check(screen.payer.store)
  const press = async (method: string) => {
    await pay(services, screen.payer, method)
    await settled()
  }
  /** Payments, and the orders that came of them. */
  const result = () => [
    backend.site.statement.payments.map(({ amount, by }) => `${by}: ${amount}`),
    screen.ends.length,
    screen.payer.paying,
  ]
  return {
    ...phone,
    ...screen,
    maya,
    press,
    result,
    said: () => shown.splice(0).map(({ message }) => message),
  }
}

it('charges a saved card once for ten taps, and tells the log nothing of it', async () => {
  const { backend, press, result } = await start()
  // All ten presses start before the first is awaited, so they overlap. The final `true` in the
  // result means that the screen stays busy after a success.
  await Promise.all(Array.from({ length: 10 }, () => press('pm_maya_visa')))
  expect(result()).toEqual([['visa 4242: 260'], 1, true])
  // Proves that the log has entries about the purchase; an empty log would pass the next check,
  // too.
  expect(JSON.stringify(backend.site.actions)).toContain('Purchase Attempt type')
  expect(JSON.stringify(backend.site.actions)).not.toContain('pm_maya')
})

test.each([
  ['agrees', true, [['visa 0003: 260'], 1, true], []],
  ['refuses', false, [[], 0, false], ['Not you']],
] as const)('a bank that asks and then %s', async (_how, agrees, ends, words) => {
  const { backend, cards, maya, press, result, said } = await start()
  const [card] = maya.cards.card as NestedCard[]
  card!.card.last4 = cardsToTry.asked
  const library = await cards.open('')
  cards.open = async () => ({
    ...library,
    handleCardPayment: async (secret) => {
      // A bank that refuses never reaches `confirm`, so no payment arises, and the error's own
      // words are what people read.
      const paid = agrees && backend.site.cardProvider.confirm(secret)
      return paid && 'id' in paid ? { paymentIntent: paid } : { error: { message: 'Not you' } }
    },
  })
  await press('pm_maya_visa')
  expect([result(), said()]).toEqual([ends, words])
})

it('no longer offers a card once it was refused because it has gone', async () => {
  const { maya, press, result, said, services } = await start()
  // The phone has to know both cards before the backend drops the first, or there would be no
  // outdated card to press.
  await services.savedCards.refreshAll()
  maya.cards.card!.shift()
  await press('pm_maya_visa')
  expect([result(), said()]).toEqual([[[], 0, false], ['This card is no longer saved']])
  expect(services.savedCards.state.STRIPE.map(({ id }) => id)).toEqual(['pm_maya_mastercard'])
})

it('lets the bank ask although the first answer was lost', async () => {
  // Comes before `start`, so that timers set while the phone starts are faked as well.
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] })
  const { backend, cards, maya, press, result } = await start()
  const [card] = maya.cards.card as NestedCard[]
  card!.card.last4 = cardsToTry.asked
  const library = await cards.open('')
  cards.open = async () => ({
    ...library,
    handleCardPayment: async (secret) => ({
      paymentIntent: backend.site.cardProvider.confirm(secret) as { id: string },
    }),
  })
  backend.faults.set('/trade/add', { kind: 'offline' })
  // Not awaited: this press waits for time that passes only in the next step.
  void press('pm_maya_visa')
  await passTime(25_000)
  backend.faults.clear()
  await press('pm_maya_visa')
  vi.useRealTimers()
  expect(result()).toEqual([['visa 0003: 260'], 1, true])
})

it('opens the phone’s sheet with what is left to pay, and closes it with the outcome', async () => {
  const { backend, press, result, said, walletSheets } = await start()
  walletSheets.paid.push(new Error('closed'))
  await press('applePay')
  expect([result(), said()]).toEqual([[[], 0, false], ['Payment authentication failed']])
  // Holds for one payment: the press after it succeeds without a reset.
  backend.site.mishap.next = 'refused'
  await press('applePay')
  // A single `failure`: the sheet that was closed in the first press added no outcome.
  expect([result(), said(), walletSheets.completed]).toEqual([
    [[], 0, false],
    ['Your bank has refused the payment'],
    ['failure'],
  ])
  await press('applePay')
  expect([result(), walletSheets.completed]).toEqual([
    [['Apple Pay: 260'], 1, true],
    ['failure', 'success'],
  ])
  // The sheet takes whole currency units, so 260 becomes 2.6.
  expect(walletSheets.requests.at(-1)).toMatchObject({
    items: [{ label: 'Total', amount: 2.6 }, { amount: 2.6 }],
  })
})

it('frees the button whatever goes wrong with the sheet', async () => {
  const { press, result, said } = await start()
  // `charge` returns a function that takes the purchase, so the mock fails in that second call.
  vi.spyOn(stripe, 'charge').mockReturnValueOnce(() => Promise.reject(new Error('gone')))
  // The press may reject here; swallowing that lets the test look at the button afterwards.
  await press('applePay').catch(() => {})
  expect([result(), said()]).toEqual([[[], 0, false], []])
})

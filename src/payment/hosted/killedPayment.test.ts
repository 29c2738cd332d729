/*
 * Plays payments that are cut short when the app dies, and checks that money is taken once at most
 * and that the order or credit isn't silently lost. An app is started on a scripted disk over a
 * line that can be cut, and the money is then given at the test site, whether or not that app
 * still lives. The sweeping tests move the point of death one step later with each pass, then
 * start a second app from a copy of the first one's disk. The backend outlives both apps, so its
 * payments are counted across them.
 */
import { afterEach, beforeEach, expect, it, test, vi } from 'vitest'
import { endHostedPayment } from '../../../backend/orders/hostedPayments'
import type { TestBackend } from '../../../testing/backend'
import { settled, wait } from '../../../testing/clock'
import { arrive, chooseLunch, resultOf, siteOf } from '../../../testing/lunch'
import { openPayScreen } from '../../../testing/payScreen'
import { startPhone } from '../../../testing/phone'
import { dieAtWrite, weakLine } from '../../../testing/weakLine'
import { personAt } from '../../../testing/people'
import { takeUpBasket } from '../../ordering/cart/takeUpBasket'
import { scriptedDisk, type ScriptedDisk } from '../../platform/scripted/disk'
import { Lifetime } from '../../foundation/screens/Lifetime'
import { pay } from '../orders/pay'

// Only the clock and the timers named here are faked. Microtasks and setImmediate stay real, so
// promises still move on while the fake clock stands.
beforeEach(() =>
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] }),
)
afterEach(() => void vi.useRealTimers())

async function openApp(backend: TestBackend, storeId: number, disk: ScriptedDisk) {
  const { backend: mortal, line } = weakLine(backend)
  const phone = await startPhone(mortal, disk)
  const { customer, loading, storage } = phone.services
  // An app started from a copied disk may hold a token already, and then goes on with that session
  // instead of beginning another.
  if (!(await storage.getLocalToken())) await storage.setLocalToken('session-of-maya')
  for (const step of ['drawn', 'open'] as const) loading.reach(step)
  await customer.retrieve()
  await arrive(phone)
  await takeUpBasket(phone.services, storeId, 'any')
  return { ...phone, line }
}
type App = Awaited<ReturnType<typeof openApp>>

/** Pays wherever money is asked for, on a page or by a plugin. */
async function giveMoney({ site }: TestBackend, { browser, paymentKits }: App): Promise<void> {
  const page = browser.opened.at(-1)
  const request = paymentKits.opened.at(-1) as Record<string, never> | undefined
  const { consumerData, order_id, reference } = request ?? {}
  const id = page
    ? new URL(page, 'https://site.test').searchParams.get('of')
    : ((consumerData as { txnId: string } | undefined)?.txnId ?? order_id ?? reference)
  // Nothing was opened: the app died before it came to that, or the method needs neither page nor
  // plugin.
  if (!id) return
  await endHostedPayment(site, id, 'paid')
  if (consumerData) paymentKits.answer({ msg: '0300|success' })
  else if (reference) paymentKits.answer('Authorised')
  else if (order_id) {
    const data = { razorpay_payment_id: `pay-${id}`, razorpay_order_id: id, razorpay_signature: 'played' }
    paymentKits.answer({ event: 'payment.success', data })
  }
}

const card = { id: 41, brand: 'visa', last4: '4242', endDate: '1231' }

/** Each of these ways has another source that tells how the payment has ended. */
test.each([
  ['worldline', 221],
  ['applePay', 241],
  ['41', 211],
] as const)('%s at %i pays lunch once, whenever the app is killed', async (method, storeId) => {
  // The first way ends the app by a count of requests, the second by a count of writes to disk, so
  // a death can fall on either side of both.
  const kills: ((phone: App, at: number) => void)[] = [
    ({ line }, at) => Object.assign(line, { requestsLeft: at, diesLate: true }),
    dieAtWrite,
  ]
  for (const [nth, kill] of kills.entries())
    for (let at = 0, isOver = false; !isOver; at += 1) {
      const backend = siteOf(storeId, { nets: [card], worldlineswiss: [card] })
      let phone = await openApp(backend, storeId, scriptedDisk())
      const press = async (prepare = () => {}) => {
        const screen = await openPayScreen(phone.services)
        // Runs once the pay screen is open, so that the count covers the payment and not the start
        // of the app.
        prepare()
        void pay(phone.services, screen.payer, method)
        await settled()
        await giveMoney(backend, phone)
        await wait(30_000)
        screen.life.end()
      }
      await chooseLunch(phone.services, storeId)
      // The next app knows of this basket only by what was kept, so it is saved before any kill is
      // set.
      phone.services.cart.saveIncompleteCart()
      await settled()
      await press(() => {
        // No count of writes reaches Infinity, so in the round that counts requests no write ends
        // the app.
        dieAtWrite(phone, Infinity)
        kill(phone, at)
      })
      // Still alive means that the limit lay beyond the last step, and the sweep can stop after
      // this pass.
      isOver = phone.line.isAlive
      // The last steps may still be to come on a slow machine.
      phone.line.isAlive = false
      // The copy of the map keeps late writes of the old app away from the new one.
      phone = await openApp(backend, storeId, scriptedDisk(new Map(phone.disk.values)))
      if (phone.services.cart.state.lines.length) await press()
      // People are asked before they pay again, where only the dead app knew of the payment. Here they don't.
      const isAsked = phone.shown.some(({ message }) => message.startsWith('You may have paid here already'))
      const [paid, orders] = resultOf(backend, storeId)
      // The round and the step are compared with themselves only to show in a failure where the
      // app died.
      expect([nth, at, paid! <= 1, orders]).toEqual([nth, at, true, isAsked ? 0 : 1])
    }
})

it('pays once for a basket that is open in two tabs', async () => {
  const backend = siteOf(241, { worldlineswiss: [card] })
  // Both apps share this one disk, not copies of it, as tabs do.
  const disk = scriptedDisk()
  const first = await openApp(backend, 241, disk)
  await chooseLunch(first.services, 241)
  first.services.cart.saveIncompleteCart()
  await settled()
  const second = await openApp(backend, 241, disk)
  // Both screens are open before either pays, so the second begins without knowing of the first
  // one's order.
  const tills = await Promise.all([openPayScreen(first.services), openPayScreen(second.services)])
  for (const [at, { services }] of [first, second].entries()) {
    await pay(services, tills[at]!.payer, '41')
    await settled()
  }
  expect(resultOf(backend, 241)).toEqual([1, 1])
  expect(second.shown).toMatchObject([{ message: expect.stringContaining('ordered already') as string }])
})

it('shows what was paid on the page of an app that was killed, once people are back from there', async () => {
  const backend = siteOf(31)
  const killed = await openApp(backend, 31, scriptedDisk())
  await chooseLunch(killed.services, 31)
  killed.services.cart.saveIncompleteCart()
  await pay(killed.services, (await openPayScreen(killed.services)).payer, 'multisafepay')
  killed.line.isAlive = false
  const next = await openApp(backend, 31, scriptedDisk(new Map(killed.disk.values)))
  const { ends, payer } = await openPayScreen(next.services)
  await payer.resume()
  // The page was opened by the killed app, so its address is found only in that app's browser.
  await giveMoney(backend, killed)
  next.lifecycle.resume()
  await settled()
  expect([ends.length, resultOf(backend, 31)]).toEqual([1, [1, 1]])
})

test.each([
  ['worldline', 221],
  ['41', 211],
] as const)('%s at %i tops up once, or people hear why not', async (method, storeId) => {
  for (let at = 0, isOver = false; !isOver; at += 1) {
    const backend = siteOf(storeId, { nets: [card] })
    let phone = await openApp(backend, storeId, scriptedDisk())
    dieAtWrite(phone, at)
    const [store] = phone.services.stores.getStores()
    const what = { amount: 1500, method, store: store!, buys: 'credit', life: new Lifetime() } as const
    // Not awaited, since an app that dies midway may never answer.
    void phone.services.topUps.buy(what)
    await settled()
    await giveMoney(backend, phone)
    await wait(30_000)
    isOver = phone.line.isAlive
    phone.line.isAlive = false
    phone = await openApp(backend, storeId, scriptedDisk(new Map(phone.disk.values)))
    await phone.services.topUps.resume()
    // The second call must change nothing: a payment that was credited by the first would
    // otherwise count twice.
    await phone.services.topUps.resume()
    const { credit } = personAt(backend.site, 'Maya')
    const paid = backend.site.statement.payments.length
    // One payment must give a credit of 1500, and none a credit of 0. Any other sum passes only if
    // exactly one message was shown.
    expect([at, paid <= 1, credit === paid * 1500 || phone.shown.length === 1]).toEqual([at, true, true])
  }
})

/*
 * Taps a past order at the landing screen, pays on the sheet that opens, and looks at what the
 * backend has placed and where the app has gone. The helper `atLanding` signs in, loads what the
 * tap needs and hands back the tools for it. It calls `openExpressCheckout` directly, without the
 * buttons' own guard against double taps.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { startBackend } from '../../testing/backend'
import { passTime, settled } from '../../testing/clock'
import { startSignedIn } from '../../testing/phone'
import { at } from '../../testing/times'
import { Lifetime } from '../foundation/screens/lifetime'
import { pay } from '../payment/orders/pay'
import type { ExpressCtrl } from './ExpressCtrl'
import { openExpressCheckout } from './openExpressCheckout'

beforeEach(() => void vi.useFakeTimers({ now: at('10:03'), toFake: ['Date', 'setTimeout', 'clearTimeout'] }))
afterEach(() => void vi.useRealTimers())

/** Maya is at the landing screen, with her last lunches. */
async function atLanding(backend = startBackend(), who = 'session-of-maya') {
  const phone = await startSignedIn(who, backend)
  const { services } = phone
  await Promise.all([services.stores.list(), services.buildings.list(), services.orders.lastTenOrders()])
  const life = new Lifetime()
  // Any navigation ends the landing screen's lifetime, and `openExpressCheckout` passes that end
  // on to the sheet.
  life.onEnd(services.navigation.onChange(() => life.end()))
  let close = () => {}
  /** Opens the sheet, and gives what it shows. */
  const tap = async (place = 0) => {
    const order = services.orders.getLastFewOrders()[place]!
    const taken = await openExpressCheckout(services, life, order)
    if (!taken) return null
    // Until then, it stays open.
    phone.answers.push(new Promise<void>((resolve) => (close = resolve)))
    // Not awaited: `show` resolves when the sheet is closed, which happens through `close` or the
    // sheet's own end. Waiting here would keep the test from ever reaching the controller.
    void taken.show()
    await passTime(300)
    return phone.opened.at(-1)!.props.ctrl as ExpressCtrl
  }
  const press = async (
    ctrl: ExpressCtrl,
    method = ctrl.methods.isOpen ? ctrl.methods.chosen!.id : 'none',
  ) => {
    await pay(services, ctrl.payer, method)
    await settled()
  }
  const placed = () => backend.site.trades.of(101)
  return { ...phone, close: () => close(), life, placed, press, tap }
}

it('orders the usual: the first time, the outlet’s own counter, paid as always', async () => {
  const { placed, press, services, tap } = await atLanding()
  // Maya has earlier orders, so the test compares counts instead of expecting a single trade.
  const before = placed().length
  const ctrl = (await tap())!
  expect(ctrl.time.text).toMatch(/^ASAP/)
  expect(ctrl.place.point.text).toBe('Level 2 counter')
  expect([ctrl.payer.blocked, ctrl.payer.screen.step]).toEqual([null, null])
  await press(ctrl)
  expect(placed().length).toBe(before + 1)
  expect(services.navigation.current).toMatchObject({
    name: 'app.latest-order',
    params: { orderId: placed()[0]!.id },
  })
})

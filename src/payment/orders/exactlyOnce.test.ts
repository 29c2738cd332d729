import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { startBackend, type TestBackend } from '../../../testing/backend'
import { aLine } from '../../../testing/cart'
import { settled } from '../../../testing/clock'
import { openPayScreen } from '../../../testing/payScreen'
import { startPhone } from '../../../testing/phone'
import { dieAtWrite, weakLine } from '../../../testing/weakLine'
import { scriptedDisk, type ScriptedDisk } from '../../platform/scripted/disk'
import { takeUpBasket } from '../../ordering/cart/takeUpBasket'
import { pay } from './pay'

beforeEach(() => vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] }))
afterEach(() => void vi.useRealTimers())

const COFFEE = 12
const AMERICANO = 120_031
const LUNCHES = 6

/** Numbers from 0 to below 1, always the same for the same seed. */
function dice(seed: number) {
  let state = seed
  return () => {
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4_294_967_296
  }
}

async function pass(seconds: number): Promise<void> {
  await settled()
  for (let step = 0; step < seconds * 2; step += 1) {
    vi.advanceTimersByTime(500)
    await settled()
  }
}

/** The answer; null when nobody answers. */
async function answerOf<Answer>(asked: Promise<Answer>): Promise<Answer | null> {
  const heard: (Answer | null)[] = []
  void asked.then(
    (answer) => heard.push(answer),
    () => heard.push(null),
  )
  while (!heard.length) await pass(1)
  return heard[0]!
}

async function untilAnswered(ask: () => Promise<object | null>): Promise<void> {
  while (!(await answerOf(ask()))) await pass(1)
}

async function openApp(backend: TestBackend, disk: ScriptedDisk, roll: () => number) {
  const { backend: weak, line } = weakLine(backend, roll)
  const phone = await startPhone(weak, disk)
  const { customer, loading, offlineOrders, storage, stores } = phone.services
  if (!(await storage.getLocalToken())) await storage.setLocalToken('session-of-maya')
  for (const step of ['drawn', 'open'] as const) loading.reach(step)
  await untilAnswered(() => customer.retrieve())
  await untilAnswered(() => stores.list())
  offlineOrders.followConnection()
  await takeUpBasket(phone.services, COFFEE, 'any')
  return { ...phone, line, screen: null as Awaited<ReturnType<typeof openPayScreen>> | null }
}

/** A customer who orders one lunch after the other, taps again and again, and kills the app when it takes too long. */
async function orderLunches(backend: TestBackend, roll: () => number): Promise<void> {
  let phone = await openApp(backend, scriptedDisk(), roll)
  const kill = async () => {
    phone.line.isAlive = false
    phone.screen?.life.end()
    phone = await openApp(backend, scriptedDisk(new Map(phone.disk.values)), roll)
  }
  const isOpen = () => phone.services.cart.state.lines.length > 0
  const press = async () => {
    const { services } = phone
    if (!phone.screen || phone.screen.payer.blocked) phone.screen = await answerOf(openPayScreen(services))
    if (phone.screen) void pay(services, phone.screen.payer, 'none')
  }
  for (let lunch = 1; lunch <= LUNCHES; lunch += 1) {
    const { cart } = phone.services
    cart.fillCart({
      storeId: COFFEE,
      lines: [aLine({ menuItemLevelId: AMERICANO, comments: `Lunch ${lunch}.` })],
    })
    cart.saveIncompleteCart()
    await settled()
    while (isOpen()) {
      const luck = roll()
      if (luck < 0.15) await kill()
      else if (luck < 0.25) phone.network.switchTo(!phone.network.isOnline())
      else await press()
      await pass(Math.ceil(roll() * 20))
    }
  }
  // The network is good at last.
  phone.line.isWeak = false
  phone.network.switchTo(false)
  phone.network.switchTo(true)
  await pass(180)
}

/** Seeds with which an order was once lost or doubled. */
it.each([25, 40, 86, 304])(
  'places each basket once, whatever the line and the phone do: %i',
  async (seed) => {
    const backend = startBackend()
    backend.site.accounts.find(({ customer }) => customer.id === 101)!.credit = 1_000_000
    await orderLunches(backend, dice(seed))
    const dishes = backend.site.trades
      .of(101)
      .filter(({ storeId }) => storeId === COFFEE)
      .map(({ tradeItems }) => tradeItems[0]?.comments ?? '')
    expect(dishes.toSorted((a, b) => a.localeCompare(b))).toEqual(
      Array.from({ length: LUNCHES }, (_, at) => `Lunch ${at + 1}.`),
    )
  },
)

it.each<[moment: string, die: (phone: Awaited<ReturnType<typeof openApp>>, at: number) => unknown]>([
  ['request, just as it leaves', ({ line }, at) => Object.assign(line, { requestsLeft: at })],
  [
    'request, just as it arrives',
    ({ line }, at) => Object.assign(line, { requestsLeft: at, diesLate: true }),
  ],
  ['write to its disk', dieAtWrite],
  [
    'write to its disk, without a network',
    (phone, at) => {
      phone.network.switchTo(false)
      dieAtWrite(phone, at)
    },
  ],
])('places one order when the app is killed at any %s', async (_moment, die) => {
  let kills = 0
  for (let at = 0, isOver = false; !isOver; at += 1) {
    const backend = startBackend()
    const before = backend.site.trades.of(101).length
    let phone = await openApp(backend, scriptedDisk(), () => 1)
    const press = async (prepare = () => {}) => {
      const screen = await openPayScreen(phone.services)
      prepare()
      void pay(phone.services, screen.payer, 'none')
      await pass(30)
      screen.life.end()
    }
    const { cart } = phone.services
    cart.fillCart({ storeId: COFFEE, lines: [aLine({ menuItemLevelId: AMERICANO })] })
    cart.saveIncompleteCart()
    await press(() => die(phone, at))
    isOver = phone.line.isAlive
    if (!isOver) kills += 1
    phone = await openApp(backend, scriptedDisk(new Map(phone.disk.values)), () => 1)
    if (phone.services.cart.state.lines.length) await press()
    await pass(30)
    const orders = backend.site.trades.of(101).length - before
    expect([at, phone.services.cart.state.lines, orders]).toEqual([at, [], 1])
  }
  expect(kills).toBeGreaterThan(1)
})

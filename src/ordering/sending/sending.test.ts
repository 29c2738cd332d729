import { expect, onTestFinished, test, vi } from 'vitest'
import { aLine } from '../../../testing/cart'
import { startPhone, startSignedIn } from '../../../testing/phone'
import type { TestBackend } from '../../../testing/backend'
import { ORDER_STATE } from '../../orders/records/orderStates'
import { generateLocalSnapshot } from './sentRequest'
import type { TradeRequest } from '../request/tradeRequest'

/** A dish of Corner Coffee. */
const americano = 120_031
const paidByCard = { token: 'pm_maya_visa' }

const order = (more: object = {}) =>
  ({
    cart: [aLine({ menuItemLevelId: americano, selectedTime: Date.UTC(2027, 0, 5, 13) })],
    storeId: 12,
    type: 7,
    requestedCompletionTime: 0,
    meetingRoomId: null,
    ...paidByCard,
    ...more,
  }) as object as TradeRequest & { cartPrice: number }

const changeCart = ({ services }: Phone, quantityChange: number) =>
  services.quantityChanges
    .getQuantityChangeMap()
    .push({ menuItemLevelId: americano, quantityChange, timeStamp: 0 })
const reported = ({ services }: Phone) =>
  services.quantityChanges.getQuantityChangeMap().map(({ quantityChange }) => quantityChange)

type Phone = Awaited<ReturnType<typeof startSignedIn>>

/** Maya’s phone, which has been online before. */
async function start(backend?: TestBackend, kept: Phone['disk']['values'] = new Map()): Promise<Phone> {
  const phone = await startSignedIn('session-of-maya', backend)
  for (const [key, value] of kept) await phone.disk.set(key, value)
  phone.services.offlineOrders.followConnection()
  return phone
}

async function offline(backend?: TestBackend) {
  const phone = await start(backend)
  await phone.services.offlineOrders.catchUp()
  await vi.waitFor(() => expect(phone.disk.values.has('offlineCredential')).toBe(true))
  phone.network.switchTo(false)
  return phone
}

test('one order leaves at a time, and reports what was changed up to then', async () => {
  const phone = await start()
  const { backend, services } = phone
  changeCart(phone, 2)
  const first = services.orderSending.addOrder(order(), 300)
  const second = [
    services.orderSending.addOrder(order(), 300),
    services.orderSending.saveHospitalityOrder(order()),
  ]
  for (const refused of second) await expect(refused).rejects.toBe('Another order is already being submitted')
  changeCart(phone, 5)
  expect(await first).toMatchObject({ successful: true, trade: { storeId: 12, mealDeals: [] } })
  expect(reported(phone)).toEqual([5])
  const sent = (await backend.requestsTo('/trade/add').at(-1)!.json()) as object
  expect(sent).toMatchObject({
    quantityChangeMap: [{ quantityChange: 2 }],
    cart: [{ modifiers: {}, selectedTime: '2027-01-05T13:00:00.000Z' }],
  })
  expect(JSON.stringify(sent)).not.toMatch(/unitPrice|selectedItemTotalPrice|"id"/)

  expect(await services.orderSending.addOrder(order({ cart: [] }), 0)).toMatchObject({ successful: false })
  backend.faults.set('/trade/add', { kind: 'refused', status: 500, body: { message: 'no' } })
  await expect(services.orderSending.addOrder(order(), 300)).rejects.toEqual({ message: 'no' })
  expect(reported(phone)).toEqual([5])
})

test('an order that was placed without a network survives a kill, and is placed once', async () => {
  const phone = await offline()
  const { backend, services } = phone
  const before = backend.site.trades.of(101).length
  const given = vi.spyOn(phone.cloud, 'set')
  changeCart(phone, 1)
  const reply = await services.orderSending.addOrder(order(), 300)
  const id = String(reply.trade!.id)
  expect(reply).toMatchObject({
    successful: true,
    trade: { customerFirstName: 'Maya', tradeItems: [{ quantity: 1 }] },
  })
  expect(reported(phone)).toEqual([])
  // The cloud's client would send the order hours later, and nobody could stop it there.
  expect(given).not.toHaveBeenCalled()
  // The cloud's client loses what it was given when the app is killed.
  given.mockReturnValueOnce(new Promise(() => {}))
  phone.network.switchTo(true)
  await vi.waitFor(() => expect(given).toHaveBeenCalled())

  const later = await start(backend, phone.disk.values)
  const { offlineOrders } = later.services
  expect(await offlineOrders.getOfflineOrders()).toMatchObject([{ offlineOrderId: id, totalPrice: 300 }])
  const handedOver = vi.spyOn(later.cloud, 'set')
  later.network.switchTo(false)
  later.network.switchTo(true)
  await vi.waitFor(() => expect(backend.site.trades.of(101)).toHaveLength(before + 1))
  const [path, document] = handedOver.mock.calls.find(([to]) => to.startsWith('offlineTrades/'))!
  expect([path, document]).toMatchObject([
    `offlineTrades/${id}`,
    { data: { orderDetails: { offlineId: id } } },
  ])
  expect(JSON.stringify(document)).not.toMatch(/session-of-maya|X-Auth-Token/)
  await vi.waitFor(async () => {
    await offlineOrders.catchUp()
    expect(await offlineOrders.getOfflineOrders()).toEqual([])
  })
  expect(backend.site.trades.of(101)).toHaveLength(before + 1)
})

test.each(['', 'session-of-noor'])(
  'a waiting order outlasts its owner’s sign-out; then signed in: %o',
  async (next) => {
    const phone = await offline()
    const { backend } = phone
    const before = backend.site.trades.of(101).length
    await phone.services.orderSending.addOrder(order(), 300)
    await phone.services.session.endSession('menu')
    await vi.waitFor(() => expect([...phone.disk.values.keys()]).toEqual(['offlineOrders']))

    const { customer, offlineOrders, storage } = (await startPhone(backend, phone.disk)).services
    if (next) await storage.setLocalToken(next)
    if (next) await customer.retrieve()
    expect(await offlineOrders.getOfflineOrders()).toEqual([])
    await offlineOrders.catchUp()
    await vi.waitFor(async () => expect(await storage.getCustomData('offlineOrders')).toEqual([]))
    expect(backend.site.trades.of(101)).toHaveLength(before + 1)
  },
)

test.each<[answer: string | null, orders: number, left: number]>([
  ['Order it now', 1, 0],
  ['Don’t order it', 0, 0],
  [null, 0, 1],
])('an order whose time has passed asks its owner first: %s', async (answer, orders, left) => {
  vi.useFakeTimers({ toFake: ['Date'] })
  onTestFinished(() => void vi.useRealTimers())
  const phone = await offline()
  const { answers, backend, network, services, shown } = phone
  const before = backend.site.trades.of(101).length
  const requestedCompletionTime = Date.now() + 900_000
  await services.orderSending.addOrder(order({ requestedCompletionTime }), 300)
  vi.setSystemTime(requestedCompletionTime + 1_000)
  if (answer) answers.push(answer)
  network.switchTo(true)
  await vi.waitFor(() => expect(shown).toHaveLength(1))
  await vi.waitFor(async () => {
    await services.offlineOrders.catchUp()
    expect(await services.offlineOrders.getOfflineOrders()).toHaveLength(left)
  })
  expect(backend.site.trades.of(101).length - before).toBe(orders)
  expect(shown[0]!.message).toMatch(/^Your order for \d\d:\d\d .* has waited/)
})

test.each<[string, (phone: Phone) => unknown]>([
  [
    'whose store fails without a word',
    ({ disk }) => vi.spyOn(disk, 'set').mockRejectedValue(new Error('full')),
  ],
  ['that was never online', ({ services }) => services.storage.removeData('offlineCredential')],
  [
    'whose credential has run out',
    ({ services }) => services.storage.setCustomData('offlineCredential', { credential: 'x', validUntil: 1 }),
  ],
])('a phone %s promises no order', async (_case, prepare) => {
  const phone = await offline()
  await prepare(phone)
  changeCart(phone, 1)
  await expect(phone.services.orderSending.addOrder(order(), 300)).rejects.toBe(false)
  expect(await phone.services.offlineOrders.getOfflineOrders()).toEqual([])
  expect(reported(phone)).toEqual([1])
})

test('an order for an event is saved, changed and cancelled', async () => {
  const { backend, services } = await start()
  const { orderSending } = services
  const ofMaya = () => backend.site.trades.of(101)
  const saved = await orderSending.saveHospitalityOrder(order({ type: 4 }))
  expect(saved).toMatchObject({ success: true, trade: { id: ofMaya()[0]!.id, type: 4 } })
  const [line] = order().cart
  const more = order({ type: 4, cart: [{ ...line, quantity: 3 }] })
  expect(await orderSending.editHospitalitySavedOrder(saved.trade!.id, more)).toMatchObject({ success: true })
  const [changed] = ofMaya()
  expect(changed).toMatchObject({ tradeItems: [{ quantity: 3 }] })
  await orderSending.editHospitalitySavedOrder(changed!.id, null)
  expect(ofMaya()[0]).toMatchObject({ id: changed!.id, state: ORDER_STATE.cancelled })
})

test('two attempts to order the same look the same', () => {
  const [line] = order().cart
  const snapshot = (fields: object) => generateLocalSnapshot(order({ cart: [{ ...line, ...fields }] }))
  expect(snapshot({ id: 'x', unitPrice: 5, selectedItemTotalPrice: 9 })).toBe(snapshot({}))
  expect(snapshot({ quantity: 2 })).not.toBe(snapshot({}))
  expect(generateLocalSnapshot(null)).toBe('')
})

import { beforeEach, describe, expect, test, vi } from 'vitest'
import { ORDER_TYPE } from '../../src/catalogue/records/orderTypes'
import type { OrderLists } from '../../src/orders/latest/KnownOrdersService'
import { ORDER_STATE } from '../../src/orders/records/orderStates'
import { completeTrade } from '../../src/orders/tracking/completeTrade'
import { getStage } from '../../src/orders/tracking/stage'
import { createBackend, type Backend } from '../app'
import { itemNamed } from '../site/offers'
import { orderKinds } from '../site/orderKinds'
import { accountOf } from '../site/Sessions'
import { settleHostedPayment } from './hostedPayments'
import { placeOrder, type OrderReply } from './placeOrder'
import type { OrderRequest } from './request'
import { nextSteps } from './steps'

let backend: Backend
beforeEach(() => (backend = createBackend()))

async function ask<Reply = OrderReply>(path: string, record?: object): Promise<Reply> {
  const how = record ? { method: 'POST', body: JSON.stringify(record) } : {}
  const headers = { 'X-Auth-Token': 'session-of-maya' }
  return (await (await backend.fetch(`https://site.test${path}`, { headers, ...how })).json()) as Reply
}

const maya = () => accountOf(backend.site, 'session-of-maya')!
const ordersOfMaya = () => backend.site.trades.of(101)
const levelOf = (storeId: number, dish: string) =>
  itemNamed(backend.site.menus, storeId, dish).menuItemLevels[0]!

const order = (storeId: number, dish: string, quantity: number, more: OrderRequest = {}): OrderRequest => ({
  storeId,
  type: 7,
  style: 1,
  cart: [{ menuItemLevelId: levelOf(storeId, dish).id, quantity }],
  token: 'pm_maya_visa',
  ...more,
})

test('people read their own language on an order, and the kitchen reads its own', async () => {
  maya().customer.preferredLanguage = 'fr'
  await ask('/trade/add', order(11, 'Garden bowl', 1))
  const [line] = ordersOfMaya()[0]!.tradeItems
  expect(line).toMatchObject({ description: '1 Bol du jardin', descriptionForMerchant: '1 Garden bowl' })
})

test('one attempt makes one order, however often it is sent', async () => {
  const before = ordersOfMaya().length
  const tacos = order(13, 'Pulled pork tacos', 2, { uuid: '1a2b3c4d' })
  const first = await ask('/trade/add', tacos)
  const again = await ask('/trade/add', tacos)
  expect(first).toMatchObject({
    successful: true,
    // The total has a tenth taken off, and the fee added.
    trade: {
      storeId: 13,
      state: 1,
      amountCharged: 1452,
      tradeItems: [{ description: '2 Pulled pork tacos' }],
    },
  })
  expect(again.trade?.id).toBe(first.trade?.id)
  expect(levelOf(13, 'Pulled pork tacos').inventoryLevel).toBe(2)
  await ask('/trade/add', { ...tacos, uuid: '5e6f7a8b' })
  expect(ordersOfMaya()).toHaveLength(before + 2)
  expect(await backend.cloud.get(`trades/${first.trade!.id}`)).toMatchObject({ tradeJson: { state: 1 } })
})

test.each<[string, () => OrderRequest, string]>([
  ['nothing', () => ({ ...order(11, 'Garden bowl', 1), cart: [] }), 'There is nothing in this basket'],
  ['what is sold out', () => order(11, 'Soup of the day', 1), 'Soup of the day is no longer available'],
  [
    'a dish without its choice',
    () => {
      const { cart, ...bowl } = order(11, 'Garden bowl', 1)
      return { ...bowl, cart: [{ ...cart![0], modifierObjects: [{ modifierId: 1, quantity: 1 }] }] }
    },
    'Garden bowl is no longer available',
  ],
  ['more than there is', () => order(13, 'Pulled pork tacos', 5), 'Only 4 left of Pulled pork tacos'],
  ['too many drinks', () => order(12, 'Americano', 13), 'This is more than the outlet can make at that time'],
  ['too little', () => order(13, 'Skin-on fries', 1), 'The basket is below the outlet’s minimum'],
  [
    'a time that is over',
    () => order(12, 'Americano', 1, { requestedCompletionTime: 1 }),
    'The time you chose has passed',
  ],
  ['no way to pay', () => order(12, 'Americano', 1, { token: null }), 'Please choose how to pay'],
  [
    'credit that isn’t there',
    () => order(12, 'Americano', 9, { customerCredit: 1251 }),
    'Your credit has changed since',
  ],
  [
    'an allowance that is used up',
    () => order(12, 'Americano', 9, { creditAllowanceMap: { 1: 801 } }),
    'Your allowance has changed since',
  ],
  [
    'more than it costs',
    () => order(12, 'Americano', 1, { customerCredit: 300 }),
    'This would pay more than the order costs',
  ],
])('an order of %s is refused, and takes nothing', async (_what, request, message) => {
  const before = ordersOfMaya().length
  expect(await ask('/trade/add', request())).toEqual({ successful: false, message })
  expect(ordersOfMaya()).toHaveLength(before)
  expect(maya()).toMatchObject({ credit: 1250, allowances: [{ amountSpent: 0 }] })
})

test('an order can be lost on its way back, and is found again', async () => {
  backend.site.mishap.next = 'lost'
  const coffee = order(12, 'Americano', 1, { uuid: '9c8d7e6f' })
  await expect(ask('/trade/add', coffee)).rejects.toThrow()
  const latest = await ask<{ id: number }>('/trade/latest', { type: 7 })
  expect((await ask('/trade/add', coffee)).trade?.id).toBe(latest.id)
})

test('an order for another day leaves today’s the one that people follow', async () => {
  const [lunch] = ordersOfMaya()
  const requestedCompletionTime = Date.now() + 24 * 60 * 60_000
  await ask('/trade/add', order(12, 'Americano', 1, { requestedCompletionTime }))
  expect(ordersOfMaya()[0]).not.toBe(lunch)
  expect(await ask('/trade/latest', { type: -1 })).toMatchObject({ id: lunch!.id })
})

test('the card tops up the credit once an order leaves less of it than somebody wants to keep', async () => {
  await ask('/trade/add', order(12, 'Americano', 3, { customerCredit: 750 }))
  expect(maya().credit).toBe(500)
  await ask('/trade/add', order(12, 'Americano', 1, { customerCredit: 100 }))
  expect(maya().credit).toBe(1900)
  expect(backend.site.statement.payments).toContainEqual(
    expect.objectContaining({ what: 'Credit', amount: 1500 }),
  )
})

describe('what an order has taken', () => {
  const shared = { customerCredit: 240, creditAllowanceMap: { 1: 800 }, token: '' }
  const bowls = () => order(11, 'Garden bowl', 1, { ...shared, creditAllowanceMap: { 1: 400 } })

  test('comes back when it is cancelled, until the kitchen has begun', async () => {
    const { trade } = await ask('/trade/add', bowls())
    expect(trade).toMatchObject({ credit: 240, amountChargedToAllowance: 400, amountChargedToCustomer: 0 })
    expect(maya()).toMatchObject({ credit: 1010, allowances: [{ amountSpent: 400 }] })
    expect(await ask('/trade/cancel', { tradeId: trade!.id })).toMatchObject({
      successful: true,
      trade: { state: ORDER_STATE.cancelled, amountRefundedToCredit: 240 },
    })
    expect(maya()).toMatchObject({ credit: 1250, allowances: [{ amountSpent: 0 }] })
    expect(nextSteps(ordersOfMaya()[0]!)).toEqual([])
    expect(await ask('/trade/cancel', { tradeId: trade!.id })).toMatchObject({ successful: false })
    expect(maya().credit).toBe(1250)
  })

  test('comes back for an event, too, that was ordered on short notice and paid at once', async () => {
    const soon = { type: ORDER_TYPE.hospitality, requestedCompletionTime: Date.now() + 24 * 3_600_000 }
    const { trade } = await ask('/trade/add', order(53, 'Sandwich platter', 1, soon))
    const reply = await ask('/trade/cancel', { tradeId: trade!.id })
    expect(reply).toMatchObject({ successful: true })
  })

  test('pays for the order that takes its place, and a refused one changes nothing', async () => {
    const { trade } = await ask('/trade/add', order(12, 'Americano', 4, shared))
    const previousTradeId = trade!.id
    expect(await ask('/trade/add', order(12, 'Americano', 13, { previousTradeId }))).toMatchObject({
      successful: false,
    })
    expect(maya()).toMatchObject({ credit: 1010, allowances: [{ amountSpent: 800 }] })
    const changed = await ask(
      '/trade/add',
      order(12, 'Americano', 5, { ...shared, customerCredit: 500, previousTradeId }),
    )
    expect(changed.successful).toBe(true)
    expect(maya()).toMatchObject({ credit: 750, allowances: [{ amountSpent: 800 }] })
    const replaced = ordersOfMaya().find(({ id }) => id === previousTradeId)!
    expect([replaced.state, nextSteps(replaced)]).toEqual([ORDER_STATE.altered, []])
  })

  test('goes on paying when somebody orders less and chooses no card', async () => {
    const { trade } = await ask('/trade/add', order(12, 'Americano', 4, shared))
    const less = order(12, 'Americano', 2, {
      token: '',
      previousTradeId: trade!.id,
      amountAlreadyPaid: 1040,
    })
    expect(await ask('/trade/add', less)).toMatchObject({ successful: true, trade: { amountCharged: 520 } })
    expect(maya()).toMatchObject({ credit: 1250, allowances: [{ amountSpent: 520 }] })
  })
})

test('an order that is paid on another page is made when the provider says so', async () => {
  const status = () => ask<object>('/trade/getPaymentStatus?paymentId=PAY-7')
  const settle = (isPaid: boolean) => settleHostedPayment(backend.site, 'PAY-7', isPaid)
  const tea = order(12, 'Sencha green tea', 1, {
    token: 'externalPaymentUncaptured',
    paymentChargeId: 'PAY-7',
  })
  await ask('/trade/saveOrderDetail', { ...tea, paymentProviderId: 8 })
  expect(await status()).toEqual({ success: false })
  await settle(true)
  await settle(true)
  expect(await status()).toMatchObject({ success: true, paymentId: 'PAY-7', pspId: 8, successful: true })
  const { trade } = await ask('/trade/findByChargeId', { chargeId: 'PAY-7' })
  expect(trade?.id).toBe(ordersOfMaya()[0]!.id)

  await ask('/trade/saveOrderDetail', tea)
  await settle(false)
  expect(await status()).toMatchObject({ successful: false })
})

test('a reward pays for one coffee, and comes back with a cancelled order', async () => {
  const coffee = { redeemRewards: true, token: '' }
  const { trade } = await ask('/trade/add', order(12, 'Flat white', 1, coffee))
  expect(trade).toMatchObject({ amountCharged: 0, loyaltyRewards: 1 })
  expect(maya().customer.customerSegmentedLoyalties).toMatchObject([{ rewards: 0, points: 7 }])
  expect(await ask('/trade/add', order(12, 'Flat white', 1, coffee))).toMatchObject({ successful: false })
  await ask('/trade/cancel', { tradeId: trade!.id })
  expect(maya().customer.customerSegmentedLoyalties).toMatchObject([{ rewards: 1, points: 7 }])
})

test('a voucher pays for a dinner, whatever it costs, before the purse that is named after it', () => {
  const noor = accountOf(backend.site, 'session-of-noor')!
  const dinner = order(21, 'Chicken tikka', 1, {
    token: '',
    useTesselWallet: true,
    tesselWalletTenderIds: [72, 71],
  })
  const drink = { menuItemLevelId: levelOf(21, 'Banana smoothie').id, quantity: 1 }
  const reply = placeOrder(backend.site, noor, { ...dinner, cart: [...dinner.cart!, drink] })
  expect(reply).toMatchObject({ successful: true, trade: { amountCharged: 800, amountChargedToCustomer: 0 } })
  expect(noor.purses.map(({ balance }) => balance)).toEqual([2150, 3])
})

test('a badge and a campus card share a bill', async () => {
  const kai = accountOf(backend.site, 'session-of-kai')!
  const pay = {
    token: '',
    useTesselWallet: true,
    tesselWalletTenderIds: [73],
    useBadgePay: true,
    badgePayDetails: [{ storePaymentTenderId: 3, amount: 200 }],
  }
  const soup = { cart: [{ menuItemLevelId: levelOf(67, 'Crab roll').id, quantity: 1 }], storeId: 67 }
  const reply = placeOrder(backend.site, kai, { ...soup, ...pay })
  // The card pays 890 less the badge's share; the purse takes a tenth off its own.
  expect(reply).toMatchObject({ successful: true, trade: { tesselTenderList: 'Quay purse, Staff badge' } })
  expect([kai.purses[0]!.balance, kai.badges[0]!.amount]).toEqual([1500 - 601, 2300])
})

test('what a gift card takes off an order shows in its sums', () => {
  const { site } = backend
  site.redeemedGiftCards.set('gift', 500)
  const lunch = order(91, 'Barley risotto', 1, { token: '1601', paymentChargeMap: { gift: 450 } })
  const { trade } = placeOrder(site, accountOf(site, 'session-of-iris')!, lunch)
  const { amountCharged, amountDiscountedFromPromotions, totalMerchandiseValue } = trade!
  expect([totalMerchandiseValue, amountDiscountedFromPromotions, amountCharged]).toEqual([1000, 50, 950])
})

describe('the kitchen of the demonstration', () => {
  const press = (id: number | '', button: Record<string, string>) =>
    backend.fetch(`https://site.test/_demo/orders?of=101&order=${id}`, {
      method: 'POST',
      body: new URLSearchParams(button),
    })
  /** Presses these buttons for Maya's newest order, and gives what becomes of it. */
  async function after(kind: string, ...steps: string[]) {
    expect((await press('', { kind })).status, kind).toBe(302)
    const { id } = ordersOfMaya()[0]!
    for (const step of steps) {
      expect(nextSteps(ordersOfMaya()[0]!).map(({ text }) => text)).toContain(step)
      await press(id, { step })
    }
    return ordersOfMaya()[0]!
  }
  const cooked = ['The kitchen accepts it', 'It is ready']

  test.each(Object.keys(orderKinds))('cooks an order of the kind %s', async (kind) => {
    expect(await after(kind, ...cooked)).toMatchObject({ state: ORDER_STATE.done })
  })

  test('lists an order as under way until people have it', async () => {
    const isUnderWay = async () => {
      const { pendingTrades } = await ask<OrderLists>('/trade/fullListBreakdown', {})
      return pendingTrades.some(({ id }) => id === ordersOfMaya()[0]!.id)
    }
    const { id } = await after('now', ...cooked)
    expect(await isUnderWay()).toBe(true)
    backend.site.trades.change(id, { actualCompletionTime: Date.now() - 601_000 })
    expect(await isUnderWay()).toBe(false)
    const brought = await after('courier', ...cooked, 'The courier leaves')
    expect(await isUnderWay()).toBe(true)
    for (const step of ['The courier has arrived', 'It is handed over']) await press(brought.id, { step })
    expect(await isUnderWay()).toBe(false)
  })

  test('lets a courier ride, pause and arrive', async () => {
    const ride = ['The courier leaves', 'The courier rides on', 'The delivery pauses', 'The courier leaves']
    const brought = await after('courier', ...cooked, ...ride, 'The courier has arrived')
    const { latitude } = brought.deliveryJob!.delivery!.driver!
    expect(latitude).toBeGreaterThan(51.4499)
    expect(latitude).toBeLessThan(brought.deliveryDestination!.latitude)
    expect(getStage(completeTrade(brought))).toMatchObject({ stageNum: 3 })
  })

  test('opens a robot only where it has arrived', async () => {
    const open = async () => ask('/kiwi/toggleLid', { tradeId: ordersOfMaya()[0]!.id, action: 'open' })
    await after('robot', ...cooked, 'The courier leaves')
    expect(await open()).toEqual({ success: false })
    await press(ordersOfMaya()[0]!.id, { step: 'The courier has arrived' })
    expect(await open()).toEqual({ success: true })
  })

  test.each([[...cooked, 'The money comes back'], ['A dish has run out']])(
    'gives back what allowance, credit and card have paid: %s',
    async (...steps) => {
      expect(await after('shared', ...steps)).toMatchObject({
        amountRefunded: 340,
        amountRefundedToAllowance: 200,
        amountRefundedToCredit: 150,
      })
      expect(maya()).toMatchObject({ credit: 1250, allowances: [{ amountSpent: 0 }] })
    },
  )

  test('cancels for five minutes after it has accepted, and at the grill never', async () => {
    const { id } = await after('now', 'The kitchen accepts it')
    backend.site.trades.change(id, { responseTime: Date.now() - 301_000 })
    expect(await ask('/trade/cancel', { tradeId: id })).toMatchObject({ successful: false })
    backend.site.trades.change(id, { responseTime: Date.now() - 299_000 })
    expect(await ask('/trade/cancel', { tradeId: id })).toMatchObject({ successful: true })
    const grilled = await after('table')
    expect(await ask('/trade/cancel', { tradeId: grilled.id })).toMatchObject({ successful: false })
  })
})

describe('an order that was queued without a network', () => {
  const queue = (id: string, authToken: string, orderDetails: OrderRequest) =>
    backend.cloud.set(`offlineTrades/${id}`, { data: { authToken, orderDetails } })
  const synced = (ids: string) => ask<string[]>(`/trade/syncedOfflineId?offlineIds=${ids}`)

  test('is placed once, for the customer whose credential it carries', async () => {
    const { credential } = await ask<{ credential: string }>('/trade/offlineCredential')
    const before = ordersOfMaya().length
    const late = { requestedCompletionTime: Date.now() - 3_600_000 }
    await queue('one', credential, order(12, 'Americano', 1, late))
    await queue('stranger', 'session-of-maya', order(12, 'Americano', 1))
    await vi.waitFor(async () => expect(await synced('one,stranger')).toEqual(['one']))
    await queue('one', credential, order(12, 'Americano', 1))
    await vi.waitFor(async () => expect(await backend.cloud.get('offlineTrades/one')).toBe(null))
    // The order had arrived before the line broke.
    await ask('/trade/add', { ...order(12, 'Americano', 1), uuid: 'known' })
    await queue('two', credential, { ...order(12, 'Americano', 1), uuid: 'known' })
    await vi.waitFor(async () => expect(await synced('two')).toEqual(['two']))
    expect(ordersOfMaya()).toHaveLength(before + 2)
  })

  test('shows as failed when it can’t be made', async () => {
    const { credential } = await ask<{ credential: string }>('/trade/offlineCredential')
    await queue('gone', credential, order(11, 'Soup of the day', 1))
    await vi.waitFor(async () => expect(await synced('gone')).toEqual(['gone']))
    expect(ordersOfMaya()[0]).toMatchObject({
      state: ORDER_STATE.outOfStock,
      comments: 'Soup of the day is no longer available',
    })
  })
})

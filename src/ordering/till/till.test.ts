import { expect, onTestFinished, test, vi } from 'vitest'
import { passTime, settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'

const basket = {
  cartJson: JSON.stringify([
    { menuItemLevelId: 1101, quantity: 2, unitPrice: 300 },
    { menuItemLevelId: 1102, quantity: 1 },
  ]),
  storeId: 11,
  couponCode: 'LUNCH',
  tippingAmount: '50',
}

/** A phone at a till that hands over `basket`. */
async function atTheTill(handedOver: object = basket) {
  const phone = await startSignedIn()
  const { backend, services } = phone
  await services.stores.list()
  services.customerCode.setCustomerUuid('101_1')
  services.tillBasket.listen()
  backend.faults.set('/trade/retrieveEposTradeCart', {
    kind: 'malformed',
    body: JSON.stringify(handedOver),
  })
  vi.useFakeTimers({ toFake: ['setTimeout', 'setInterval', 'clearInterval'] })
  onTestFinished(() => void vi.useRealTimers())
  return { ...phone, till: services.tillBasket, screen: () => services.navigation.current }
}

const answerOfTill = 'customerEposCodes/101_1'

test('an order placed at the till opens a second later', async () => {
  const { backend, services, screen } = await atTheTill()
  services.customerCode.listenForEposCode()
  await backend.cloud.set(answerOfTill, { tradeId: 77 })
  await settled()
  expect(backend.site.actions.at(-1)).toMatchObject({ actionData: { tradeId: 77 } })
  await passTime(1_000)
  expect(screen()).toMatchObject({ name: 'app.latest-order', params: { orderId: 77 } })
})

test('the order of somebody who signs out at once stays closed', async () => {
  const { backend, services, screen } = await atTheTill()
  services.customerCode.listenForEposCode()
  await backend.cloud.set(answerOfTill, { tradeId: 77 })
  await settled()
  expect(backend.site.actions.at(-1)).toMatchObject({ actionData: { tradeId: 77 } })
  await services.session.endSession('menu')
  await passTime(1_000)
  expect(services.navigation.isLeaving).toBe(false)
  expect(screen()?.name).toBe('app.building-check-in-guest')
})

test('a basket that arrives twice fills the cart once and leads to the checkout', async () => {
  const { backend, services, till, screen } = await atTheTill()
  const { cart, events, orderType } = services
  orderType.setOrderType(3)
  events.emit('tillBasket', { qrCode: 'B-1' })
  await till.open('B-1')
  await settled()
  await till.open('B-1')
  const asked = backend.requestsTo('/trade/retrieveEposTradeCart')
  expect(asked).toHaveLength(1)
  expect(cart.state).toMatchObject({
    storeId: 11,
    eposQRCode: 'B-1',
    wishes: { tip: 50, cutlery: false },
    lines: [
      { menuItemLevelId: 1101, quantity: 2, selectedItemTotalPrice: 600 },
      { menuItemLevelId: 1102, quantity: 1 },
    ],
  })
  expect(orderType.getOrderType()).toBe(7)
  await passTime(1_000)
  const params = { storeId: '11', couponText: 'LUNCH' }
  expect(screen()).toMatchObject({ name: 'app.store-checkout', params })
  await till.open('B-2')
  expect(cart.state.eposQRCode).toBe('B-1')
})

test('a basket of an unknown store leaves the cart alone', async () => {
  const { services, shown, till } = await atTheTill({ ...basket, storeId: 9999 })
  await till.open('B-3')
  expect(shown).toMatchObject([{ kind: 'toast' }])
  expect(services.cart.state.lines).toEqual([])
})

test('the backend is asked only while the code is shown', async () => {
  const { backend, services, screen } = await atTheTill()
  const asked = () => backend.requestsTo('/trade/getCustomerEposCode').length
  let close = () => {}
  const answer = new Promise<undefined>((resolve) => (close = () => resolve(undefined)))
  services.customerCode.present({ answer, close })
  await passTime(10_000)
  expect(asked()).toBe(2)
  await backend.cloud.set(answerOfTill, { tradeId: 78 })
  await passTime(5_000)
  expect([asked(), await backend.cloud.get(answerOfTill)]).toEqual([3, null])
  await passTime(1_000)
  expect(screen()?.params).toEqual({ orderId: 78, resumeOrder: false })
  services.customerCode.clear()
  await passTime(10_000)
  expect(asked()).toBe(3)
})

test.each([
  ['{}', { cartJson: [], sourceId: 1 }],
  [
    '{"cartJson":"[{\\"menuItemLevelId\\":5,\\"quantity\\":2}]","sourceId":3}',
    { cartJson: [{ quantity: 2 }], sourceId: 3 },
  ],
  ['{"cartJson":"[{\\"quantity\\":2}]"}', null],
  ['{"cartJson":"["}', null],
])('a till’s basket in %s', async (body, expected) => {
  const { backend, services } = await startSignedIn()
  backend.faults.set('/trade/retrieveEposTradeCart', { kind: 'malformed', body })
  const asked = services.tillBasket.retrieveEposTradeCart('T-1')
  if (expected) expect(await asked).toMatchObject(expected)
  else await expect(asked).rejects.toThrow()
})

/*
 * Plays through what happens after a customer shows a code at a till: an order that opens in the
 * app, or a basket that fills the cart and leads to the checkout. The till's answer is put into
 * the simulated cloud, from where it reaches the service by watching or by polling. Timers are
 * simulated, so pauses pass only when a test lets them.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { passTime, settled } from '../../testing/clock'
import { startSignedIn } from '../../testing/phone'
import { TillBasketService } from './tillBasketService'

/**
 * Shared by the tests of this file; whoever changes it has to put it back.
 */
const basket = { cartJson: ['soup', 'bread'], storeId: 11, couponCode: 'LUNCH', tippingAmount: 50 }

/** A phone at a till, with a cart that writes down what it is told. */
async function atTheTill() {
  const phone = await startSignedIn()
  const { services } = phone
  await services.stores.list()
  services.customerCode.setCustomerUuid('101_1')
  const told: unknown[] = []
  const tell = (what: string) => (value?: unknown) => void told.push([what, value])
  let code = ''
  const till = new TillBasketService<string>({
    ...services,
    orders: { retrieveEposTradeCart: vi.fn(async () => basket) },
    cart: {
      getEposQRCode: () => code,
      clearCart: tell('clear'),
      setStoreId: tell('store'),
      addToCart: tell('line'),
      // Remembers the code without writing it to `told`, so the lists below hold only what touches
      // the cart's content.
      setEposQRCode: (to) => void (code = to),
      setEposTradeObject: tell('basket'),
      setFromReorderTradeId: tell('reorder'),
    },
  })
  // Comes after signing in, so that the start runs on real timers. Only these three are simulated.
  vi.useFakeTimers({ toFake: ['setTimeout', 'setInterval', 'clearInterval'] })
  onTestFinished(() => void vi.useRealTimers())
  return { ...phone, told, till, screen: () => services.navigation.current }
}

/**
 * Has to match the path that the service builds from the code set in `atTheTill`.
 */
const answerOfTill = 'customerEposCodes/101_1'

test('an order placed at the till opens a second later', async () => {
  const { backend, services, screen } = await atTheTill()
  services.customerCode.listenForEposCode()
  await backend.cloud.set(answerOfTill, { tradeId: 77 })
  await settled()
  // The action is recorded at once; only the navigation waits for the second.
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
  // The pending timer isn't cancelled by signing out. It still fires, finds another session and
  // does nothing.
  await services.session.endSession('menu')
  await passTime(1_000)
  expect(services.navigation.isLeaving).toBe(false)
  expect(screen()?.name).toBe('app.building-check-in-guest')
})

test('a basket that arrives twice fills the cart once and leads to the checkout', async () => {
  const { services, told, till, screen } = await atTheTill()
  services.orderType.setOrderType(3)
  // Announces the basket and opens it directly before the first has settled, then once more
  // afterwards. The cart may be filled just once.
  services.events.emit('tillBasket', { qrCode: 'B-1' })
  await till.open('B-1')
  await settled()
  await till.open('B-1')
  expect(told).toEqual([
    ['clear', undefined],
    ['store', 11],
    ['line', 'soup'],
    ['line', 'bread'],
    ['basket', basket],
    ['reorder', -1],
  ])
  expect(services.orderType.getOrderType()).toBe(7)
  await passTime(1_000)
  const params = {
    storeId: '11',
    couponText: 'LUNCH',
    tippingAmount: 50,
    requireCutlery: false,
    useAsapTime: true,
  }
  expect(screen()).toMatchObject({ name: 'app.store-checkout', params })
  // Even a basket with a new code leaves the cart alone now that the checkout is open.
  await till.open('B-2')
  expect(told).toHaveLength(6)
})

test('a basket of an unknown store leaves the cart alone', async () => {
  const { shown, told, till } = await atTheTill()
  basket.storeId = 9999
  onTestFinished(() => void (basket.storeId = 11))
  await till.open('B-3')
  expect(shown).toMatchObject([{ kind: 'toast' }])
  // Not even `clear` was called: the store has to be found before the old cart is given up.
  expect(told).toEqual([])
})

test('the backend is asked only while the code is shown', async () => {
  const { backend, services, screen } = await atTheTill()
  const asked = () => backend.requests.filter(({ url }) => url.endsWith('/trade/getCustomerEposCode')).length
  let close = () => {}
  const answer = new Promise<undefined>((resolve) => (close = () => resolve(undefined)))
  services.customerCode.present({ answer, close })
  await passTime(10_000)
  // Polls come every five seconds, the first after five.
  expect(asked()).toBe(2)
  // Nobody watches the cloud in this test, so the third poll has to bring the answer. Handling it
  // empties the entry, hence the null.
  await backend.cloud.set(answerOfTill, { tradeId: 78 })
  await passTime(5_000)
  expect([asked(), await backend.cloud.get(answerOfTill)]).toEqual([3, null])
  await passTime(1_000)
  expect(screen()?.params).toEqual({ orderId: 78, resumeOrder: false })
  // Closes the window and ends the polling, so the count stays at 3.
  services.customerCode.clear()
  await passTime(10_000)
  expect(asked()).toBe(3)
})

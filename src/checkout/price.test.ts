import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { Account } from '../../backend/site/accounts'
import { baskets, savedBaskets } from '../../backend/site/baskets'
import { changeMenu } from '../../backend/site/menus'
import { itemNamed } from '../../backend/site/offers'
import type { Site } from '../../backend/site/site'
import { passTime } from '../../testing/clock'
import { startSignedIn } from '../../testing/phone'
import { visit } from '../../testing/visit'
import { ORDER_STYLE, ORDER_TYPE } from '../catalogue/records/orderTypes'
import type { Services } from '../foundation/services'
import { dayAt } from '../foundation/values/days'
import { takeUpBasket } from '../ordering/cart/takeUpBasket'
import { pay } from '../payment/orders/pay'
import { CheckoutCtrl } from './CheckoutCtrl'

// At noon sharp, the earliest time would pass during the test.
beforeEach(() => void vi.useFakeTimers({ now: new Date().setHours(12, 0, 20, 0) }))
afterEach(() => void vi.useRealTimers())

/** What the account has, and what its owner has chosen for the basket. */
type Case = (account: Account, cart: Services['cart']) => void

const emptyCards: Case = ({ purses }) => purses.forEach((purse) => (purse.balance = 0))
const paidWhenCollected: Case = ({ allowances }, cart) => {
  allowances[0]!.tradeTypes = [ORDER_TYPE.orderAhead]
  cart.wish({ style: ORDER_STYLE.delivery })
}
const paidLater: Case = ({ allowances }, cart) => {
  allowances[0]!.openHour = 14
  cart.wish({ time: dayAt(new Date(), 0, 14 * 60).getTime() })
}

async function openCheckout(name: string, basket: string, prepare: Case = () => {}) {
  const phone = await startSignedIn(`session-of-${name}`)
  const { backend, services } = phone
  const { cart, customer, menus, storage, stores } = services
  const { storeId } = baskets[basket]!
  await Promise.all([
    stores.list(),
    menus.download(storeId),
    storage.setCustomData('savedCartObjects', savedBaskets(backend.site, baskets[basket]!)),
  ])
  await takeUpBasket(services, storeId, 'any')
  const account = backend.site.accounts.find((one) => one.customer.id === customer.load()?.id)!
  prepare(account, cart)
  const ctrl = new CheckoutCtrl(services, await visit(services, 'app.store-checkout', { storeId }))
  await passTime(1_000)
  const asked = (path: string) => backend.requestsTo(path)
  return { ...phone, account, asked, ctrl }
}

it.each([
  ['whose campus cards hold nothing', 'kai', '67', emptyCards, [2]],
  [
    'whose company pays only for what they collect, and who wants a delivery',
    'maya',
    'grill',
    paidWhenCollected,
    [],
  ],
  ['whose company pays only in the afternoon, and who has chosen it', 'maya', 'desk', paidLater, [1]],
])(
  'asks once what an order costs for somebody %s',
  async (_who, name, basket, prepare, creditAllowanceIds) => {
    const { asked, ctrl } = await openCheckout(name, basket, prepare)
    const questions = await Promise.all(asked('/cart').map((request) => request.clone().json()))
    expect(questions).toMatchObject([{ creditAllowanceIds }])
    expect(ctrl.payer.blocked).toBeNull()
  },
)

const dearer = (_account: Account, site: Site) =>
  changeMenu(site, 11, () => {
    itemNamed(site.menus, 11, 'Garden bowl').menuItemLevels[0]!.price += 10
  })
const unpaid = (account: Account) => (account.allowances = [])

it.each([
  ['while a price is on its way orders by it', 100, () => {}, 1, []],
  ['once a price is late orders by it', 900, () => {}, 1, []],
  ['just before a price is asked for orders by it', 0, () => {}, 1, []],
  ['shows a price that has risen meanwhile', 100, dearer, 0, [/^Your order costs/]],
  ['shows what people pay once their company has stopped', 100, unpaid, 0, [/^Your part of the price/]],
])('a press of pay %s', async (_what, since, happen, orders, says) => {
  const { account, asked, backend, ctrl, services, shown } = await openCheckout('maya', 'desk')
  const press = () => void pay(services, ctrl.payer, 'none')
  happen(account, backend.site)
  backend.faults.set('/cart', { kind: 'late', milliseconds: 1_000 })
  if (!since) press()
  ctrl.payer.reprice()
  await passTime(since || 100)
  expect(ctrl.payer.blocked).not.toBeNull()
  if (since) press()
  await passTime(3_000)
  expect(asked('/trade/add')).toHaveLength(orders)
  expect(shown.map(({ message }) => message)).toEqual(says.map((text) => expect.stringMatching(text)))
  expect(ctrl.payer.paying).toBe(orders > 0)
})

it('shows a price that has risen since, also once the clock was put back', async () => {
  const { account, asked, backend, ctrl, services, shown } = await openCheckout('maya', 'desk')
  vi.setSystemTime(Date.now() - 600_000)
  dearer(account, backend.site)
  void pay(services, ctrl.payer, 'none')
  await passTime(2_000)
  expect([asked('/trade/add'), shown]).toMatchObject([
    [],
    [{ message: expect.stringMatching(/^Your order costs/) }],
  ])
})

it('takes nothing from a gift card for an event that is paid once it is over', async () => {
  const { ctrl } = await openCheckout('iris', 'weir')
  ctrl.payer.useGiftCard({ balance: 2_000, amount: 500 })
  expect(ctrl.tenders.split.giftCard).toMatchObject({ amount: 500 })
  ctrl.store.hospitalityPostPaymentEnabled = true
  Object.assign(ctrl.order, { orderType: ORDER_TYPE.hospitality, time: Date.now() + 3 * 86_400_000 })
  expect(ctrl.tenders.split.giftCard).toBeNull()
})

it('charges no card for what the company has come to pay since the press', async () => {
  let company: Account['allowances'] = []
  const { account, asked, backend, ctrl, services } = await openCheckout('maya', 'desk', (maya) => {
    company = maya.allowances
    Object.assign(maya, { allowances: [], credit: 100 })
  })
  const { cartPrice } = ctrl.cart
  expect(ctrl.tenders.split.left).toBe(cartPrice - 100)
  account.allowances = company.map((allowance) => ({ ...allowance, amountLimit: 5_000 }))
  backend.faults.set('/cart', { kind: 'late', milliseconds: 300 })
  ctrl.payer.reprice()
  await passTime(100)
  void pay(services, ctrl.payer, 'pm_maya_visa')
  await passTime(2_000)
  expect(await asked('/trade/add')[0]?.clone().json()).toMatchObject({
    creditAllowanceMap: { 1: cartPrice },
    token: null,
  })
})

import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { Account } from '../../backend/site/accounts'
import { baskets, savedBaskets } from '../../backend/site/baskets'
import { passTime } from '../../testing/clock'
import { startSignedIn } from '../../testing/phone'
import { visit } from '../../testing/visit'
import { ORDER_STYLE, ORDER_TYPE } from '../catalogue/records/orderTypes'
import type { Services } from '../foundation/services'
import { dayAt } from '../foundation/values/days'
import { takeUpBasket } from '../ordering/cart/takeUpBasket'
import { CheckoutCtrl } from './CheckoutCtrl'

// At noon sharp, the first time would be over a second later.
beforeEach(() => void vi.useFakeTimers({ now: new Date().setHours(12, 0, 20, 0) }))
afterEach(() => void vi.useRealTimers())

/** What the account has, and what its owner has chosen for the basket. */
type Case = (account: Account, cart: Services['cart']) => void

const emptyCards: Case = ({ wallets }) => wallets.forEach((wallet) => (wallet.balance = 0))
const paidWhenCollected: Case = ({ allowances }, cart) => {
  allowances[0]!.tradeTypes = [ORDER_TYPE.orderAhead]
  cart.wish({ style: ORDER_STYLE.delivery })
}
const paidLater: Case = ({ allowances }, cart) => {
  allowances[0]!.openHour = 14
  cart.wish({ time: dayAt(new Date(), 0, 14 * 60).getTime() })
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
    const { backend, services } = await startSignedIn(`session-of-${name}`)
    const { cart, customer, menus, storage, stores } = services
    const { storeId } = baskets[basket]!
    await Promise.all([
      stores.list(),
      menus.download(storeId),
      storage.setCustomData('savedCartObjects', savedBaskets(backend.site, baskets[basket]!)),
    ])
    await takeUpBasket(services, storeId, 'any')
    prepare(
      backend.site.accounts.find((account) => account.customer.id === customer.load()?.id)!,
      cart,
    )
    const ctrl = new CheckoutCtrl(services, await visit(services, 'app.store-checkout', { storeId }))
    await passTime(1_000)
    const asked = backend.requests.filter(({ url }) => url.endsWith('/cart'))
    expect(await Promise.all(asked.map((request) => request.clone().json()))).toMatchObject([
      { creditAllowanceIds },
    ])
    expect(ctrl.payer.blocked).toBeNull()
  },
)

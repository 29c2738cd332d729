import { beforeEach, expect, test } from 'vitest'
import { addPastYear } from '../../backend/orders/pastYear'
import { settled } from '../../testing/clock'
import { startSignedIn } from '../../testing/phone'
import { visit } from '../../testing/visit'
import { ORDER_STATE } from '../orders/records/orderStates'
import { OrderHistoryCtrl } from './edited/OrderHistoryCtrl'
import { ReceiptsCtrl } from './ReceiptsCtrl'

let phone: Awaited<ReturnType<typeof startSignedIn>>
let ctrl: ReceiptsCtrl
beforeEach(async () => {
  phone = await startSignedIn()
  addPastYear(phone.backend.site)
  await phone.services.stores.list()
  ctrl = new ReceiptsCtrl(phone.services, await visit(phone.services, 'app.receipts'))
  await settled()
})

const asked = (path: string) => phone.backend.requestsTo(path).length
const said = () => phone.shown.map(({ message }) => message)
/** The event in five hours. */
const event = () => ctrl.filteredReceipts.value[0]!

test('two taps send a receipt once, and one that wasn’t sent says so', async () => {
  await Promise.all([ctrl.actions.email(event()), ctrl.actions.email(event())])
  expect([asked('/trade/emailReceipt'), phone.backend.site.mailedReceipts.length]).toEqual([1, 1])
  expect(said()).toEqual(['Your receipt has been sent to your email address. ✅'])
  phone.backend.faults.set('/trade/emailReceipt', { kind: 'malformed', body: '{"success":false}' })
  await ctrl.actions.email(event())
  expect(phone.shown.at(-1)?.title).toBe('Your Receipt Wasn’t Sent')
})

test('an event is called off once, by whoever means it', async () => {
  const { id } = event()
  phone.answers.push(false)
  await ctrl.actions.cancelOrder(event())
  expect(asked('/hospitality/editOrder')).toBe(0)
  phone.answers.push(true)
  await Promise.all([ctrl.actions.cancelOrder(event()), ctrl.actions.cancelOrder(event())])
  expect([asked('/hospitality/editOrder'), event().id, event().state]).toEqual([1, id, ORDER_STATE.cancelled])
  expect([said().at(-1), ctrl.actions.canChange(event())]).toEqual(['Order cancelled successfully', false])
})

test.each([
  [
    'the kitchen refuses',
    { body: '{"success":false,"message":"The table is laid"}' },
    false,
    'The table is laid',
  ],
  ['nobody says why', { body: '{"success":false}' }, false, 'Unable to cancel order'],
  ['a lost answer was a yes', { body: '' }, true, 'Order cancelled successfully'],
  ['a lost question was none', { body: '' }, false, 'Unable to cancel order'],
])('people hear what is true of an event where %s', async (_case, { body }, isCancelled, message) => {
  const { id } = event()
  phone.backend.faults.set('/hospitality/editOrder', { kind: 'malformed', body })
  if (isCancelled) phone.backend.site.trades.change(id, { state: ORDER_STATE.cancelled })
  phone.answers.push(true)
  await ctrl.actions.cancelOrder(event())
  expect([said().at(-1), event().state === ORDER_STATE.cancelled]).toEqual([message, isCancelled])
})

test('a button that was drawn before its time ran out says that it is too late', async () => {
  const late = { ...event(), requestedCompletionTime: Date.now() }
  await ctrl.actions.editOrder(late)
  phone.answers.push(true)
  await ctrl.actions.cancelOrder(late)
  expect([asked('/hospitality/editOrder'), phone.services.cart.state.lines.length]).toEqual([0, 0])
  expect(phone.shown).toHaveLength(3)
})

test('an event opens with its dishes, without its place, and its changes are told afterwards', async () => {
  const { cart, navigation } = phone.services
  const order = event()
  await ctrl.actions.editOrder(order)
  expect(navigation.current?.name).toBe('app.store-basket')
  expect(cart.state).toMatchObject({ storeId: 16, editOrderDetails: { originalOrder: { id: order.id } } })
  expect([cart.state.lines.length, cart.state.mealDealIds]).toEqual([2, []])

  const history = async () => {
    const { orders } = new OrderHistoryCtrl(phone.services, await visit(phone.services, 'app.order-history'))
    await settled()
    return orders
  }
  expect((await history()).answer).toHaveLength(1)
  phone.backend.site.trades.place(Date.now(), ['Garden bowl'], { replaces: order.id })
  expect((await history()).answer).toMatchObject([
    [{ changes: { addedItems: [{ menuItemName: 'Garden bowl', quantity: 1 }] } }],
    [{}],
  ])
  phone.network.switchTo(false)
  expect((await history()).answer).toHaveLength(2)
  phone.services.storage.clearStorage()
  expect(await history()).toMatchObject({ answer: null, trouble: 'NO_NETWORK_CONNECTIVITY' })
})

import { expect, it, vi } from 'vitest'
import { shutFridge } from '../../../backend/routes/fridge'
import { startBackend } from '../../../testing/backend'
import { settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import { visit } from '../../../testing/visit'
import { fridgeAmount } from '../../catalogue/stores/fridgeOrder'
import { SelectaOrdersCtrl } from '../../placedOrders/visits/SelectaOrdersCtrl'
import { SelectaScannerCtrl } from './SelectaScannerCtrl'

const COLD_BREW = 170_021

/** Maya stands before the fridge on the fourth floor. */
async function atFridge() {
  const backend = startBackend()
  const phone = await startSignedIn('session-of-maya', backend)
  const { answers, services } = phone
  const { fridge } = backend.site
  await Promise.all([services.stores.list(), services.savedCards.refresh('STRIPE')])
  const ctrl = new SelectaScannerCtrl(
    services,
    await visit(services, 'app.selecta-scanner', { storeId: fridge.storeId }),
  )
  /** Without a code, the scanner is closed. */
  const enter = async (code?: string, screen = ctrl) => {
    if (code) answers.push({ code })
    void screen.enterStore()
    // The scanner is fetched in between.
    await settled()
    await settled()
  }
  const shut = async (...taken: number[]) => {
    fridge.open!.taken.push(...taken)
    shutFridge(backend.site, fridge.open!)
    await settled()
  }
  return { ...phone, ctrl, enter, fridge, shut, place: () => services.navigation.current?.name }
}

it('holds an amount once, opens, and charges for what was taken', async () => {
  const { backend, ctrl, enter, fridge, place, said, services, shut } = await atFridge()
  ctrl.state.usesAllowances = false
  await enter()
  await enter('NOBODY-KNOWS-THIS')
  expect([said(), fridge.visits.length, ctrl.state.isWaiting]).toEqual([
    ['This isn’t the code of a fridge'],
    1,
    false,
  ])
  await enter(fridge.code)
  expect([fridge.visits.length, ctrl.state.isWaiting, ctrl.amount]).toEqual([1, true, '£15.00'])
  await shut(COLD_BREW, COLD_BREW)
  expect([place(), backend.site.statement.payments.map(({ amount }) => amount)]).toEqual([
    'app.latest-order',
    [580],
  ])
  expect(services.navigation.current?.params.orderId).toBe(backend.site.trades.of(101)[0]!.id)
  const list = new SelectaOrdersCtrl(services, await visit(services, 'app.selecta-orders'))
  await settled()
  expect(list.orders.answer?.map(fridgeAmount)).toEqual([5.8])
})

it('takes Stripe’s cards where Nets sells the lunches', async () => {
  const { ctrl, place, services } = await atFridge()
  services.paymentProvider.state.selectedPaymentProvider = 11
  expect(ctrl.card?.last4).toBe('4242')
  ctrl.addCard()
  await settled()
  expect(place()).toBe('app.payment-add')
})

it('waits with a hurried tap for the cards', async () => {
  const { enter, fridge, said, services } = await atFridge()
  services.savedCards.state.STRIPE = []
  await enter(fridge.code)
  expect([said(), fridge.visits.length]).toEqual([[], 1])
})

it.each([
  ['hold', undefined, 'Your bank holds no money for this'],
  ['unlock', 'FRIDGE-4', 'The fridge is in use'],
] as const)('says why there is no %s', async (step, code, words) => {
  const { ctrl, enter, fridge, said } = await atFridge()
  fridge.mishaps.set(step, 'refused')
  await enter(code)
  expect([said(), ctrl.state.isWaiting]).toEqual([[words], false])
})

it('says that the amount may be held when nobody tells what the bank has said', async () => {
  const { backend, cards, enter, said } = await atFridge()
  const body = {
    success: true,
    selectaTransactionId: 1,
    requires_action: true,
    payment_intent_client_secret: 'secret',
  }
  backend.faults.set('/selecta/preAuth', { kind: 'refused', status: 200, body })
  cards.payments.push(new Error('gone'))
  await enter()
  expect(said()).toEqual([expect.stringContaining('may already be held')])
})

it('opens the same purchase again when nobody has heard that the door is open', async () => {
  const { ctrl, enter, fridge, said } = await atFridge()
  fridge.mishaps.set('unlock', 'silent')
  await enter(fridge.code)
  expect([said(), ctrl.state.isWaiting]).toEqual([[expect.stringContaining('scan its code again')], false])
  await enter(fridge.code)
  expect([said(), ctrl.state.isWaiting, fridge.visits.length]).toEqual([[], true, 1])
})

it('holds nothing more for somebody who comes back before the fridge has opened', async () => {
  const { ctrl, enter, fridge, services } = await atFridge()
  await enter()
  await services.navigation.go('app.home')
  const screen = await visit(services, 'app.selecta-scanner', { storeId: fridge.storeId })
  await enter(fridge.code, new SelectaScannerCtrl(services, screen))
  expect([fridge.visits.length, fridge.open?.id, ctrl.state.isWaiting]).toEqual([1, 1, false])
})

it('holds an amount once, also for somebody who comes back before the bank has answered', async () => {
  const { backend, enter, fridge, services } = await atFridge()
  backend.faults.set('/selecta/preAuth', { kind: 'late', milliseconds: 300 })
  await enter()
  await services.navigation.go('app.home')
  const screen = await visit(services, 'app.selecta-scanner', { storeId: fridge.storeId })
  await enter(fridge.code, new SelectaScannerCtrl(services, screen))
  await vi.waitFor(() => expect(fridge.open).toBeTruthy())
  expect(fridge.visits.length).toBe(1)
})

it.each([
  ['preAuth', 'may already be held'],
  ['receiptV2', undefined],
])('understands that half an answer to %s tells nothing', async (path, words) => {
  const { backend, ctrl, enter, fridge, said } = await atFridge()
  backend.faults.set(`/selecta/${path}`, { kind: 'malformed' })
  await enter(words ? undefined : fridge.code)
  expect([said(), ctrl.state.isWaiting]).toEqual([words ? [expect.stringContaining(words)] : [], !words])
})

it('holds nothing without a network', async () => {
  const { enter, fridge, network, said } = await atFridge()
  network.switchTo(false)
  await enter()
  expect([said(), fridge.visits]).toEqual([[expect.stringContaining('check your network')], []])
})

it('adds up what an operator writes in fractions', () => {
  expect(fridgeAmount({ rows: [{ productName: 'Gum', quantity: 3, price: 0.1, tax: 0.2 }] })).toBe(0.9)
  expect(fridgeAmount({ rows: [] })).toBe(0)
})

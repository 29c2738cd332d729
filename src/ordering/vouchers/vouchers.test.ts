/*
 * Drives VoucherCtrl and ReferencesCtrl against a test backend, with a real TendersCtrl between
 * them and the bill. Both controllers share one order and one set of tenders, so the tests look at
 * who pays, at what the order carries and at what people were told.
 */
import { expect, test } from 'vitest'
import { aPricedCart } from '../../../testing/bill'
import { settled } from '../../../testing/clock'
import { planOrder } from '../../../testing/plannedOrder'
import { noReferences } from '../../customer/orderReferences'
import type { OrderDraft } from '../request/orderDraft'
import { TendersCtrl } from '../tenders/TendersCtrl'
import { ReferencesCtrl } from './ReferencesCtrl'
import { VoucherCtrl } from './VoucherCtrl'

/** Somebody is about to pay 15.00. */
async function start(who: string, storeId: number, known: Partial<OrderDraft> = {}) {
  // The time lies an hour ahead, because a voucher check is refused while the order has none; a
  // test can override it through `known`.
  const phone = await planOrder(storeId, {}, { time: Date.now() + 3_600_000, ...known }, who)
  const { life, order, services, store } = phone
  const tenders = new TendersCtrl(services, life, {
    store,
    order,
    prices: { cart: aPricedCart([[1, 1, 1500]], { cartPrice: 1500 }), isOwn: false, price: async () => {} },
    loadPurses: async () => ({ campusCards: [], badgePay: [] }),
  })
  await tenders.open()
  // A function, since the chosen allowances change as vouchers and accounts are accepted.
  const payers = () => tenders.split.allowances.chosen.map(({ allowanceName }) => allowanceName)
  const screen = { order, store, tenders }
  return { ...phone, screen, payers }
}

test('a voucher pays in the place of the company; a wrong one changes nothing, though the order names it', async () => {
  const { backend, screen, life, order, payers, said, services } = await start('session-of-maya', 11)
  const voucher = new VoucherCtrl(services, life, screen)
  expect(payers()).toEqual(['Company allowance'])
  expect(await voucher.check('nonsense')).toBe(false)
  backend.faults.set('/customer/employeeAllowance', { kind: 'offline' })
  // Not awaited: the order has a time, so the check starts by itself, and settled() gives it the
  // chance to fail.
  void voucher.bring('harbour-treat')
  await settled()
  expect(payers()).toEqual(['Company allowance'])
  // Somebody who came with the code may not know it.
  expect(voucher.state.code).toBe('harbour-treat')
  backend.faults.clear()
  // The spaces are trimmed before the code is sent and stored in the order.
  expect(await voucher.check(` ${voucher.state.code} `)).toBe(true)
  expect([payers(), order.sentVoucher]).toEqual([['A treat from Harbour House'], 'harbour-treat'])
  expect(voucher.state.code).toBe('')

  // Without a time, check() refuses before it touches the order or asks the backend.
  order.time = null
  expect(await voucher.check('HARBOUR-TREAT')).toBe(false)
  expect(said()).toEqual([
    'The code you entered is invalid',
    'There was an error. Please try again.',
    expect.stringContaining('dependent on the order selected time'),
  ])

  // The customer leaves while the answer is pending: the check still resolves to false, but
  // nothing is said, as refuse() alerts only until the life has ended.
  order.time = Date.now()
  const late = voucher.check('HARBOUR-TREAT')
  life.end()
  expect([await late, said()]).toEqual([false, []])
})

test('a code that people correct while it is checked stays so when nobody answers', async () => {
  const { backend, screen, life, services } = await start('session-of-maya', 11)
  const voucher = new VoucherCtrl(services, life, screen)
  backend.faults.set('/customer/employeeAllowance', { kind: 'offline' })
  const asked = voucher.check('HARBOUR-TRAET')
  // The failed check puts its code back only into an empty field, so the correction wins over the
  // mistyped code that was sent.
  voucher.state.code = 'HARBOUR-TREAT'
  expect([await asked, voucher.state.code]).toEqual([false, 'HARBOUR-TREAT'])
})

test('an institution pays for an order whose references it knows, and the order carries those that were checked', async () => {
  const { screen, life, order, payers, said, services } = await start('session-of-kai', 69)
  const references = new ReferencesCtrl(services, life, screen)
  const enter = (known: object) => {
    // The cast only satisfies the type; the field is whichever key the object has.
    for (const [field, text] of Object.entries(known)) references.enter(field as 'source', text as string)
  }
  // The department is left out, so check() asks for it and returns before it reaches the backend.
  enter({ operatingUnit: '118', fundType: '310', source: '550120', function: '401' })
  await references.check()
  expect(said()).toEqual(['Please enter the Department'])
  enter({ department: '1' })
  await references.check()
  expect([references.areValid, references.state.checked]).toMatchObject([
    false,
    { operatingUnit: { matched: true, name: 'Marine sciences' }, department: { matched: false } },
  ])
  enter({ department: '204010', activity: 'Seminar' })
  // Any entry drops the earlier answer, so references have to be checked again after a change.
  expect(references.state.checked).toBeNull()
  await references.check()
  // A successful check leaves the order as it was; only save() writes the references and picks the
  // account.
  expect([references.areValid, order.references]).toEqual([true, noReferences()])
  references.save()
  expect([payers(), order.references]).toMatchObject([['Faculty account'], { activity: 'Seminar' }])
})

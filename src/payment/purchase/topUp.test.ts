import { expect, test, vi } from 'vitest'
import { Lifetime } from '../../foundation/screens/lifetime'
import { startSignedIn } from '../../../testing/phone'
import { cardCharge } from './cardCharge'
import type { Purchase } from './purchase'

const purchase = (): Purchase => ({
  amount: 1000,
  method: 'card-1',
  store: null,
  buys: 'credit',
  life: new Lifetime(),
})

async function start() {
  const phone = await startSignedIn()
  const { credit } = phone.services
  await credit.refreshBalance()
  const paths = () => phone.backend.requests.map(({ url }) => new URL(url).pathname)
  return {
    ...phone,
    balance: () => credit.state.balance,
    sent: (path: string) => paths().filter((one) => one === `/customer/${path}`).length,
  }
}

test('ten taps charge once, and the credit is there', async () => {
  const { balance, sent, services } = await start()
  const before = balance()!
  const ends = await Promise.all(
    Array.from({ length: 10 }, () => services.topUps.buy(purchase(), cardCharge)),
  )
  expect(ends.filter((end) => end === 'bought')).toHaveLength(1)
  expect([sent('buyCredit'), sent('addCreditAmount'), balance()]).toEqual([1, 1, before + 1000])
  await services.credit.refreshBalance()
  expect(balance()).toBe(before + 1000)
})

test.each([
  ['refused', 'buyCredit', { kind: 'refused', status: 200, body: { message: 'No funds' } }, 'No funds'],
  ['unknown', 'buyCredit', { kind: 'refused', status: 500 }, 'may have gone through'],
  ['unknown', 'buyCredit', { kind: 'offline' }, 'may have gone through'],
  ['unknown', 'addCreditAmount', { kind: 'offline' }, 'You have paid'],
] as const)('%s when %s answers with %o', async (end, path, fault, words) => {
  const { backend, balance, sent, services, shown } = await start()
  const before = balance()
  backend.faults.set(`/customer/${path}`, fault)
  expect(await services.topUps.buy(purchase(), cardCharge)).toBe(end)
  expect(JSON.stringify(shown)).toContain(words)
  expect([sent(path), balance()]).toEqual([1, before])
})

test('what somebody has paid isn’t credited to the next customer', async () => {
  const { sent, services } = await start()
  let pay: (charged: { token: string }) => void = () => {}
  const charge = () => new Promise<{ token: string }>((resolve) => (pay = resolve))
  const end = services.topUps.buy(purchase(), charge)
  await vi.dynamicImportSettled()
  await services.session.endSession('menu')
  pay({ token: 'paid' })
  expect(await end).toBe('unknown')
  expect(sent('buyCredit')).toBe(0)
})

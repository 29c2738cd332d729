import { expect, test } from 'vitest'
import { startSignedIn } from '../../../testing/phone'
import { Lifetime } from '../../foundation/screens/Lifetime'
import { demonstration } from '../../foundation/settings/demonstration/build'
import { APPLE_PAY_READY, APPLE_PAY_WITHOUT_CARD } from '../../platform/abilities/payments'
import { payInPhoneSheet } from './payInPhoneSheet'
import { phoneWalletWay } from './phoneWalletWays'

const { features } = demonstration

test.each([
  ['STRIPE', 'ios', {}, 'applePay', 'sheet'],
  ['STRIPE', 'android', {}, 'googlePay', 'sheet'],
  ['STRIPE', 'android', { googlePayApproved: false }, 'googlePay', null],
  ['FREEDOMPAY', 'ios', { useNativeApplePayFreedompay: false }, 'applePay', 'page'],
  ['JUDOPAY', 'ios', {}, 'applePay', 'page'],
  ['JUDOPAY', 'android', {}, 'googlePay', null],
  ['NETS', 'android', {}, 'googlePay', null],
  ['WORLDLINESWISS', 'android', {}, 'googlePay', 'page'],
  ['RAZORPAY', 'ios', {}, 'applePay', null],
] as const)('%s on %s with %o', (provider, phone, flags, wallet, way) => {
  expect(phoneWalletWay(provider, phone, { ...features, ...flags })).toEqual({ wallet, way })
})

test('Apple Pay is offered once the phone has a card for it, and its sheet closes with the outcome', async () => {
  const { services, shown, walletSheets } = await startSignedIn()
  const { phoneWallet } = services
  for (const [says, ready, isSetUp] of [
    [new Error(APPLE_PAY_WITHOUT_CARD), null, true],
    [new Error('No wallet'), null, false],
    [APPLE_PAY_READY, 'applePay', true],
  ] as const) {
    walletSheets.apple = says
    await phoneWallet.check(null)
    expect(phoneWallet.state).toEqual({ ready, isSetUp })
  }

  const topUp = { amount: 1050, method: '', store: null, buys: 'credit', life: new Lifetime() } as const
  const charged = await payInPhoneSheet(services, topUp)
  expect(charged).toMatchObject({ method: 'applePay', token: 'pm_apple' })
  expect(walletSheets.requests[0]).toMatchObject({
    currencyCode: 'GBP',
    items: [{ amount: 10.5 }, { amount: 10.5 }],
  })
  for (const isPaid of [true, false, null]) charged!.finish!(isPaid)
  expect(walletSheets.completed).toEqual(['success', 'failure', 'success'])
  walletSheets.paid.push(new Error('closed'))
  expect(await payInPhoneSheet(services, topUp)).toBeNull()
  expect(shown).toMatchObject([{ message: 'Payment authentication failed' }])
})

test('a wallet offers no page of Apple Pay that the phone has no card for', async () => {
  const { services, walletSheets } = await startSignedIn()
  const { paymentProvider, phoneWallet } = services
  paymentProvider.state.selectedPaymentProvider = 2
  walletSheets.apple = new Error(APPLE_PAY_WITHOUT_CARD)
  await phoneWallet.check(null, true)
  expect(phoneWallet.state).toEqual({ ready: null, isSetUp: true })
  await phoneWallet.check(null)
  expect(phoneWallet.state.ready).toBe('applePay')
})

test('only a real token of Google Pay pays', async () => {
  const { services, walletSheets } = await startSignedIn()
  walletSheets.google = true
  const payment = { amount: 1050, method: '', store: null, buys: 'credit', life: new Lifetime() } as const
  walletSheets.paid.push('nonsense')
  expect(await payInPhoneSheet(services, payment)).toBeNull()
  expect(await payInPhoneSheet(services, payment)).toEqual({ method: 'googlePay', token: 'tok_google' })
  expect(walletSheets.requests[1]).toEqual({ amount: '10.50', currencyCode: 'GBP' })
})

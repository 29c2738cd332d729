/*
 * Runs openWallet for two provider numbers and checks by the navigation trail that the wallet
 * takes the place of the select-payment screen.
 */
import { expect, test } from 'vitest'
import { startSignedIn } from '../../../testing/phone'
import { openWallet } from './openWallet'

test.each([
  [4, 'app.payment'],
  [11, 'app.payment-nets'],
] as const)(
  'provider %i has its own wallet, and nobody sees the way there again',
  async (provider, wallet) => {
    const { services } = await startSignedIn()
    const { navigation, paymentProvider } = services
    paymentProvider.state.selectedPaymentProvider = provider
    await navigation.go('app.select-payment')
    await openWallet(services)
    // The trail's first entry is cut off; select-payment must be missing because openWallet goes
    // there with replace.
    expect(navigation.trail.slice(1).map(({ name }) => name)).toEqual(['app.before-home', wallet])
  },
)

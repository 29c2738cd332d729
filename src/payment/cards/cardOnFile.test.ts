/*
 * Checks that adding a card on a provider's own page ends with a saved card, or with an alert when
 * saving fails. The first test calls addCardOnFile directly for both providers. The second enters
 * through the wallet screen and follows navigation back to the screen that came before.
 */
import { expect, test, vi } from 'vitest'
import { endHostedPayment } from '../../../backend/orders/hostedPayments'
import { settled } from '../../../testing/clock'
import { startLunch } from '../../../testing/lunch'
import { visit } from '../../../testing/visit'
import { Lifetime } from '../../foundation/screens/Lifetime'
import { WalletCtrl } from '../wallet/WalletCtrl'
import { addCardOnFile } from './cardOnFile'

test.each([
  ['NETS', 211, 'nets'],
  ['WORLDLINESWISS', 241, 'worldlineswiss'],
] as const)(
  '%s keeps a card that its page has taken, and says when it can’t',
  async (provider, storeId, folder) => {
    const { backend, browser, said, services } = await startLunch('', storeId)
    const store = services.stores.getStore(storeId)!
    const add = async () => {
      await addCardOnFile(services, provider, store, new Lifetime())
      // The base lets a relative page address parse; its `of` parameter names the hosted payment
      // that is then ended as paid.
      const page = new URL(browser.opened.at(-1)!, 'https://site.test')
      await endHostedPayment(backend.site, page.searchParams.get('of')!, 'paid')
      await settled()
      return services.savedCards.state[provider].length
    }
    expect([await add(), said(), browser.closed.length]).toEqual([1, [], 1])
    backend.faults.set(`/${folder}/saveTransaction`, { kind: 'offline' })
    // With saveTransaction failing, the backend isn't asked for the card, so the count stays at 1
    // and the alert is given.
    expect([await add(), said()]).toEqual([1, ['Card saving unsuccessful. Please try again']])
    expect(backend.site.statement.payments).toEqual([])
  },
)

test('whoever came for a card goes back to what they were paying as soon as it is there, and is asked once', async () => {
  const { backend, browser, decide, services } = await startLunch('', 211)
  const { navigation } = services
  backend.faults.set('/customer/creditAmount', { kind: 'silent' })
  await navigation.go('app.scan', { storeId: 211 })
  const wallet = new WalletCtrl(services, await visit(services, 'app.payment-nets', { addsCard: true }))
  await vi.waitFor(() => expect(browser.opened).toHaveLength(1))
  // The wish is cleared from the visit once the page is open, so coming back to it doesn't ask for
  // a card again.
  expect(navigation.current?.params.addsCard).toBe(false)
  await decide('paid')
  expect([wallet.methods.at(-1)?.isCard, navigation.current?.name]).toEqual([true, 'app.scan'])
})

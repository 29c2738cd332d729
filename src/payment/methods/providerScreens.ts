import type { Services } from '../../foundation/services'
import type { PaymentProvider } from '../../foundation/settings/payment'
import { wallets, type WalletFeatures, type WalletRoute } from '../wallet/features'

const routes: Partial<Record<PaymentProvider, WalletRoute>> = {
  JUDOPAY: 'app.payment-judopay',
  FREEDOMPAY: 'app.payment-freedompay',
  WORLDLINE: 'app.payment-worldline',
  RAZORPAY: 'app.payment-razorpay',
  ADYEN: 'app.payment-adyen',
  MULTISAFEPAY: 'app.payment-multisafepay',
  WORLDLINEBLUE: 'app.payment-worldlineblue',
  NETS: 'app.payment-nets',
  WORLDLINESWISS: 'app.payment-worldlineswiss',
}

export const walletOf = (provider: PaymentProvider): WalletRoute => routes[provider] ?? 'app.payment'

/** Where a new card is added. Some wallets open their provider's page for it. */
export function newCardScreen(provider: PaymentProvider) {
  const wallet = walletOf(provider)
  const { cards, newCard }: WalletFeatures = wallets[wallet]
  // Where the provider keeps none, Stripe does.
  return newCard ?? (cards ? wallet : 'app.payment-add')
}

/** Leads there, and has such a page open at once. */
export function goToNewCard(
  { navigation, savedCards }: Pick<Services, 'navigation' | 'savedCards'>,
  provider: PaymentProvider,
): void {
  const { cardOnFile }: WalletFeatures = wallets[walletOf(provider)]
  if (cardOnFile) savedCards.wish()
  void navigation.go(newCardScreen(provider))
}

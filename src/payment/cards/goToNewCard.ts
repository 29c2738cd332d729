import type { Services } from '../../foundation/services'
import type { PaymentProvider } from '../../foundation/settings/payment'
import { providers } from '../providers'

/** Screens on which people pay, and go on once they have added a card. */
export const payingScreens: readonly string[] = ['app.store-checkout', 'app.scan', 'app.subscription-details']

/** The screen on which a new card is added. Some wallets open their provider's page for it. */
export function newCardScreen(provider: PaymentProvider) {
  const { cards, newCard, wallet } = providers[provider]
  // Stripe takes the card where the provider keeps none.
  return newCard ?? (cards ? wallet : 'app.payment-add')
}

/** Leads to the screen for a new card, and has a provider's page open at once. */
export function goToNewCard(
  { navigation, savedCards }: Pick<Services, 'navigation' | 'savedCards'>,
  provider: PaymentProvider,
): void {
  if (providers[provider].cardOnFile) savedCards.wish()
  void navigation.go(newCardScreen(provider))
}

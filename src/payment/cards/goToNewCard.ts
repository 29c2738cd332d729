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

/** Leads to the screen for a new card. A wallet that has none opens its provider's page at once. */
export function goToNewCard({ navigation }: Services, provider: PaymentProvider): void {
  const wish = providers[provider].cardOnFile ? { addsCard: true } : {}
  void navigation.follow(newCardScreen(provider), wish)
}

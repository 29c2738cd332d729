import type { Services } from '../../foundation/services'
import type { PaymentProvider } from '../../foundation/settings/payment'
import { providers } from '../providers'

/** Where people pay, and go on once they have added a card. */
export const payingScreens: readonly string[] = ['app.store-checkout', 'app.scan', 'app.subscription-details']

/** Where a new card is added. Some wallets open their provider's page for it. */
export function newCardScreen(provider: PaymentProvider) {
  const { cards, newCard, wallet } = providers[provider]
  // Where the provider keeps none, Stripe does.
  return newCard ?? (cards ? wallet : 'app.payment-add')
}

/** Leads there, and has such a page open at once. */
export function goToNewCard(
  { navigation, savedCards }: Pick<Services, 'navigation' | 'savedCards'>,
  provider: PaymentProvider,
): void {
  if (providers[provider].cardOnFile) savedCards.wish()
  void navigation.go(newCardScreen(provider))
}

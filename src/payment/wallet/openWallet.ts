import type { Services } from '../../foundation/services'
import { listedProviders } from '../cards/SavedCardsService'
import { providers } from '../providers'

/** Fetches the modules of the wallet while people are still elsewhere. */
export function prepareWallet({ navigation, paymentProvider }: Services): void {
  navigation.prepare('app.select-payment')
  navigation.prepare(providers[paymentProvider.provider].wallet)
}

/** Leads to the wallet of the site's provider, from wherever somebody wants to see what they can pay with. */
export function openWallet({ navigation, paymentProvider, savedCards }: Services): Promise<void> {
  // Stripe's own wallet asks for its cards by itself.
  for (const provider of listedProviders)
    if (provider !== 'STRIPE') savedCards.refresh(provider).catch(() => {})
  return navigation.go(providers[paymentProvider.provider].wallet, {}, { replace: true })
}

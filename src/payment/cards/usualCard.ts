import type { Services } from '../../foundation/services'
import { idFilterComparator } from '../../foundation/values/lists'
import type { SavedCard } from './savedCard'
import { cardProviderOf, type CardProvider } from './SavedCardsService'

/** Saved cards of the site's provider. */
export const cardsToPay = ({ paymentProvider, savedCards }: Services): readonly SavedCard[] =>
  savedCards.state[cardProviderOf(paymentProvider.provider)]

/** Asks for the cards while none are known. Only Adyen's kit can list its own. */
export async function knowCardsToPay(use: Services): Promise<void> {
  const { adyenMethods, paymentProvider, savedCards, stores } = use
  const provider = cardProviderOf(paymentProvider.provider)
  if (provider !== 'ADYEN') await savedCards.know(provider)
  else if (!savedCards.state.ADYEN.length) await adyenMethods.list(stores.siteStore, 'payment')
}

/** The card with which the customer pays unless they say otherwise. */
export function usualCard(use: Services, provider?: CardProvider): SavedCard | null {
  const cards = provider ? use.savedCards.state[provider] : cardsToPay(use)
  const usual = use.defaultPayment.getDefaultPaymentStored()
  return cards.find(({ id }) => idFilterComparator(id, usual)) ?? cards[0] ?? null
}

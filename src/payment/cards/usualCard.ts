import type { Services } from '../../foundation/services'
import { idFilterComparator } from '../../foundation/values/lists'
import type { SavedCard } from './savedCard'
import { cardProviderOf } from './savedCardsService'

type Uses = Pick<Services, 'paymentProvider' | 'savedCards'>

/** Those of the site's provider. */
export const cardsToPay = ({ paymentProvider, savedCards }: Uses): readonly SavedCard[] =>
  savedCards.state[cardProviderOf(paymentProvider.provider)]

/** With which the customer pays unless they say otherwise. */
export function usualCard(use: Uses & Pick<Services, 'defaultPayment'>): SavedCard | null {
  const cards = cardsToPay(use)
  const usual = use.defaultPayment.getDefaultPaymentStored()
  return cards.find(({ id }) => idFilterComparator(id, usual)) ?? cards[0] ?? null
}

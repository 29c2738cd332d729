import { onFirstUse } from '../onFirstUse'
import type { CardField, CardLibrary, CardProvider } from '../platform'
import { within } from '../within'

/** The part of the provider's library that the app needs. */
interface Library extends Pick<CardLibrary, 'handleCardPayment' | 'handleCardSetup'> {
  elements(look: { locale: string }): { create(kind: 'card', look: { hidePostalCode: boolean }): CardField }
}

type MakeLibrary = (key: string, how?: { stripeAccount: string }) => Library

const LOADING_LIMIT = 20_000

/** Nothing of the provider is loaded before somebody wants to use a card. */
export function browserCards(loadLibrary: () => Promise<void>): CardProvider {
  const load = onFirstUse(() => within(LOADING_LIMIT, loadLibrary()))
  return {
    async open(key, account) {
      await load()
      const { Stripe } = globalThis as unknown as { Stripe: MakeLibrary }
      const library = Stripe(key, account ? { stripeAccount: account } : undefined)
      return {
        createCardField: (locale) => library.elements({ locale }).create('card', { hidePostalCode: false }),
        handleCardSetup: (secret, field) => library.handleCardSetup(secret, field),
        handleCardPayment: (secret) => library.handleCardPayment(secret),
      }
    },
  }
}

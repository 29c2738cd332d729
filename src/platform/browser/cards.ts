import { onFirstUse } from '../onFirstUse'
import type { CardField, CardLibrary, CardLibraries } from '../platform'
import { within } from '../within'

/** The part of the provider's library that the app needs. */
interface Library extends Pick<CardLibrary, 'handleCardPayment'> {
  elements(look: { locale: string }): { create(kind: 'card', look: { hidePostalCode: boolean }): Field }
  handleCardSetup(secret: string, field: Field): ReturnType<CardField['handleCardSetup']>
}

interface Field extends Pick<CardField, 'destroy' | 'mount'> {
  focus(): void
  blur(): void
}

type MakeLibrary = (key: string, how?: { stripeAccount: string }) => Library

const LOADING_LIMIT = 20_000

/** Nothing of the provider is loaded before somebody wants to use a card. */
export function browserCards(loadLibrary: () => Promise<void>): CardLibraries {
  const load = onFirstUse(() => within(LOADING_LIMIT, loadLibrary()))
  return {
    async open(key, account) {
      await load()
      const { Stripe } = globalThis as unknown as { Stripe: MakeLibrary }
      const library = Stripe(key, account ? { stripeAccount: account } : undefined)
      return {
        createCardField: (language) => cardField(library, language),
        handleCardPayment: (secret) => library.handleCardPayment(secret),
      }
    },
  }
}

function cardField(library: Library, locale: string): CardField {
  const field = library.elements({ locale }).create('card', { hidePostalCode: false })
  let place: HTMLElement | null = null
  return {
    mount: (element) => field.mount((place = element)),
    handleCardSetup: (secret) => library.handleCardSetup(secret, field),
    hideKeyboard() {
      if (!place?.contains(document.activeElement)) return
      // The field gives up only a focus that the page has given to it.
      field.focus()
      setTimeout(() => field.blur())
    },
    destroy: () => field.destroy(),
  }
}

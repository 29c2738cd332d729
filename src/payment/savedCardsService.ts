import { shallowReactive } from 'vue'
import type { Services } from '../foundation/services'
import { listOrNothing } from '../foundation/values/reader'
import type { PaymentProvider } from '../foundation/settings/payment'
import { cardReader, normaliseCard, type SavedCard } from './savedCard'

type Uses = Pick<Services, 'accountBackend' | 'events'>

/** The providers whose cards the backend lists, and where. */
const paths = {
  STRIPE: '/card/listPaymentMethods',
  JUDOPAY: '/judopay/listPaymentMethods',
  FREEDOMPAY: '/freedompay/listPaymentMethods',
  NETS: '/nets/listPaymentMethods',
  WORLDLINESWISS: '/worldlineswiss/listPaymentMethods',
} as const satisfies Partial<Record<PaymentProvider, string>>

export type CardProvider = keyof typeof paths

const providers = Object.keys(paths) as CardProvider[]

const noCards = () =>
  Object.fromEntries(providers.map((provider) => [provider, []])) as unknown as Record<
    CardProvider,
    readonly SavedCard[]
  >

/** The customer's saved cards by payment provider. */
export class SavedCardsService {
  readonly state = shallowReactive(noCards())

  constructor(private readonly use: Uses) {
    use.events.on('userLogOut', () => Object.assign(this.state, noCards()))
  }

  /** Without an answer, the cards that are known stay. */
  async refresh(provider: CardProvider): Promise<readonly SavedCard[]> {
    const reply = await this.use.accountBackend.cached(paths[provider], listOrNothing(cardReader))
    if (reply) this.state[provider] = reply.map(normaliseCard)
    return this.state[provider]
  }

  /** Never rejects: a provider that fails keeps its cards. */
  async refreshAll(): Promise<void> {
    await Promise.allSettled(providers.map((provider) => this.refresh(provider)))
  }
}

declare module '../foundation/services' {
  interface Services {
    readonly savedCards: SavedCardsService
  }
}

import { shallowReactive } from 'vue'
import type { Services } from '../foundation/services'
import { idFilterComparator } from '../foundation/values/lists'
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

type CardProvider = keyof typeof paths

const providers = Object.keys(paths) as CardProvider[]

const noCards = () =>
  Object.fromEntries(providers.map((provider) => [provider, []])) as unknown as Record<
    CardProvider,
    readonly SavedCard[]
  >

interface SetupIntent {
  success?: boolean
  clientSecret?: string
  /** Why there is none, for the customer. */
  message?: string
}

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

  /** Lets Stripe's card form take a card. Rejects with the reply when there is no secret. */
  async createSetupIntent(): Promise<{ clientSecret: string }> {
    const { clientSecret, ...reply } =
      (await this.use.accountBackend.get<SetupIntent>('/card/createSetupIntent')) ?? {}
    return reply.success && clientSecret ? { clientSecret } : Promise.reject(reply)
  }

  /** Keeps a card that Stripe's form has taken. */
  async setupPaymentMethod(paymentMethodId: string, corporate: 0 | 1) {
    const reply = await this.use.accountBackend.post<{ created?: boolean; message?: string }>(
      '/card/setupPaymentMethod',
      { paymentMethodId, corporate },
    )
    // The card is saved, whether or not the list can be had now.
    await this.refresh('STRIPE').catch(() => {})
    return reply
  }

  async deletePaymentMethod(paymentMethodId: string) {
    const path = '/card/deletePaymentMethod'
    const reply = await this.use.accountBackend.post<{ deleted?: boolean }>(path, { paymentMethodId })
    await this.refresh('STRIPE').catch(() => {})
    // The phone may have answered with the list that it keeps.
    const isOther = ({ id }: SavedCard) => !idFilterComparator(id, paymentMethodId)
    if (reply?.deleted) this.state.STRIPE = this.state.STRIPE.filter(isOther)
    return reply
  }
}

declare module '../foundation/services' {
  interface Services {
    readonly savedCards: SavedCardsService
  }
}

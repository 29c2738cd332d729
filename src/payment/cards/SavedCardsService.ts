import { shallowReactive } from 'vue'
import type { Services } from '../../foundation/services'
import { idFilterComparator } from '../../foundation/values/lists'
import { listOrNothing } from '../../foundation/values/reader'
import type { PaymentProvider } from '../../foundation/settings/payment'
import { cardReader, normaliseCard, type SavedCard } from './savedCard'

type Uses = Pick<Services, 'accountBackend' | 'events' | 'storage'>

const ADYENS = 'adyenCards'

/** The providers that keep cards, as the backend's paths name them. */
const folders = {
  STRIPE: 'card',
  JUDOPAY: 'judopay',
  FREEDOMPAY: 'freedompay',
  ADYEN: 'adyen',
  NETS: 'nets',
  WORLDLINESWISS: 'worldlineswiss',
} as const satisfies Partial<Record<PaymentProvider, string>>

export type CardProvider = keyof typeof folders
/** Adyen itself lists the cards that it keeps. */
type ListedProvider = Exclude<CardProvider, 'ADYEN'>

const providers = Object.keys(folders) as CardProvider[]
export const listedProviders = providers.filter(
  (provider): provider is ListedProvider => provider !== 'ADYEN',
)

/** Providers without cards of their own use those of Stripe. */
export const cardProviderOf = (provider: PaymentProvider): CardProvider =>
  providers.find((one) => one === provider) ?? 'STRIPE'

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

interface SetupReply {
  created?: boolean
  /** In both cases for the customer. */
  message?: string
}

/** The customer's saved cards by payment provider. */
export class SavedCardsService {
  readonly state = shallowReactive(noCards())

  /** Somebody is on their way to the wallet for a new card. */
  private isWished = false

  constructor(private readonly use: Uses) {
    use.events.on('userLogOut', () => {
      Object.assign(this.state, noCards())
      this.isWished = false
    })
  }

  /** The wallet opens its provider's page for a new card at its next visit. */
  wish(): void {
    this.isWished = true
  }

  /** Whether somebody wished for a card. It is met once. */
  meetWish(): boolean {
    const { isWished } = this
    this.isWished = false
    return isWished
  }

  find(provider: CardProvider, id: string | number): SavedCard | undefined {
    return this.state[provider].find((card) => idFilterComparator(card.id, id))
  }

  /** Whether another provider keeps this card, or may: some customers go to sites with several. */
  async isElsewhere(provider: CardProvider, id: string | number): Promise<boolean> {
    const [silent, adyens] = await Promise.all([this.refreshAll(), this.adyensLast()])
    if (provider !== 'ADYEN' && adyens.some((last) => idFilterComparator(last, id))) return true
    return providers.some((one) => one !== provider && (silent.includes(one) || this.find(one, id)))
  }

  /** Its kit lists them, at its own sites alone: elsewhere, those of the last time count. */
  keepAdyens(cards: readonly SavedCard[]): void {
    this.state.ADYEN = cards
    const ids = cards.map(({ id }) => id)
    void this.use.storage.setCustomData(ADYENS, ids)
  }

  /**
   * Without an answer, the cards that are known stay. `fresh`: rejects unless the backend itself has just told them;
   * else the phone may answer with those of the last time. `storeId`: as the provider keeps them for this outlet.
   */
  async refresh(provider: ListedProvider, fresh = false, storeId?: number): Promise<readonly SavedCard[]> {
    await this.ask(provider, fresh, storeId)
    return this.state[provider]
  }

  /** Asks only while none are known. */
  async know(provider: CardProvider): Promise<void> {
    if (provider !== 'ADYEN' && !this.state[provider].length) await this.refresh(provider)
  }

  /** Never rejects: providers of which nobody can tell keep their cards, and are named. */
  async refreshAll(): Promise<readonly CardProvider[]> {
    const ask = (provider: ListedProvider) => this.ask(provider).catch(() => false)
    const answers = await Promise.all(listedProviders.map(ask))
    return listedProviders.filter((_provider, place) => !answers[place])
  }

  /** Lets Stripe's card form take a card. Rejects with the reply when there is no secret. */
  async createSetupIntent(): Promise<{ clientSecret: string }> {
    const { clientSecret, ...reply } =
      (await this.use.accountBackend.get<SetupIntent>('/card/createSetupIntent')) ?? {}
    return reply.success && clientSecret ? { clientSecret } : Promise.reject(reply)
  }

  /** Keeps a card that Stripe's form has taken. Without an answer, the list tells whether it was kept. */
  async setupPaymentMethod(paymentMethodId: string, corporate: 0 | 1): Promise<SetupReply | null> {
    const body = { paymentMethodId, corporate }
    try {
      const reply = await this.use.accountBackend.post<SetupReply>('/card/setupPaymentMethod', body)
      // The card is saved, whether or not the list can be had now.
      await this.refresh('STRIPE').catch(() => {})
      return reply
    } catch (reason) {
      await this.refresh('STRIPE', true).catch(() => Promise.reject(reason))
      return this.find('STRIPE', paymentMethodId) ? { created: true } : Promise.reject(reason)
    }
  }

  /** Whether the card is gone. */
  async deletePaymentMethod(provider: CardProvider, paymentMethodId: string | number): Promise<boolean> {
    const path = `/${folders[provider]}/deletePaymentMethod`
    const { accountBackend } = this.use
    const reply = await accountBackend
      .post<{ deleted?: boolean }>(path, { paymentMethodId })
      .catch(() => null)
    const isTold =
      provider !== 'ADYEN' &&
      (await this.refresh(provider, true).then(
        () => true,
        () => false,
      ))
    if (isTold && !reply) return !this.find(provider, paymentMethodId)
    if (!reply?.deleted) return false
    const isOther = ({ id }: SavedCard) => !idFilterComparator(id, paymentMethodId)
    this.state[provider] = this.state[provider].filter(isOther)
    return true
  }

  /** False: neither the backend nor the phone can tell. */
  private async ask(provider: ListedProvider, fresh = false, storeId?: number): Promise<boolean> {
    const path = `/${folders[provider]}/listPaymentMethods${storeId ? `?storeId=${storeId}` : ''}`
    const reply = await this.use.accountBackend.cached(path, listOrNothing(cardReader), { fresh })
    if (reply) this.state[provider] = reply.map(normaliseCard)
    return !!reply
  }

  /** The ids of Adyen's cards. */
  private async adyensLast(): Promise<readonly SavedCard['id'][]> {
    const kept = await this.use.storage.getCustomData<readonly SavedCard['id'][]>(ADYENS).catch(() => null)
    return Array.isArray(kept) ? kept : []
  }
}

declare module '../../foundation/services' {
  interface Services {
    readonly savedCards: SavedCardsService
  }
}

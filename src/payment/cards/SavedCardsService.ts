import { shallowReactive } from 'vue'
import type { Services } from '../../foundation/services'
import { idFilterComparator } from '../../foundation/values/lists'
import { listOrNothing } from '../../foundation/values/reader'
import type { PaymentProvider } from '../../foundation/settings/payment'
import { cardReader, normaliseCard, type SavedCard } from './savedCard'

const ADYENS = 'adyenCards'

/** Folders of the providers that keep cards, in the backend's paths. */
const folders = {
  STRIPE: 'card',
  JUDOPAY: 'judopay',
  FREEDOMPAY: 'freedompay',
  ADYEN: 'adyen',
  NETS: 'nets',
  WORLDLINESWISS: 'worldlineswiss',
} as const satisfies Partial<Record<PaymentProvider, string>>

export type CardProvider = keyof typeof folders
/** Providers whose cards the backend lists. Adyen lists its own. */
type ListedProvider = Exclude<CardProvider, 'ADYEN'>

const providers = Object.keys(folders) as CardProvider[]
export const listedProviders = providers.filter(
  (provider): provider is ListedProvider => provider !== 'ADYEN',
)

/** The provider whose saved cards pay. Those without cards of their own use Stripe's. */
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
  /** Reason for a refusal, in words for the customer. */
  message?: string
}

interface SetupReply {
  created?: boolean
  /** Words for the customer, also after a success. */
  message?: string
}

/** The customer's saved cards by payment provider. */
export class SavedCardsService {
  readonly state = shallowReactive(noCards())

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => Object.assign(this.state, noCards()))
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

  /** Keeps Adyen's cards. Its kit lists them at its own sites alone; elsewhere, those of the last time count. */
  keepAdyens(cards: readonly SavedCard[]): void {
    this.state.ADYEN = cards
    const ids = cards.map(({ id }) => id)
    void this.use.storage.setCustomData(ADYENS, ids)
  }

  /**
   * Asks for a provider's cards. Without an answer, the known ones stay. `fresh`: rejects unless the backend itself has
   * answered; else the phone's stored copy may. `storeId`: for the cards that the provider keeps for this outlet.
   */
  async refresh(provider: ListedProvider, fresh = false, storeId?: number): Promise<readonly SavedCard[]> {
    await this.ask(provider, fresh, storeId)
    return this.state[provider]
  }

  /** Asks for a provider's cards while none are known. Those of the last time count until the backend answers. */
  async know(provider: CardProvider): Promise<void> {
    if (provider === 'ADYEN' || this.state[provider].length) return
    await this.use.http.fromPhone(() => this.refresh(provider)).catch(() => {})
    await this.refresh(provider)
  }

  /** Asks for all cards, and names the providers that gave no answer, whose known cards stay. Never rejects. */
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

  /** Deletes a card. The result tells whether it is gone. */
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

  /** Asks for a provider's cards. False: neither the backend nor the phone knows them. */
  private async ask(provider: ListedProvider, fresh = false, storeId?: number): Promise<boolean> {
    const path = `/${folders[provider]}/listPaymentMethods${storeId ? `?storeId=${storeId}` : ''}`
    const reply = await this.use.accountBackend.cached(path, listOrNothing(cardReader), { fresh })
    if (reply) this.state[provider] = reply.map(normaliseCard)
    return !!reply
  }

  /** Ids of Adyen's cards as its kit last listed them. */
  private async adyensLast(): Promise<readonly SavedCard['id'][]> {
    const kept = await this.use.storage.getCustomData<readonly SavedCard['id'][]>(ADYENS).catch(() => null)
    return Array.isArray(kept) ? kept : []
  }
}

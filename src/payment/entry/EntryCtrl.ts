import { shallowReactive } from 'vue'
import { isUnanswered, messageOf } from '../../foundation/http/reply'
import { Busy } from '../../foundation/screens/busy'
import type { Services } from '../../foundation/services'
import { capitalizeFirstLetter } from '../../foundation/values/text'
import type { TesselWallet } from '../../ordering/tenders/wallets'
import { askBank } from '../cards/cardLibrary'
import type { SavedCard } from '../cards/savedCard'
import { cardsToPay, usualCard } from '../cards/usualCard'
import { operatorOf, type EntryCode, type Hold, type HoldReply, type Shop } from './operators'
import { paysEntry } from './purses'

export type EntryUses = Pick<
  Services,
  | 'actions'
  | 'autonomousStores'
  | 'brightness'
  | 'build'
  | 'currency'
  | 'defaultPayment'
  | 'navigation'
  | 'notices'
  | 'partner'
  | 'paymentProvider'
  | 'platform'
  | 'savedCards'
  | 'terms'
  | 'tesselAccounts'
  | 'texts'
>

const INVALID =
  'Error while validating selected payment method. Please make sure you have sufficient balance, then try again'
const NO_CODE = 'Error while generating entry code. Please try again'

/** What pays before the door of a shop without tills opens. */
export class EntryCtrl {
  readonly state = shallowReactive({
    card: null as SavedCard | null,
    /** Pays first; the card pays the rest. */
    purse: null as TesselWallet | null,
    /** Null while they are asked for. */
    purses: null as readonly TesselWallet[] | null,
  })
  readonly busy = new Busy()
  private readonly operator
  /** Money that is held, for which no code has come yet. */
  private held: { hold: Hold; by: string } | null = null

  /** `empty`: purses that were found empty in this visit. They stay out. */
  constructor(
    private readonly use: EntryUses,
    private readonly shop: Shop,
    private readonly empty: Set<number>,
  ) {
    this.operator = operatorOf(shop)
    this.state.card = usualCard(use)
    void this.askForPurses()
  }

  get cards(): readonly SavedCard[] {
    return cardsToPay(this.use)
  }

  /** As people read it, in the shop's own money. */
  get amount(): { currencySymbol: string; preauthAmount: string } {
    const { currency } = this.use
    const symbol = currency.getCurrencyMap()[this.shop.currency ?? ''] || '$'
    return { currencySymbol: symbol, preauthAmount: currency.formatCount(this.operator.amount(this.shop)) }
  }

  choose(card: SavedCard): void {
    this.state.card = card
  }

  /** A second tap takes it back. */
  choosePurse(purse: TesselWallet): void {
    this.state.purse = this.state.purse === purse ? null : purse
  }

  /** The code that opens the door. Null: people know why there is none. */
  async enter(): Promise<EntryCode | null> {
    return (await this.busy.run(() => this.findCode())) ?? null
  }

  private async findCode(): Promise<EntryCode | null> {
    const { card, purse } = this.state
    if (!card) return this.refuse('Please select a card to proceed')
    const by = `${card.id}/${purse?.databaseId ?? ''}`
    if (this.held?.by !== by) {
      const hold = await this.hold(card, purse)
      this.held = hold && { hold, by }
    }
    return this.held && this.askForCode(this.held.hold)
  }

  private async hold(card: SavedCard, purse: TesselWallet | null): Promise<Hold | null> {
    const { autonomousStores } = this.use
    const means = { cardId: card.id, tesselTenderId: purse?.databaseId ?? null }
    let reply: HoldReply | null
    try {
      reply = await this.operator.hold(autonomousStores, this.shop.id, means)
    } catch (refusal) {
      return isUnanswered(refusal) ? this.tellThatItMayBeHeld() : this.refuse(wordsOf(refusal) ?? INVALID)
    }
    if (!reply) return this.refuse(INVALID)
    const { id, paymentIntentId = null, payment_intent_client_secret: secret, requires_action: asks } = reply
    if (!id) return this.refuse(INVALID)
    return asks && secret ? this.askBank(secret, id) : { id, paymentIntentId }
  }

  private async askBank(secret: string, id: number): Promise<Hold | null> {
    const { actions, texts } = this.use
    try {
      const paymentIntentId = await askBank(this.use, { country: this.shop.country ?? 'GB' })(secret)
      if (!paymentIntentId) return this.tellThatItMayBeHeld()
      actions.record('Confirm preauth authentication success', { paymentIntentId })
      return { id, paymentIntentId }
    } catch (words) {
      const message = typeof words === 'string' && words ? words : texts.t('PAYMENT_AUTHENTICATION_FAILED')
      actions.record('Confirm preauth authentication failure', { message }, true)
      return this.refuse(message)
    }
  }

  /** Without one the money stays held, and the next tap asks for it again. */
  private async askForCode(hold: Hold): Promise<EntryCode | null> {
    const { autonomousStores } = this.use
    try {
      const code = await this.operator.code(autonomousStores, this.shop.id, hold)
      if (!code?.text) return this.refuse(NO_CODE)
      this.held = null
      return code
    } catch (refusal) {
      return this.refuse(wordsOf(refusal) ?? NO_CODE)
    }
  }

  private refuse(words: string): null {
    const { notices, texts } = this.use
    void notices.alert(words, capitalizeFirstLetter(texts.t('ERROR')))
    return null
  }

  /** Nobody is told to try again: it would be held twice. */
  private tellThatItMayBeHeld(): null {
    const { notices, texts } = this.use
    void notices.alert(texts.t('THE_AMOUNT_MAY_BE_HELD___'), texts.t('NO_ANSWER_YET'))
    return null
  }

  private async askForPurses(): Promise<void> {
    const all = await this.use.tesselAccounts.getTesselWallets(this.shop.id).catch(() => [])
    for (const purse of all) if (!paysEntry(purse)) this.empty.add(purse.databaseId)
    this.state.purses = all.filter(({ databaseId }) => !this.empty.has(databaseId))
  }
}

/** Some refusals have their words one level deeper. */
const wordsOf = (refusal: unknown): string | null =>
  messageOf(refusal) ??
  (typeof refusal === 'object' && refusal && 'error' in refusal ? messageOf(refusal.error) : null)

import { shallowReactive } from 'vue'
import { isRefusal, messageOf } from '../../foundation/http/reply'
import { Busy } from '../../foundation/screens/Busy'
import { fetchLate } from '../../foundation/screens/fetchLate'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { TextKey } from '../../foundation/texts/keys'
import type { Services } from '../../foundation/services'
import type { TesselWallet } from '../../ordering/tenders/purses'
import { askBank } from '../cards/cardLibrary'
import type { SavedCard } from '../cards/savedCard'
import { cardsToPay, knowCardsToPay, usualCard } from '../cards/usualCard'
import { hasNetwork } from '../purchase/hasNetwork'
import { operatorOf, type EntryCode, type Hold, type HoldReply, type Shop } from './operators'
import { paysEntry } from './purses'

const INVALID: TextKey = 'ERROR_WHILE_VALIDATING_SELECTED_PAYMENT_METHOD'
const NO_CODE: TextKey = 'ERROR_WHILE_GENERATING_ENTRY_CODE'

/** The choice of what pays before the door of a shop without tills opens. */
export class EntryCtrl {
  readonly state = shallowReactive({
    /** The chosen card; null: people haven't chosen any. */
    chosen: null as SavedCard | null,
    /** The purse that pays first; the card pays the rest. */
    purse: null as TesselWallet | null,
    /** Purses that can pay here; null while they are asked for. */
    purses: null as readonly TesselWallet[] | null,
  })
  readonly busy = new Busy()
  private readonly operator
  private readonly isSameCustomer

  constructor(
    private readonly use: Services,
    /** Ends with the screen that shows the shop. */
    private readonly life: Lifetime,
    private readonly shop: Shop,
    /** Ids of purses that were found empty, here or at an earlier door. They stay out. */
    private readonly emptyPurses: Set<number>,
  ) {
    this.operator = operatorOf(shop)
    this.isSameCustomer = use.session.watch()
    void this.askForPurses()
    knowCardsToPay(use).catch(() => {})
  }

  /** The card that pays. Cards may come after the window. */
  get card(): SavedCard | null {
    return this.state.chosen ?? usualCard(this.use)
  }

  get cards(): readonly SavedCard[] {
    return cardsToPay(this.use)
  }

  /** The amount to hold, as people read it in the shop's own money. */
  get amount(): { currencySymbol: string; preauthAmount: string } {
    const { currency } = this.use
    const symbol = currency.getCurrencyMap()[this.shop.currency ?? ''] || '$'
    return { currencySymbol: symbol, preauthAmount: currency.formatCount(this.operator.amount(this.shop)) }
  }

  choose(card: SavedCard): void {
    this.state.chosen = card
  }

  /** Chooses a purse. A second tap takes it back. */
  choosePurse(purse: TesselWallet): void {
    this.state.purse = this.state.purse === purse ? null : purse
  }

  /** Holds the money and fetches the code that opens the door. Null: people know why there is none. */
  async enter(): Promise<EntryCode | null> {
    return (await this.busy.run(() => this.findCode())) ?? null
  }

  private async findCode(): Promise<EntryCode | null> {
    if (!this.card) await knowCardsToPay(this.use).catch(() => {})
    const { card, shop, use } = this
    const { purse } = this.state
    if (!card) return this.refuse('PLEASE_SELECT_A_CARD_TO_PROCEED')
    const by = [shop.id, card.id, purse?.databaseId].join('/')
    const held = await use.autonomousStores.holdOnce(by, () => this.hold(card, purse))
    return held && this.askForCode(held)
  }

  private async hold(card: SavedCard, purse: TesselWallet | null): Promise<Hold | null> {
    const { operator, shop, use } = this
    if (!hasNetwork(use)) return null
    const means = { cardId: card.id, tesselTenderId: purse?.databaseId ?? null }
    let reply: HoldReply | null
    try {
      const transactionId = this.paysInFrame ? await this.askInFrame(card) : null
      if (this.paysInFrame && !transactionId) return null
      reply = await operator.hold(use.autonomousStores, shop.id, { ...means, transactionId })
    } catch (refusal) {
      const words = wordsOf(refusal)
      return words || isRefusal(refusal) ? this.refuse(words ?? INVALID) : this.tellThatItMayBeHeld()
    }
    if (!reply) return this.refuse(INVALID)
    const { id, paymentIntentId = null, payment_intent_client_secret: secret, requires_action: asks } = reply
    if (!id) return this.refuse(INVALID)
    return asks && secret ? this.askBank(secret, id) : { id, paymentIntentId }
  }

  /** True for British shops whose cards lie at Freedompay: there, the provider has the card's bank agree first. */
  private get paysInFrame(): boolean {
    const { paymentProvider } = this.use
    const { provider } = paymentProvider
    return this.operator.paysInFrames === true && this.shop.country === 'GB' && provider === 'FREEDOMPAY'
  }

  /** Has the card's bank agree. Null: it hasn't, and people know why. */
  private async askInFrame({ id }: SavedCard): Promise<string | null> {
    const { life, operator, shop, use } = this
    const frame = await fetchLate(use, () => import('../freedompay/holdInFrame'))
    return frame && frame.holdInFrame(use, life, shop, String(id), operator.amount(shop))
  }

  private async askBank(secret: string, id: number): Promise<Hold | null> {
    const { actions, texts } = this.use
    actions.record('Buy credit handle authentication')
    try {
      const paymentIntentId = await askBank(this.use, { country: this.shop.country ?? 'GB' })(secret)
      if (!paymentIntentId) {
        actions.record('Confirm preauth authentication error', { message: 'no answer' }, true, true)
        return this.tellThatItMayBeHeld()
      }
      actions.record('Confirm preauth authentication success', { paymentIntentId })
      return { id, paymentIntentId }
    } catch (words) {
      const message = typeof words === 'string' && words ? words : texts.t('PAYMENT_AUTHENTICATION_FAILED')
      actions.record('Confirm preauth authentication failure', { message }, true)
      return this.refuse(message)
    }
  }

  /** Asks for the code. Without one the money stays held, and the next tap asks again. */
  private async askForCode(hold: Hold): Promise<EntryCode | null> {
    const { autonomousStores } = this.use
    try {
      const code = await this.operator.code(autonomousStores, this.shop.id, hold)
      if (!code?.text) return this.refuse(NO_CODE)
      autonomousStores.spendHeld()
      return code
    } catch (refusal) {
      return this.refuse(wordsOf(refusal) ?? NO_CODE)
    }
  }

  /** Tells why there is no code, in the backend's words or by a text key. */
  private refuse(words: string): null {
    return this.tell(this.use.texts.lookUp(words), 'ERROR')
  }

  /** Tells that the amount may be held. Nobody is told to try again: it would be held twice. */
  private tellThatItMayBeHeld(): null {
    return this.tell(this.use.texts.t('THE_AMOUNT_MAY_BE_HELD___'), 'NO_ANSWER_YET')
  }

  /** Tells the customer, but nobody else who uses the phone by now: it is about money. */
  private tell(message: string, title: TextKey): null {
    const { notices, texts } = this.use
    if (this.isSameCustomer()) void notices.alert(message, texts.title(title))
    return null
  }

  private async askForPurses(): Promise<void> {
    const all = await this.use.tesselAccounts.getTesselWallets(this.shop.id).catch(() => [])
    for (const purse of all) if (!paysEntry(purse)) this.emptyPurses.add(purse.databaseId)
    this.state.purses = all.filter(({ databaseId }) => !this.emptyPurses.has(databaseId))
  }
}

/** The words of a refusal. Some have them one level deeper. */
const wordsOf = (refusal: unknown): string | null =>
  messageOf(refusal) ??
  (typeof refusal === 'object' && refusal && 'error' in refusal ? messageOf(refusal.error) : null)

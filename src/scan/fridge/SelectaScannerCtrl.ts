import { shallowReactive } from 'vue'
import type { Store } from '../../catalogue/records/store'
import type { VendingReply } from '../../catalogue/stores/AutonomousStoresService'
import { isRefusal, isUnanswered, messageOf } from '../../foundation/http/reply'
import { Busy } from '../../foundation/screens/Busy'
import { fetchLate } from '../../foundation/screens/fetchLate'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import { idFilterComparator } from '../../foundation/values/lists'
import { askBank } from '../../payment/cards/cardLibrary'
import type { SavedCard } from '../../payment/cards/savedCard'
import { newCardScreen } from '../../payment/cards/goToNewCard'
import type { CardProvider } from '../../payment/cards/SavedCardsService'
import { usualCard } from '../../payment/cards/usualCard'
import { hasNetwork } from '../../payment/purchase/hasNetwork'

/** Milliseconds between two questions for the same purchase. */
const PAUSE = 5_000

/** A card opens a vending fridge, and pays for what is taken. */
export class SelectaScannerCtrl {
  readonly state = shallowReactive({
    /** The chosen card; null: people haven't chosen any. */
    chosen: null as SavedCard | null,
    usesAllowances: true,
    /** True from when the door opens until the fridge says what was taken. */
    isWaiting: false,
  })
  readonly busy = new Busy()

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.selecta-scanner'>,
  ) {
    const { actions, customer, navigation, savedCards } = use
    actions.record('access page', { page: 'SelectaScanner', storeId: screen.params.storeId })
    screen.onBack(() => this.back())
    savedCards.know(this.provider).catch(() => {})
    if (this.store) void customer.retrieve().catch(() => {})
    else void navigation.go('app.home', {}, { replace: true })
  }

  get store(): Store | undefined {
    return this.use.stores.getStore(Number(this.screen.params.storeId))
  }

  /** Cards may come after the screen. */
  get card(): SavedCard | null {
    return this.state.chosen ?? usualCard(this.use, this.provider)
  }

  get cards(): readonly SavedCard[] {
    return this.use.savedCards.state[this.provider]
  }

  /** The amount that is held until the fridge has told what was taken. */
  get amount(): string {
    const { selectaConfig, currency = '' } = this.store ?? {}
    return this.use.currency.format(selectaConfig?.selectaPreauthAmount ?? 0, currency)
  }

  choose(card: SavedCard): void {
    this.state.chosen = card
  }

  addCard(): void {
    void this.use.navigation.go(newCardScreen(this.provider))
  }

  back(): void {
    this.use.navigation.backTo('app.home')
  }

  /** Holds an amount on the card, and opens the fridge. A second tap or try holds nothing more. */
  async enterStore(): Promise<void> {
    await this.busy.run(async () => {
      if (!this.card) await this.use.savedCards.know(this.provider).catch(() => {})
      const { card } = this
      const { usesAllowances } = this.state
      if (!card) {
        this.tell(this.use.texts.t('PLEASE_SELECT_A_CARD_TO_PROCEED'), 'ERROR')
        return
      }
      const by = [this.store?.id, card.id, usesAllowances].join('/')
      const held = await this.use.autonomousStores.holdOnce(by, () => this.hold(card))
      const opened = held === null || this.screen.life.ended ? null : await this.openFridge(card, held)
      if (opened !== null) await this.waitForReceipt(opened)
    })
  }

  /** The provider whose cards open fridges at this site. */
  private get provider(): CardProvider {
    const { provider } = this.use.paymentProvider
    return provider === 'JUDOPAY' || provider === 'FREEDOMPAY' ? provider : 'STRIPE'
  }

  private async hold(card: SavedCard): Promise<number | string | null> {
    const { autonomousStores } = this.use
    if (!hasNetwork(this.use)) return null
    try {
      const reply = await autonomousStores.selectaPayment(card.id, this.store?.id, this.state.usesAllowances)
      const {
        payment_intent_client_secret: secret,
        requires_action: asks,
        selectaTransactionId,
      } = reply ?? {}
      if (!reply?.success || !selectaTransactionId || (asks && !secret)) {
        this.tellNotHeld(reply)
        return null
      }
      return !asks || !secret || (await this.askBank(secret)) ? selectaTransactionId : null
    } catch (refusal) {
      this.tellNotHeld(refusal)
      return null
    }
  }

  private tellNotHeld(reply: unknown): void {
    const { texts } = this.use
    if (isRefusal(reply)) this.tell(messageOf(reply) ?? texts.t('PAYMENT_AUTHENTICATION_FAILED'), 'ERROR')
    else this.tell(texts.t('THE_AMOUNT_MAY_BE_HELD___'), 'NO_ANSWER_YET')
  }

  private async askBank(secret: string): Promise<boolean> {
    const { actions, texts } = this.use
    actions.record('Selecta pre-auth handle authentication')
    try {
      const paymentIntentId = await askBank(this.use, this.store, true)(secret)
      if (paymentIntentId) actions.record('Selecta pre-auth authentication success', { paymentIntentId })
      else this.tell(texts.t('THE_AMOUNT_MAY_BE_HELD___'), 'NO_ANSWER_YET')
      return !!paymentIntentId
    } catch (words) {
      const message = typeof words === 'string' && words ? words : texts.t('PAYMENT_AUTHENTICATION_FAILED')
      actions.record('Selecta pre-auth authentication failure', { message }, true)
      this.tell(message, 'ERROR')
      return false
    }
  }

  /** Opens the fridge by its code. The answer is the id of the purchase; null: it stays closed, and people know why. */
  private async openFridge(card: SavedCard, held: number | string): Promise<number | string | null> {
    const { actions, autonomousStores, texts } = this.use
    const scanner = await fetchLate(this.use, () => import('../../customisation/scanning/scanners'))
    const code = await scanner?.scanFridge(this.use)
    if (!code || this.screen.life.ended) return null
    actions.record('Selecta Scan recognised', { code })
    try {
      const reply = await autonomousStores.selectaConnect({
        data: JSON.stringify({ data: code }),
        token: card.id,
        storeId: this.store?.id ?? 0,
        isAllowanceSelected: this.state.usesAllowances,
        selectaTransactionId: held,
      })
      if (reply?.success) {
        actions.record('Selecta connect response', { data: reply })
        autonomousStores.spendHeld()
        return reply.selectaTransactionId ?? held
      }
      actions.record('Selecta connect error', { error: reply?.message ?? '' }, true)
      this.tell(reply?.message || texts.t('SELECTA_FRIDGE_CONNECTION_FAILED'), 'SCAN_UNSUCCESSFUL')
    } catch (refusal) {
      // Without a clear no, the door may be open: the amount held for it doesn't count for the next visit.
      if (!isRefusal(refusal)) this.screen.life.onEnd(() => autonomousStores.spendHeld())
      const words = messageOf(refusal) ?? texts.t('SELECTA_FRIDGE_CONNECTION_FAILED')
      this.tell(words, 'SCAN_UNSUCCESSFUL')
    }
    return null
  }

  /**
   * Waits until the door is shut, which may take minutes. People who leave meanwhile find the purchase among their
   * orders.
   */
  private async waitForReceipt(id: number | string): Promise<void> {
    const { actions, navigation, texts } = this.use
    const { life } = this.screen
    this.state.isWaiting = true
    navigation.prepare('app.latest-order')
    const reply = await this.receiptOf(id)
    if (life.ended) return
    if (reply?.success) {
      const orderId = await this.orderId()
      if (life.ended) return
      await navigation.go('app.latest-order', { orderId }, { replace: true }).catch(() => {})
    }
    this.state.isWaiting = false
    if (reply?.success) return
    actions.record('Selecta get receipt error', { error: reply?.message ?? '' }, true)
    this.tell(reply?.message || texts.t('SELECTA_FRIDGE_RECEIPT_FAILED'), 'ERROR')
  }

  /** The order for what was taken. Without its id, the next screen might show another order that is still running. */
  private async orderId(): Promise<number | undefined> {
    const order = await this.use.latestOrder.refreshLatestOrder().catch(() => null)
    return order && idFilterComparator(order.storeId, this.store?.id) ? order.id : undefined
  }

  /** Asks until there is an answer, so that nobody has to open the fridge a second time. */
  private async receiptOf(id: number | string): Promise<VendingReply | null> {
    const { life } = this.screen
    for (;;) {
      try {
        return await this.use.autonomousStores.selectaReceipt(id, this.state.usesAllowances)
      } catch (refusal) {
        if (life.ended || !isUnanswered(refusal)) return { message: messageOf(refusal) ?? '' }
        await life.pause(PAUSE)
      }
    }
  }

  private tell(message: string, title: TextKey): void {
    const { notices, texts } = this.use
    if (!this.screen.life.ended) void notices.alert(message, texts.title(title))
  }
}

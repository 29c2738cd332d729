/*
 * Lets a customer type a code and redeem it, once it is known how they can pay. Loading checks the
 * phone's wallet and, where the provider uses saved cards, those cards; it sets either isReady or
 * trouble. Without a means to pay, both loading and the popup lead to the offer to add a card. A
 * code that fails is kept and filled in again the next time the popup opens.
 */
import { shallowReactive } from 'vue'
import { AccountChanged } from '../../foundation/http/AccountChanged'
import { Busy } from '../../foundation/screens/Busy'
import type { Screen } from '../../foundation/screens/screen'
import { reasonOf } from '../../foundation/screens/trouble'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import { goToNewCard } from '../../payment/cards/goToNewCard'
import { knowCardsToPay } from '../../payment/cards/usualCard'
import { providers } from '../../payment/providers'
import { backToSite } from '../backToSite'

/** Codes that bring the customer something. */
export class RedeemCtrl {
  readonly redeeming = new Busy()
  /**
   * Covers the open prompt, while redeeming covers just the request, so the page can show the two
   * differently.
   */
  private readonly asking = new Busy()
  private readonly state = shallowReactive({ isReady: false, trouble: null as TextKey | null })
  /** A code that got no answer, so that nobody has to type it again. */
  private unanswered = ''

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.redeem'>,
  ) {
    use.actions.record('access page', { page: 'Redeem' })
    screen.onBack(() => this.back())
    // Coming online retries the load until it has succeeded once; after that, network changes are
    // ignored.
    const load = (online: boolean) => online && !this.isReady && void this.load()
    screen.life.onEnd(use.platform.network.onChange(load))
    void this.load()
  }

  /** Whether it is known how the customer can pay. */
  get isReady(): boolean {
    return this.state.isReady
  }

  get trouble(): TextKey | null {
    return this.state.trouble
  }

  /** The credit as text. Null: it isn't known yet. */
  get credit(): string | null {
    const { credit, currency, stores } = this.use
    const { balance } = credit.state
    // A balance of 0 is a known credit and gets formatted; only null means unknown.
    return balance === null ? null : currency.format(balance, stores.siteCurrency)
  }

  async load(): Promise<void> {
    const { credit, phoneWallet, platform, savedCards, stores } = this.use
    // Loads can overlap when the network returns. After the wait, this tells whether the answer is
    // still wanted, so an outdated one changes nothing.
    const isAwaited = this.screen.life.ask('cards')
    const { cards } = providers[this.provider]
    this.state.trouble = null
    // Runs beside the rest and ignores failure: the balance is for display, and the page can be
    // used without it.
    void credit.refreshBalance().catch(() => {})
    try {
      // For a provider without saved cards the second entry is no promise, which Promise.all
      // simply lets through.
      await Promise.all([phoneWallet.check(stores.siteStore), cards && knowCardsToPay(this.use)])
      if (!isAwaited()) return
      this.state.isReady = true
      // Offered here even if the wallet would do, as this looks at saved cards alone; canPay makes
      // the finer decision when the popup is asked for.
      if (cards && !savedCards.state[cards].length) await this.offerCard()
    } catch (refusal) {
      if (isAwaited()) this.state.trouble = reasonOf(refusal, platform)
    }
  }

  async showRedeemCodePopup(): Promise<void> {
    const { notices, platform, texts } = this.use
    if (!this.canPay) {
      await this.offerCard()
      return
    }
    await this.asking.run(async () => {
      const code = await platform.dialogs.prompt({
        title: texts.t('REDEEM'),
        message: texts.sentence('ENTER_YOUR_REDEMPTION_CODE'),
        value: this.unanswered,
        ok: texts.t('OK'),
        cancel: texts.t('CANCEL'),
      })
      // An empty string means that OK was pressed without a code, which gets a message. Any other
      // answer without a code ends quietly.
      if (code) await this.redeeming.run(() => this.redeem(code))
      else if (code === '') await notices.alert(texts.t('PLEASE_ENTER_A_REDEMPTION_CODE'), texts.t('ERROR'))
    })
  }

  back(): void {
    backToSite(this.use)
  }

  private async redeem(code: string): Promise<void> {
    const { credit, customer, notices, rewards, texts } = this.use
    try {
      const { message, title } = await rewards.referralRedeem(code)
      this.unanswered = ''
      // Fetches the customer again, as the code may have changed the record. The success message
      // doesn't wait for it.
      customer.retrieve().catch(() => {})
      void notices.alert(message, title)
    } catch (refusal) {
      // When the account has changed, the old customer's code is neither kept nor reported, and
      // the balance isn't refreshed from here.
      if (refusal instanceof AccountChanged) return
      this.unanswered = code
      const message = this.say('AN_UNKNOWN_ERROR_OCCURRED', 'PLEASE_TRY_AGAIN_OR_CONTACT_CUSTOMER_SUPPORT')
      void notices.alert(message, texts.t('ERROR'))
    }
    // The code may have worked even without an answer.
    credit.refreshBalance().catch(() => {})
  }

  private get provider() {
    return this.use.paymentProvider.provider
  }

  /**
   * Whether the customer can pay. Providers that ask for the card on their own page need no saved one. Some others
   * accept the phone's wallet in its place.
   */
  private get canPay(): boolean {
    const { phoneWallet, savedCards } = this.use
    const { cards } = providers[this.provider]
    const wantsCard = cards === 'JUDOPAY' || cards === 'FREEDOMPAY'
    // Read from left to right: no saved cards needed, or at least one saved, or a wallet that is
    // ready with a provider that takes it. For the two providers named above, a ready wallet
    // without a card isn't enough.
    return !cards || savedCards.state[cards].length > 0 || (!wantsCard && phoneWallet.state.ready !== null)
  }

  private async offerCard(): Promise<void> {
    const { notices, texts } = this.use
    const message = this.say(
      'YOU_DO_NOT_HAVE_ANY_CARDS_STORED',
      'PLEASE_ADD_YOUR_PAYMENT_DETAILS_TO_REDEEM_A_CODE',
    )
    const title = texts.title('ADD_CARD')
    const adds = await notices.confirm(message, title, { yes: 'ADD_CARD', no: 'LATER' })
    // The dialog may be answered after the page has gone, and then nobody should be taken to the
    // card form.
    if (adds && !this.screen.life.ended) goToNewCard(this.use, this.provider)
  }

  /** Joins texts as whole sentences. */
  private say(...keys: TextKey[]): string {
    const { texts } = this.use
    return keys.map((key) => texts.sentence(key).trim()).join(' ')
  }
}

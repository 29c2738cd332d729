/*
 * Shows one saved card and deletes it on request. The current route picks the provider's page, and
 * the page in turn says which cards to search, which wallet to return to and whether to ask before
 * deleting. A deletion runs under the busy flag, and its result either leaves for the wallet or
 * brings a notice.
 */
import { Busy } from '../../foundation/screens/Busy'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import { cardPageOf, type CardRoute } from '../providers'
import type { SavedCard } from './savedCard'

/** The page of a saved card, for every provider. */
export class CardCtrl {
  readonly page
  /** Busy while the card is being deleted. */
  readonly busy = new Busy()
  readonly card: SavedCard | undefined

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<CardRoute>,
  ) {
    const { actions, navigation, savedCards } = use
    this.page = cardPageOf(navigation.current!.name as CardRoute)
    // Needs the page set above, which names the provider whose cards are searched.
    this.card = savedCards.find(this.page.cards, screen.params.paymentMethodId)
    actions.record('access page', { page: this.page.logName })
    screen.onBack(() => this.back())
    // Without a card there is nothing to show, so the screen leaves at once, unless its page may
    // open empty.
    if (!this.card && !this.page.opensEmpty) this.leave()
  }

  back(): void {
    this.use.navigation.backOrHome()
  }

  async deleteCard(): Promise<void> {
    const { card, page, use } = this
    if (!card || this.busy.now || !(await this.confirmDeletion())) return
    await this.busy.run(async () => {
      // True also where the deletion got no reply but the provider's fresh list no longer has the
      // card.
      const isGone = await use.savedCards.deletePaymentMethod(page.cards, card.id)
      // The customer may have left during the request; leaving now would move them off another
      // page.
      if (this.screen.life.ended) return
      if (isGone) this.leave()
      else this.tellFailure()
    })
  }

  /** Leaves for the wallet, which isn't there twice on the way back. */
  private leave(): void {
    const { navigation } = this.use
    // From the wallet, going back is enough. From elsewhere, the wallet takes the place of this
    // page in the history.
    if (navigation.previous?.name === this.page.wallet) navigation.back()
    else void navigation.go(this.page.wallet, {}, { replace: true })
  }

  private async confirmDeletion(): Promise<boolean> {
    const { platform, texts } = this.use
    if (!this.page.asks) return true
    const answer = await platform.dialogs.alert({
      title: texts.title('DELETE_CARD'),
      message: texts.question('DO_YOU_WANT_TO_DELETE_THIS_PAYMENT_METHOD'),
      buttons: [
        { text: texts.t('CANCEL'), answer: false, role: 'cancel' },
        { text: texts.title('YES'), answer: true, role: 'destructive' },
      ],
    })
    // A dialog that closes without an answer counts as a no.
    return answer ?? false
  }

  private tellFailure(): void {
    const { notices, texts } = this.use
    const sentences = [
      'AN_ERROR_OCCURRED_WHILE_ATTEMPTING_TO_DELETE_YOUR_CARD',
      'PLEASE_TRY_AGAIN_OR_CONTACT_CUSTOMER_SUPPORT',
    ] as const
    const message = sentences.map((key) => texts.sentence(key)).join('')
    void notices.alert(message, texts.t('DELETION_UNSUCCESSFUL'))
  }
}

/*
 * Takes a new card in Stripe's own field and has the backend keep it. The screen calls open() with
 * the element for the field, and addCard() needs that field to be there. Saving gets a secret from
 * the backend, lets the field set the card up with it, and passes the resulting payment method on
 * to the backend. The state tells the screen whether the field is ready and why a card was
 * refused.
 */
import { shallowReactive } from 'vue'
import { Busy } from '../../foundation/screens/Busy'
import type { Screen } from '../../foundation/screens/screen'
import { reasonOf } from '../../foundation/screens/trouble'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import type { CardField } from '../../platform/platform'
import { openCardLibrary } from './cardLibrary'
import { leaveWithCard } from './leaveWithCard'

/**
 * Sent as the `corporate` argument of setupPaymentMethod.
 */
const PERSONAL = 0

/** Saves a new card with Stripe, and leads back to where it was wanted. */
export class NewCardCtrl {
  readonly state = shallowReactive({
    isReady: false,
    /** Reason why there is no field for the card. */
    trouble: null as TextKey | null,
    /** Reason why the provider doesn't take the card, in its own words. */
    refusal: '',
  })
  /** Busy while a card is being saved. */
  readonly busy = new Busy()
  private field: CardField | null = null

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.payment-add'>,
  ) {
    use.actions.record('access page', { page: 'Payment - Stripe Add' })
    screen.onBack(() => this.back())
    // The field is created by hand in open(), so it has to be destroyed by hand too.
    screen.life.onEnd(() => {
      this.field?.hideKeyboard()
      this.field?.destroy()
      use.notices.hideKeyboard()
    })
  }

  async open(place: HTMLElement): Promise<void> {
    const { platform, stores, texts } = this.use
    this.state.trouble = null
    try {
      const library = await openCardLibrary(this.use, stores.siteStore)
      // The screen may end while the library loads. Its clean-up has run by then, and a field
      // created now would never be destroyed.
      if (this.screen.life.ended) return
      this.field = library.createCardField(texts.state.language || 'auto')
      this.field.mount(place)
      this.state.isReady = true
    } catch (reason) {
      this.state.trouble = reasonOf(reason, platform)
    }
  }

  back(): void {
    this.use.navigation.backOrHome()
  }

  hideKeyboard(): void {
    this.field?.hideKeyboard()
  }

  async addCard(): Promise<void> {
    this.hideKeyboard()
    this.state.refusal = ''
    await this.busy.run(async () => {
      try {
        const isSaved = await this.save()
        // The card stays saved if the screen has ended meanwhile; just the way back is dropped.
        if (isSaved && !this.screen.life.ended)
          leaveWithCard(this.use, 'app.payment', this.screen.params.subscriptionId)
      } catch (reason) {
        if (!this.screen.life.ended) this.use.notices.tellFailure('AN_UNKNOWN_ERROR_OCCURRED', reason)
      }
    })
  }

  private async save(): Promise<boolean> {
    const { savedCards } = this.use
    const { clientSecret } = await savedCards.createSetupIntent()
    // Rests on open() having created the field, which isReady tells.
    const taken = await this.field!.handleCardSetup(clientSecret)
    if (taken.error) {
      // A refusal by Stripe is shown on the page through the state, and the backend isn't asked to
      // keep anything.
      this.state.refusal = taken.error.message ?? this.use.texts.t('PAYMENT_AUTHENTICATION_FAILED')
      return false
    }
    const reply = await savedCards.setupPaymentMethod(taken.setupIntent.payment_method, PERSONAL)
    const isCreated = !!reply?.created
    // A card created without a message passes silently, and one with a message is titled
    // CARD_CREATED. A missing reply counts as not created, so it is told as CARD_DECLINED with
    // empty text.
    if (reply?.message || !isCreated) this.tell(isCreated ? 'CARD_CREATED' : 'CARD_DECLINED', reply?.message)
    return isCreated
  }

  private tell(title: TextKey, message = ''): void {
    const { notices, texts } = this.use
    void notices.alert(message, texts.title(title))
  }
}

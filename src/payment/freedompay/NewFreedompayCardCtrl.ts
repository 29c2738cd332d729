import { Busy } from '../../foundation/screens/Busy'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import { BillingForm, billingProfiles } from '../billing/BillingForm'
import type { BillingDetails } from '../billing/billingDetails'
import { leaveWithCard } from '../cards/leaveWithCard'
import { askInFrame } from './askInFrame'
import { awaitNewCard } from './awaitNewCard'
import { getFreedompayIframeConfigurationAddCard } from './frameConfigurations'
import { filledIn } from './frameFields'
import type { FramePlan } from './framePlan'

const WALLET = 'app.payment-freedompay'
const FAILURE = 'WE_ENCOUNTERED_AN_ERROR_WHILE_ADDING_THE_CARD'
/** Milliseconds that the provider needs at least. */
const PAUSE = 5_000

interface SaveReply {
  success?: boolean
  requiresAction?: boolean
}

/** Saves a new card with Freedompay: people say where it is billed, and type the card in the provider's frame. */
export class NewFreedompayCardCtrl {
  readonly billing: BillingForm
  /** Busy from the form to the end. */
  readonly busy = new Busy()

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.payment-freedompay-add'>,
  ) {
    use.actions.record('access page', { page: 'Payment - FreedomPay Add' })
    screen.onBack(() => this.back())
    screen.life.onEnd(() => use.notices.hideKeyboard())
    this.billing = new BillingForm(use, screen.life, billingProfiles.FREEDOMPAY)
    void this.load()
  }

  /** Goes back, but not while a card is being saved. */
  back(): void {
    if (!this.busy.now) this.use.navigation.backOrHome()
  }

  async next(): Promise<void> {
    const { notices, savedCards, texts } = this.use
    const { life, params } = this.screen
    const details = this.billing.check()
    if (!details) {
      notices.toast(this.billing.state.problem!.text)
      return
    }
    await this.busy.run(async () => {
      const known = this.readCards().then(
        ({ length }) => length,
        () => savedCards.state.FREEDOMPAY.length,
      )
      if (!(await askInFrame(this.use, life, this.planFor(details, known)))) return
      const message = texts.t('CARD_ADDED_SUCCESSFULLY')
      void notices.alert(message, texts.title('ADD_CARD'))
      await life.pause(PAUSE)
      await awaitNewCard(() => this.readCards(), await known)
      if (!life.ended) leaveWithCard(this.use, WALLET, params.subscriptionId)
    })
  }

  private planFor(details: BillingDetails, known: Promise<number>): FramePlan<true> {
    const { freedompay, texts } = this.use
    return {
      title: texts.t('ADD_CARD'),
      waiting: texts.t('THIS_CAN_TAKE_UP_TO_TEN_SECONDS'),
      path: 'loadIFrameContent',
      async configure() {
        const { freedompayPreAuthAmount } = await freedompay.credentialsOrNone(null)
        return filledIn(
          getFreedompayIframeConfigurationAddCard(),
          Number(freedompayPreAuthAmount) || 0,
          details,
        )
      },
      failure: 'THERE_WAS_AN_ERROR_USING_YOUR_CARD_',
      keys: 1,
      send: async (keys, { configuration: data, sessionKey }) => {
        const request = { data, sessionKey, paymentKey: keys.at(-1) }
        const reply = await this.save(request, known)
        if (!reply.success) return { refusal: FAILURE, title: texts.t('ADD_CARD') }
        return reply.requiresAction ? 'ask' : { done: true }
      },
    }
  }

  /** Saves the card. Without an answer, the list of cards tells whether it was kept: else it would be kept twice. */
  private async save(request: object, known: Promise<number>): Promise<SaveReply> {
    try {
      return (await this.use.accountBackend.post<SaveReply>('/freedompay/saveCardDetails', request)) ?? {}
    } catch {
      const cards = await this.readCards().catch(() => [])
      return { success: cards.length > (await known) }
    }
  }

  /** The saved cards as the backend lists them now. */
  private readCards() {
    const { savedCards, stores } = this.use
    return savedCards.refresh('FREEDOMPAY', true, stores.siteStore?.id)
  }

  private async load(): Promise<void> {
    const { freedompay } = this.use
    const credentials = freedompay.getFreedompayCredentials(null)
    if (!(await this.need(credentials, 'FREEDOMPAY_CREDENTIALS_NOT_FOUND'))) return
    const countries = await this.need(
      freedompay.retrieveCountryInformation(),
      'COUNTRY_INFORMATION_NOT_FOUND',
    )
    if (countries) this.billing.take(countries)
  }

  /** Asks for something without which no card can be added, and leads back where it is missing. */
  private async need<Answer>(asked: Promise<Answer>, title: TextKey): Promise<Answer | null> {
    try {
      return await asked
    } catch (reason) {
      if (this.screen.life.ended) return null
      this.use.notices.tellFailure(title, reason)
      void this.use.navigation.go(WALLET, {}, { replace: true })
      return null
    }
  }
}

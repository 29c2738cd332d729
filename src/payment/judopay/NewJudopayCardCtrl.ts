/*
 * Runs the screen for adding a card: it loads the billing countries at once, draws the card fields
 * on `open`, and on `addCard` has the card checked and then saved. `open` has to succeed first,
 * since `save` relies on the credentials and the form that it leaves behind. After their waits,
 * `open` and `addCard` look at `life.ended` before they show an outcome.
 */
import { shallowReactive } from 'vue'
import { Busy } from '../../foundation/screens/Busy'
import type { Screen } from '../../foundation/screens/screen'
import { reasonOf } from '../../foundation/screens/trouble'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import type { VaultForm } from '../../platform/platform'
import type { BillingDetails } from '../billing/billingDetails'
import { BillingForm, billingProfiles } from '../billing/BillingForm'
import { leaveWithCard } from '../cards/leaveWithCard'
import { getJudopayIframeConfiguration } from '../iframeConfigurations'
import type { JudopayCredentials } from './JudopayService'

const WALLET = 'app.payment-judopay'

/** Saves a new card with Judopay, and leads back to where it was wanted. */
export class NewJudopayCardCtrl {
  readonly billing: BillingForm
  readonly state = shallowReactive({
    isReady: false,
    /** Reason why there are no fields for the card. */
    trouble: null as TextKey | null,
    /** Reason why the card wasn't kept. */
    refusal: '',
  })
  /** Busy while a card is being saved. */
  readonly busy = new Busy()
  private credentials: JudopayCredentials | null = null
  private form: VaultForm | null = null

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.payment-judopay-add'>,
  ) {
    use.actions.record('access page', { page: 'Payment - JudoPay Add' })
    screen.onBack(() => this.back())
    this.billing = new BillingForm(use, screen.life, billingProfiles.JUDOPAY)
    // Covers a form that is already there. One that arrives after the end is destroyed in `open`.
    screen.life.onEnd(() => {
      this.form?.destroy()
      use.notices.hideKeyboard()
    })
    void this.loadCountries()
  }

  /** Draws the fields for the card into the element with this id. */
  async open(place: string): Promise<void> {
    const { judopay, notices, platform, stores, texts } = this.use
    const { life } = this.screen
    this.state.trouble = null
    try {
      this.credentials = await judopay.getJudopayCredentials(stores.siteStore?.id)
      const { judopayApiToken: token, judopaySandbox = false } = this.credentials
      if (life.ended) return
      const account = { token, isSandbox: judopaySandbox }
      const form = await platform.cardVault.open(account, place, getJudopayIframeConfiguration())
      // The screen may have ended while the fields were loading. `onEnd` has then run with `form`
      // still null, so nobody else would destroy this one.
      if (life.ended) form.destroy()
      else {
        this.form = form
        this.state.isReady = true
      }
    } catch (reason) {
      if (life.ended) return
      this.state.trouble = reasonOf(reason, platform)
      // Credentials that are still null mean that fetching them failed, which gets an alert of its
      // own. If only drawing the fields failed, `trouble` alone tells why.
      if (!this.credentials)
        void notices.alert(texts.t('ERROR'), texts.title('JUDOPAY_CREDENTIALS_NOT_FOUND'))
    }
  }

  back(): void {
    this.use.navigation.backOrHome()
  }

  async addCard(): Promise<void> {
    this.state.refusal = ''
    const details = this.billing.check()
    if (!details) this.use.notices.toast(this.billing.state.problem!.text)
    else
      await this.busy.run(async () => {
        // Whatever throws inside `save` counts as not saved, so the refusal is shown instead of an
        // unhandled rejection.
        const isSaved = await this.save(details).catch(() => false)
        if (this.screen.life.ended) return
        if (isSaved) leaveWithCard(this.use, WALLET, this.screen.params.subscriptionId)
        else this.state.refusal = this.use.texts.t('THERE_WAS_AN_ERROR_ADDING_YOUR_CARD')
      })
  }

  private async save(details: BillingDetails): Promise<boolean> {
    const { judopay, savedCards } = this.use
    // The list as it was before the attempt, needed for the comparison at the end. If it can't be
    // refreshed, the one at hand serves.
    const known = await savedCards.refresh('JUDOPAY', true).catch(() => savedCards.state.JUDOPAY)
    const payment = await judopay.getPreAuthReferenceString(this.credentials!, details)
    if (!payment) return false
    const check = await this.form!.preauthorise(payment.reference, payment.request)
    // A declined card ends here, before the backend is asked to save anything.
    if (check.result !== 'Success') return false
    // Null means that the call failed and its outcome is open, while `false` is a reply without a
    // yes.
    const isSaved = await judopay.saveCard(check, details).catch(() => null)
    // The card is saved, whether or not the list can be had now. The list tells of it where no answer came.
    const cards = await savedCards.refresh('JUDOPAY', true).catch(() => known)
    // A reply decides by itself, and the lists count only for null: one card before and two now
    // means saved. If the second refresh failed as well, `known` is compared with itself, which
    // gives false.
    return isSaved ?? cards.length > known.length
  }

  private async loadCountries(): Promise<void> {
    const { judopay, navigation, notices } = this.use
    try {
      this.billing.take(await judopay.retrieveCountryInformation())
    } catch (reason) {
      if (this.screen.life.ended) return
      notices.tellFailure('COUNTRY_INFORMATION_NOT_FOUND', reason)
      void navigation.go(WALLET, {}, { replace: true })
    }
  }
}

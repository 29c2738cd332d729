import { reactive } from 'vue'
import { builtInCountries, UNITED_STATES, type PartnerCountry } from '../../customer/partner'
import { chooseOne } from '../../foundation/screens/fetchLate'
import { Busy } from '../../foundation/screens/Busy'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'

/** Milliseconds that the backend needs until it counts the terms as accepted. */
const ACCEPTANCE_COUNTS = 2_000

const namesOf = (countries: readonly PartnerCountry[]): Record<number, string> =>
  Object.fromEntries(countries.map(({ id, name }) => [id, name]))

/** Stands between a sign-in and the first screen until the terms are accepted. */
export class TermsAndConditionsCtrl {
  readonly state = reactive({
    accepted: false,
    newsOptIn: false,
    promotionsOptIn: false,
    countryId: UNITED_STATES,
    /** All countries, the built-in ones first. */
    countries: builtInCountries,
    countryMap: namesOf(builtInCountries),
  })
  readonly busy = new Busy()

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.tac-accept'>,
  ) {
    if (!use.session.state.tacStatusNotAccepted) {
      // The browser's back button led here, but the terms are accepted already.
      void use.navigation.go('app.loading', {}, { replace: true })
      return
    }
    screen.onBack(() => this.back())
    use.actions.record('access page', { page: 'Login Terms and Conditions' })
    use.partner.retrieve().catch(() => {})
    void this.findCountries()
  }

  async chooseCountry(): Promise<void> {
    const { countries, countryId } = this.state
    const chosen = await chooseOne(this.use, this.screen.life, {
      title: this.use.texts.t('PLEASE_SELECT_YOUR_COUNTRY'),
      choices: countries.map(({ id, name }) => ({ id: String(id), name })),
      chosen: [String(countryId)],
    })
    if (chosen) this.state.countryId = Number(chosen)
  }

  async promotions(): Promise<void> {
    if (this.state.accepted) {
      await this.savePreferences()
      return
    }
    const { actions, notices, texts } = this.use
    await notices.alert(
      texts.t('PLEASE_CONFIRM_THAT_YOU_ACCEPT_OUR_TERMS_OF_USE_AND_PRIVACY_POLICY'),
      texts.t('PRIVACY_POLICY_AND_TCS'),
    )
    actions.record('Message to accept terms and conditions shown')
  }

  /** Signs out: nobody gets past this screen without accepting. */
  back(): Promise<void> {
    return this.use.session.endSession('termsDeclined')
  }

  private savePreferences(): Promise<void> {
    return this.busy.run(async () => {
      const { newsOptIn, promotionsOptIn, countryId } = this.state
      try {
        const reply = await this.use.sso.acceptTAC(newsOptIn, promotionsOptIn, countryId)
        if (!reply?.success) throw reply
      } catch (refusal) {
        this.use.notices.tellFailure('ERROR', refusal)
        return
      }
      await this.screen.life.pause(ACCEPTANCE_COUNTS)
      this.use.session.learn({ tacStatusNotAccepted: false })
      this.leadOn()
    })
  }

  /** Leads to the loading screen, or back to the screen over which the terms came. */
  private leadOn(): void {
    const { navigation } = this.use
    if (navigation.previous) navigation.back()
    else void navigation.go('app.loading')
  }

  private async findCountries(): Promise<void> {
    const { state } = this
    const found = await this.use.partner.retrieveCountries().catch(() => [])
    const others = found.filter(({ id }) => !(id in state.countryMap))
    state.countries = [...state.countries, ...others]
    Object.assign(state.countryMap, namesOf(found))
  }
}

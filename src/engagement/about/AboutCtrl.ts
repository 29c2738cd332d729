import { shallowReactive } from 'vue'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import { commercialTransactionPartners } from '../../foundation/settings/clients/partners'

const appStores = { ios: 'The App Store', android: 'Google Play', web: '' } as const

/** Who makes the app, its legal pages, and the way to rate it. */
export class AboutCtrl {
  private readonly state = shallowReactive({ hasTransactionsUrl: false })

  constructor(
    private readonly use: Services,
    screen: Screen<'app.about'>,
  ) {
    const { actions, build, navigation, partner } = use
    actions.record('access page', { page: 'About' })
    screen.onBack(() => navigation.backOrHome())
    if (!commercialTransactionPartners.includes(build.settings.partnerId)) return
    partner.countryInformation().then(
      ({ transactionsUrlEn, transactionsUrlJa }) =>
        (this.state.hasTransactionsUrl = !!(transactionsUrlEn || transactionsUrlJa)),
      () => {},
    )
  }

  get hasTransactionsUrl(): boolean {
    return this.state.hasTransactionsUrl
  }

  /** Where the app can be rated; empty in a browser. */
  get storeName(): string {
    return appStores[this.use.platform.name]
  }

  /** Tells the backend first, so that it doesn't ask for a review again. */
  async openAppStore(): Promise<void> {
    const { actions, ratings, terms } = this.use
    actions.record('Customer opened app store')
    await ratings
      .reviewPromptAttempted({ reviewOptOut: false, hasAlreadyReviewed: true })
      .catch(() => actions.record('Error notifying server of opening app store', {}, false, true))
    terms.openAppStore()
  }
}

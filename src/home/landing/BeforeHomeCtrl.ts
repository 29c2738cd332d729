import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import { openBaskets } from '../../ordering/cart/openBaskets'
import type { BottomTab } from './bottomTabs'
import { landingSite } from './landingSite'
import { openTab } from './openTab'

/** Every order begins here: the first screen of the customer's site. */
export class BeforeHomeCtrl {
  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.before-home'>,
  ) {
    use.actions.record('access page', { page: 'Landing' })
    use.navigation.clearHistory()
    use.language.settleLanguage().catch(() => {})
    void this.askInTurn().catch(() => {})
  }

  private async askInTurn(): Promise<void> {
    const { loading, savedBaskets } = this.use
    await loading.reached('drawn')
    void savedBaskets.populateIncompleteCarts()
    if (this.screen.params.buildingId) return
    const { askInTurn } = await import('./askInTurn')
    await askInTurn(this.use, this.screen.life)
  }

  get landing() {
    return landingSite(this.use)
  }

  /** Nothing can be ordered before the customer has joined a site. */
  get hasSite(): boolean {
    return this.use.buildings.getBuildingId() !== null
  }

  checkIn(): void {
    const { actions, connection, navigation, notices, texts } = this.use
    actions.record('click check in')
    if (connection.isOffline) notices.toast(texts.t('THIS_FEATURE_IS_NOT_AVAILABLE_IN_OFFLINE_MODE'))
    else void navigation.go('app.building-check-in')
  }

  get unreadNotificationCount(): number {
    const { notifications } = this.use.recentNotifications.state
    return notifications.filter(({ converted }) => !converted).length
  }

  get takesOrders(): boolean {
    const stores = this.use.stores.getStores()
    return !stores.length || stores.some(({ hasViewOnly }) => !hasViewOnly)
  }

  get incompleteBasketCount(): number {
    return openBaskets(this.use).length
  }

  goToIncompleteBasket(): void {
    void this.use.navigation.go('app.incomplete-baskets')
  }

  goToRecentNotifications(): void {
    void this.use.navigation.go('app.recent-notifications')
  }

  openMenu(): void {
    this.use.frame.toggleSideMenu()
  }

  get greeting(): string {
    const { customer, texts } = this.use
    const { firstName = '', lastName = '' } = customer.load() ?? {}
    const name = (texts.state.language === 'ja' ? lastName : firstName) || texts.t('GUEST')
    const hour = new Date().getHours()
    if (hour < 12) return texts.t('GOOD_MORNING__NAME_', { name })
    return texts.t(hour < 18 ? 'GOOD_AFTERNOON__NAME_' : 'GOOD_EVENING__NAME_', { name })
  }

  open(tab: BottomTab): void {
    openTab(this.use, tab)
  }
}

import { shallowReactive, watch } from 'vue'
import { fetchLate } from '../../foundation/screens/fetchLate'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import { whenIdle } from '../../foundation/whenIdle'
import { filledBaskets } from '../../ordering/cart/filledBaskets'
import type { BottomTab, BottomTabs } from './bottomTabs'
import { isUnwelcome } from './isUnwelcome'
import { landingSite } from './landingSite'
import { openTab } from './openTab'

const MINUTE = 60_000

/** The landing screen of the customer's site, where every order begins. */
export class BeforeHomeCtrl {
  readonly state = shallowReactive({ isDrawn: false })
  /** The tabs stay the same during a visit, so that none moves under the thumb. */
  private decidedTabs: BottomTabs | null = null

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.before-home'>,
  ) {
    const { actions, build, landingAnswers, language, loading, navigation, platform, reservations } = use
    actions.record('access page', { page: 'Landing' })
    navigation.clearHistory()
    language.settleLanguage().catch(() => {})
    // People who were only looking at menus may order again.
    build.setViewOnly(false)
    screen.life.every(MINUTE, () => reservations.pollLatestReservationSlot())
    // Somebody may have paid at a till meanwhile.
    screen.life.onEnd(platform.lifecycle.onResume(() => void landingAnswers.refresh()))
    if (loading.has('drawn')) void this.refresh()
    void this.fill().catch(() => {})
  }

  /** Asks again for what the screen shows, except for what the loading screen has just asked for. */
  private async refresh(): Promise<void> {
    const { buildings, customer, landingAnswers, navigation, recentNotifications } = this.use
    const asked: Promise<unknown>[] = [landingAnswers.refresh()]
    if (!navigation.comesFrom('app.loading'))
      asked.push(customer.retrieve(), buildings.refresh(), recentNotifications.retrieveRecentNotifications())
    await Promise.allSettled(asked)
  }

  private async fill(): Promise<void> {
    const { customer, landingAnswers, loading, navigation, savedBaskets } = this.use
    await loading.reached('known')
    // The rows wait for these answers, so nothing else is asked before.
    void landingAnswers.refresh()
    this.state.isDrawn = true
    await loading.reached('drawn')
    void savedBaskets.populateIncompleteCarts()
    // Loads the favourites ahead, where many people go next.
    whenIdle(() => navigation.prepare('app.favourites'))
    const { buildingId } = this.screen.params
    if (buildingId) {
      const { changeSite } = await import('./site/changeSite')
      await changeSite(this.use, this.screen.life, buildingId)
      return
    }
    if (!this.hasSite) {
      await this.findSite()
      return
    }
    // The phone may have remembered a site that the customer no longer belongs to.
    const isWithout = () => !!customer.load() && (!this.hasSite || isUnwelcome(this.use))
    const find = (without: boolean) => without && void this.findSite().catch(() => {})
    this.screen.life.onEnd(watch(isWithout, find, { immediate: true }))
    // Loads the receipts ahead, too.
    whenIdle(() => navigation.prepare('app.receipts'))
    const { askInTurn } = await import('./askInTurn')
    await askInTurn(this.use, this.screen.life)
  }

  private async findSite(): Promise<void> {
    const { findSite } = await import('./site/findSite')
    await findSite(this.use, this.screen.life)
  }

  get landing() {
    return landingSite(this.use)
  }

  get tabs(): BottomTabs {
    const { buildings, stores } = this.use
    if (this.decidedTabs) return this.decidedTabs
    const { tabs } = this.landing
    if (buildings.getCurrentBuilding().id && stores.getStores().length) this.decidedTabs = tabs
    return tabs
  }

  /** Whether the customer has joined a site. Without one, nothing can be ordered. */
  get hasSite(): boolean {
    return this.use.buildings.getBuildingId() !== null
  }

  get isOlder(): boolean {
    return this.use.display.state.useLegacyHomePage
  }

  checkIn(): void {
    const { actions, connection, navigation, notices, texts } = this.use
    actions.record('click check in')
    if (connection.isOffline) notices.toast(texts.t('THIS_FEATURE_IS_NOT_AVAILABLE_IN_OFFLINE_MODE'))
    else void navigation.go('app.building-check-in')
  }

  /** Changing the site needs a network. */
  async chooseSite(): Promise<void> {
    const { connection, notices, texts } = this.use
    if (connection.isOffline) {
      notices.toast(texts.t('THIS_FEATURE_IS_NOT_AVAILABLE_IN_OFFLINE_MODE'))
      return
    }
    const module = await fetchLate(this.use, () => import('./site/chooseSite'))
    if (await module?.chooseSite(this.use, this.screen.life)) this.checkIn()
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
    return filledBaskets(this.use).length
  }

  goToFavourites(): void {
    const { events, navigation } = this.use
    events.emit('cartOutdated', 'search')
    void navigation.go('app.favourites')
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
    const { customer, session, texts } = this.use
    const { firstName = '', lastName = '' } = customer.load() ?? {}
    const own = texts.state.language === 'ja' ? lastName : firstName
    const name = (!session.state.anonymousLogin && own) || texts.t('GUEST')
    const hour = new Date().getHours()
    if (hour < 12) return texts.t('GOOD_MORNING__NAME_', { name })
    return texts.t(hour < 18 ? 'GOOD_AFTERNOON__NAME_' : 'GOOD_EVENING__NAME_', { name })
  }

  open(tab: BottomTab): void {
    void openTab(this.use, this.screen.life, tab).catch(() => {})
  }
}

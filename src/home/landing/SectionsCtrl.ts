import { shallowReactive } from 'vue'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import { until } from '../../foundation/screens/until'
import type { Services } from '../../foundation/services'
import { segmentedLoyaltyPartners } from '../../foundation/settings/clients/partners'
import { isOrderingAllowed } from '../../buildings/isOrderingAllowed'
import { NewsCtrl } from './news/NewsCtrl'
import { storedSections } from './sectionOrder'
import { sections, type Section, type SectionAnswers, type SectionSite } from './sections'
import { storeKindsOf } from './storeKindsOf'
import { openOutlets } from '../../outlets/openOutlets'
import { waitCharts, type WaitChart } from './waits/waitCharts'
import { WalletRowCtrl } from './wallet/WalletRowCtrl'

/** Milliseconds that the sections wait for their content. What comes later shows at the next visit. */
const PATIENCE = 3_000

/** Countries where partners with rewards by outlet show their news one below the other. */
const stackingCountries = ['GB', 'IE', 'US', 'CA']

/**
 * The parts of the landing screen. They appear from the top down, each once its content is known, so that nothing on
 * the screen moves.
 */
export class SectionsCtrl {
  readonly state = shallowReactive({
    shown: [] as readonly Section[],
    stacksNews: false,
    isDone: false,
    /** The waiting times when people opened the screen, or came back to it. */
    charts: [] as readonly WaitChart[],
  })
  readonly wallet: WalletRowCtrl
  readonly news: NewsCtrl
  private isLate = false

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
  ) {
    this.wallet = new WalletRowCtrl(use)
    this.news = new NewsCtrl(use, life)
    const draw = () => (this.state.charts = this.chartsNow())
    draw()
    life.onEnd(use.platform.lifecycle.onResume(draw))
    void this.decide()
  }

  get namesCharts(): boolean {
    const stores = this.use.stores.getStores()
    const collecting = stores.filter((store) => store.hasOfficeCollection && !store.hasViewOnly)
    return this.state.charts.length > 1 || collecting.length > 1
  }

  get message(): string {
    return this.use.buildings.getCurrentBuilding().homeMessage ?? ''
  }

  startFirstOrder(): void {
    void openOutlets(this.use, this.life, ORDER_TYPE.orderAhead)
  }

  goToAnnouncements(): void {
    const { actions, navigation } = this.use
    actions.record('click go to announcements')
    void navigation.go('app.announcements')
  }

  private async decide(): Promise<void> {
    const order = await storedSections(this.use)
    const patience = this.life.pause(PATIENCE).then(() => (this.isLate = true))
    for (const { id } of order) {
      const section = sections.find((one) => one.id === id)
      if (!section) continue
      const known = until(this.life, () => section.shows(this.site, this.answers) !== null)
      await Promise.race([known, patience])
      if (this.life.ended) return
      if (section.shows(this.site, this.answers)) this.show(section)
    }
    this.state.isDone = true
  }

  private show(section: Section): void {
    if (section.name === 'WALLET') this.wallet.settle()
    if (section.name === 'NEWS_AND_PROMOS') {
      this.news.settle()
      this.state.stacksNews = this.stacksNews
    }
    this.state.shown = [...this.state.shown, section]
  }

  /**
   * Whether the news cards stand below one another, not in a row: where there is no other row, and at the sites that
   * have always had it so.
   */
  private get stacksNews(): boolean {
    const { build, buildings } = this.use
    const isByOutlet = segmentedLoyaltyPartners.includes(build.settings.partnerId)
    if (isByOutlet && stackingCountries.includes(buildings.getCurrentBuilding().country ?? '')) return true
    return !this.wallet.cards.length && !this.use.orders.getLastFewOrders().length
  }

  private get site(): SectionSite {
    const { buildings, session, stores } = this.use
    return {
      building: buildings.getCurrentBuilding(),
      kinds: storeKindsOf(stores.getStores()),
      isGuest: session.state.anonymousLogin,
    }
  }

  /** What there is to show. After `PATIENCE`, only what has come by then counts. */
  private get answers(): SectionAnswers {
    const { isLate, news, wallet } = this
    // On a quick line, money and news that are new since the last run show at once, not at the next visit.
    const isDue = this.use.landingAnswers.isDue.value
    return {
      mayOrder: isOrderingAllowed(this.use),
      hasMoney: isLate ? wallet.hasAny : isDue ? wallet.hasMoney : null,
      hasWaitTimes: this.state.charts.length > 0,
      hasNews: isLate ? news.hasAny : isDue ? news.hasNews : null,
    }
  }

  private chartsNow(): WaitChart[] {
    const { buildings, stores } = this.use
    if (!buildings.getCurrentBuilding().showWaitTimeSection) return []
    return waitCharts(
      stores.getStores(),
      (store) => stores.storeOpenDetails(stores.getOpeningHoursStructure(store), store.buildingId).isOpen,
      (store) => stores.populateAvgTimePerSlot(store),
      new Date(),
    )
  }
}

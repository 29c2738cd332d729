/*
 * Holds what the older landing screen shows: greeting, points, message, buttons and news. The
 * getters work out their values from the services at each read. The news is decided once instead:
 * the constructor starts a wait, and when it is over the cards are settled and state.hasNews is
 * set.
 */
import { shallowReactive } from 'vue'
import type { Lifetime } from '../../../foundation/screens/Lifetime'
import { until } from '../../../foundation/screens/until'
import type { Services } from '../../../foundation/services'
import { settledWithin } from '../../../foundation/settledWithin'
import { reserveTitle, type BottomTab, type TabSite } from '../bottomTabs'
import { tabSite } from '../landingSite'
import { NewsCtrl } from '../news/NewsCtrl'
import { storeKindsOf } from '../storeKindsOf'

/**
 * Limit for the wait in settleNews, after which the cards settle with whatever is known.
 */
const PATIENCE = 3_000

/** The older landing screen, which some sites have kept. People can't arrange it. */
export class OlderCtrl {
  /**
   * Stays false until settleNews is through, even if there are cards before.
   */
  readonly state = shallowReactive({ hasNews: false })
  readonly news: NewsCtrl

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
  ) {
    // Must come before settleNews, which reads `this.news`.
    this.news = new NewsCtrl(use, life)
    void this.settleNews()
  }

  get name(): string {
    const { customer, session, texts } = this.use
    const { firstName = '', lastName = '' } = customer.load() ?? {}
    // Guests are greeted as such, whatever the customer record holds. Without a record, the name
    // of others is empty.
    if (session.state.anonymousLogin) return texts.t('GUEST')
    return texts.state.language === 'ja' ? lastName : firstName
  }

  /** Whether there is a greeting. */
  get welcomes(): boolean {
    // Only a guest at a site that takes no orders and hides the registration goes without a
    // greeting.
    const { buildings, session } = this.use
    return (
      !session.state.anonymousLogin ||
      this.takesOrders ||
      !buildings.getCurrentBuilding().hideGuestRegistration
    )
  }

  /**
   * The customer's points; null where points don't count. Where outlets have schemes of their own, the last one that
   * has begun counts.
   */
  get points(): { count: number; needed: number } | null {
    const { customer, display, partner, session, stores } = this.use
    const { loyaltyHidden, pricesHidden } = display.state
    if (loyaltyHidden || pricesHidden || session.state.isKioskTablet) return null
    const here = stores.getStores().map(({ id }) => id)
    const { concurrentLoyaltyCustomers = [], loyaltyPoints = 0 } = customer.load() ?? {}
    // A scheme counts if it has points, a goal above 0 and a store at this site. With 3 of 10 and
    // then 2 of 8 in the list, both valid here, the result is 2 of 8.
    const begun = concurrentLoyaltyCustomers.findLast(
      ({ points, pointsRequired, storeIds }) =>
        points > 0 && pointsRequired > 0 && storeIds.some((id) => here.includes(id)),
    )
    if (begun) return { count: begun.points, needed: begun.pointsRequired }
    // The general points may be fractions: 7.9 shows as 7. `needed` is 0 while the partner or its
    // goal is missing, so don't divide by it unchecked.
    return { count: Math.floor(loyaltyPoints), needed: partner.load()?.loyaltyPointsForReward ?? 0 }
  }

  /**
   * Needs a signed-in customer, a site that isn't for viewing only and a store that takes orders.
   */
  get showsOrders(): boolean {
    const { buildings, session } = this.use
    return !session.state.anonymousLogin && !buildings.getCurrentBuilding().hasViewOnly && this.takesOrders
  }

  get message(): string {
    return this.use.buildings.getCurrentBuilding().homeMessage ?? ''
  }

  get entries(): BottomTab[] {
    const site = tabSite(this.use)
    // Without a reservation the value stays falsy, so the label alone can't bring up the reserve
    // button.
    const reservedFor = site.reservedFor && `${this.use.texts.t('RESERVED_SLOT')} ${site.reservedFor}`
    return olderEntries({ ...site, reservedFor })
  }

  goToLoyalty(): void {
    this.use.actions.record('click go to loyalty')
    void this.use.navigation.go('app.loyalty')
  }

  private get takesOrders(): boolean {
    return storeKindsOf(this.use.stores.getStores()).hasAtLeastOneOrderStore
  }

  /** News that comes later shows at the next visit. */
  private async settleNews(): Promise<void> {
    const known = until(this.life, () => this.news.hasNews !== null)
    await settledWithin(PATIENCE, known)
    // Settling comes first, so the places are fixed by the time hasNews turns true.
    this.news.settle()
    this.state.hasNews = this.news.hasAny
  }
}

/** The buttons at the foot of the older landing screen: all that the site offers, side by side. */
function olderEntries(site: TabSite): BottomTab[] {
  const { building, externalCateringName, kinds, reservedFor, reserves } = site
  // Either flag allows scanning, but where `reserves` is set, the reserve button takes its place.
  const scans = building.hasScanAndGo || building.eposAvailable
  // Pairs of a condition and its button; the order here is the order on the screen.
  const offered: [unknown, BottomTab][] = [
    [scans && !reserves, { id: 'scanAndGo', title: 'SCAN', icon: 'expand' }],
    [
      building.hasOrderAhead,
      { id: 'orderAhead', title: kinds.hasAtLeastOneViewStore ? 'MENUS' : 'ORDER', icon: 'cutlery' },
    ],
    [reserves || reservedFor, { id: 'reserveSlot', title: reserveTitle(site), icon: 'expand' }],
    [
      building.hasHospitality && kinds.showHospitalityButton,
      { id: 'hospitality', title: 'HOSPITALITY', icon: 'briefcase' },
    ],
    [building.hasViewOnly, { id: 'viewMenu', title: 'VIEW_MENU', icon: 'coffee' }],
    [building.hasExternalCatering, { id: 'externalCatering', title: externalCateringName, icon: 'cocktail' }],
  ]
  return offered.filter(([offer]) => offer).map(([, tab]) => tab)
}

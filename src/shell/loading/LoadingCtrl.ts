import { landingSite } from '../../home/landing/landingSite'
import type { Screen } from '../../foundation/screen'
import type { Services } from '../../foundation/services'
import { settledWithin } from '../../foundation/settledWithin'
import { whenIdle } from '../../foundation/whenIdle'
import { chooseFirstScreen } from './firstScreen'
import { openFirstScreen } from './openFirstScreen'
import { askForPush, findPosition, greetPushService } from './permissions'
import { refreshInBackground } from './refresh'
import { downloadMenus, setUpBuilding } from './site'
import { afterFirstScreen, beforeFirstScreen, type LoadingStep, type StepName } from './steps'

/** The gathering starts again after so long, for whatever has not come yet. */
const PASS_INTERVAL = 15_000
/** A first screen that comes sooner needs no picture in its place. */
const PICTURE_DELAY = 200
const POSITION_PATIENCE = 3_000
const LINK_PATIENCE = 3_000
/** For what isn't strictly needed, once everything else is there. */
const PATIENCE = 8_000

/** The way from the first tap to the first screen: stored data at once, and nothing of it that could come later. */
export class LoadingCtrl {
  private readonly done = new Set<StepName>()
  private signedIn: boolean | null = null
  private permissionsAnswered = false
  private menusStarted = false
  private buildingSetUp = false
  private chosen = false
  private losesPatience = false

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.loading'>,
  ) {
    use.loading.start()
    screen.life.after(PICTURE_DELAY, () => use.loading.takeLong())
    // The phone looks for the session while it learns whom to ask.
    const session = this.findSession()
    void use.connection.backendKnown.then(() => this.start(session))
  }

  /** Null until the customer's building is known. */
  get landing() {
    return this.use.buildings.getCurrentBuilding().id ? landingSite(this.use) : null
  }

  private get over(): boolean {
    const { loading, navigation } = this.use
    return this.screen.life.ended || navigation.isLeaving || loading.state.outdatedApp
  }

  private findSession(): Promise<boolean> {
    return this.use.storage.localTokenExists().catch(() => false)
  }

  private async start(session = this.findSession()): Promise<void> {
    if (this.over || this.signedIn !== null) return
    // A store that never answers is asked again.
    this.screen.life.after(PASS_INTERVAL, () => void this.start())
    const { actions, menus, theme } = this.use
    menus.resetLoadedData()
    // After a check-in, the new site shows its colours at once.
    theme.changeCSSFile()
    const signedIn = await session
    if (this.over || this.signedIn !== null) return
    this.signedIn = signedIn
    actions.record('access page', { page: 'Loading' })
    if (signedIn) this.gather()
    else this.leadToSignIn()
  }

  private leadToSignIn(): void {
    const { partner, session } = this.use
    partner.retrieve().catch(() => {})
    partner.retrieveApplication().catch(() => {})
    void session.showEntrance().finally(() => this.use.loading.firstScreenStands())
  }

  private gather(): void {
    void this.askPermissions()
    this.pass()
    this.screen.life.every(PASS_INTERVAL, () => this.pass())
  }

  private async askPermissions(): Promise<void> {
    await findPosition(this.use, POSITION_PATIENCE)
    await askForPush(this.use)
    // It may lead to another site, or straight to a store.
    await settledWithin(LINK_PATIENCE, this.use.pendingLink.following)
    this.permissionsAnswered = true
    this.advance()
  }

  /** Starts every step that isn't done. One still under way is started again: its answer may never come. */
  private pass(): void {
    if (this.over) return
    for (const step of beforeFirstScreen) if (!this.done.has(step.name)) void this.run(step)
    this.advance()
  }

  private async run({ name, wait, run }: LoadingStep): Promise<void> {
    try {
      await run(this.use)
    } catch {
      // The next pass asks again.
      if (wait === 'always') return
    }
    this.settle(name)
  }

  private settle(name: StepName): void {
    if (this.over) return
    this.done.add(name)
    this.advance()
  }

  /** Goes on as far as what has come allows. */
  private advance(): void {
    if (this.over) return
    if (this.done.has('customer') && this.done.has('stores') && !this.menusStarted) {
      this.menusStarted = true
      whenIdle(() => void downloadMenus(this.use))
    }
    if (this.done.has('customer') && this.done.has('buildings') && !this.buildingSetUp) {
      this.buildingSetUp = true
      setUpBuilding(this.use)
    }
    const missing = beforeFirstScreen.filter(({ name }) => !this.done.has(name))
    if (!missing.length && this.permissionsAnswered) this.finish()
    else if (missing.every(({ wait }) => wait !== 'always')) this.losePatience(missing)
  }

  /** What the first screen can do without isn't waited for on a weak signal. It still counts when it comes. */
  private losePatience(missing: readonly LoadingStep[]): void {
    if (this.losesPatience) return
    this.losesPatience = true
    for (const { name } of missing) this.screen.life.after(PATIENCE, () => this.settle(name))
  }

  private finish(): void {
    const { loading, navigation, session } = this.use
    if (session.state.tacStatusNotAccepted) {
      void navigation.go('app.tac-accept')
      return
    }
    if (this.chosen) return
    this.chosen = true
    // Somebody has just signed in or moved to another site: what the phone keeps says nothing of that.
    const keepsAnswers = !loading.state.appLoaded && !session.state.isNewLogin
    loading.finish()
    const { customer, paymentProvider, pendingLink, stores } = this.use
    paymentProvider.choosePaymentProvider()
    const { isKioskTablet, kioskStoreId, guest, firstLogin, anonymousLogin } = session.state
    const first = chooseFirstScreen({
      kiosk: isKioskTablet ? { storeId: kioskStoreId } : null,
      storeIds: stores.getStores().map(({ id }) => id),
      link: pendingLink.state,
      guestReturns: guest.guestToLoginFlow,
      firstLogin,
      anonymousLogin,
      hasBuilding: !!customer.load()?.building,
    })
    openFirstScreen(this.use, first).then(
      () => whenIdle(() => void this.bringUpToDate(keepsAnswers)),
      // Its code can't be had, which the person has been told. The next pass tries again.
      () => (this.chosen = false),
    )
  }

  /** Once the first screen is drawn: nothing of this may hold it back. */
  private async bringUpToDate(keepsAnswers: boolean): Promise<void> {
    const { loading } = this.use
    loading.firstScreenStands()
    if (keepsAnswers)
      await loading.serveStored(() =>
        Promise.allSettled(afterFirstScreen.map(async ({ run }) => run(this.use))),
      )
    void refreshInBackground(this.use)
    void greetPushService(this.use)
    void this.use.texts.refresh()
    void this.use.cart.populateIncompleteCarts()
  }
}

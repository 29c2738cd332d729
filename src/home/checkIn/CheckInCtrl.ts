import { reactive } from 'vue'
import type { BuildingFindResult } from '../../buildings/building'
import { handleInput } from '../../foundation/http/handleInput'
import { CodeScanner, type ScanProfile } from '../../foundation/scanner/CodeScanner'
import { Busy } from '../../foundation/screens/Busy'
import type { Screen } from '../../foundation/screens/screen'
import { until } from '../../foundation/screens/until'
import type { Services } from '../../foundation/services'
import { checkInModes, type CheckInMode, type CheckInRoute } from './checkInModes'
import { decideCheckIn, normaliseFindResult, type FoundSite } from './decideCheckIn'
import { GuestAccess } from './GuestAccess'
import { SiteFinder } from './SiteFinder'
import type { Suggestion } from './suggestions'
import { alertOf, tellCheckInRefusal } from './tellCheckInRefusal'
import { verifyVisitor } from './verifyVisitor'

type WayOfCheckIn = 'site' | 'code' | 'scan'

/** How the scanner reads the QR codes that sites show at their doors. */
const siteDoor: ScanProfile = {
  log: 'Check-in',
  refusalLog: 'Building Check-in',
  words: {
    title: 'SCAN_QR_CODE',
    scan: 'SCAN_THE_QR_CODE_YOU_HAVE_SEEN___',
    type: 'ENTER_THE_QR_CODE_YOU_HAVE_SEEN___',
  },
}

/** Where people join a site: by its name, its code, its QR code or the place of their phone. */
export class CheckInCtrl {
  readonly state = reactive({ buildingCode: '' })
  readonly busy = new Busy<WayOfCheckIn>()
  readonly mode: CheckInMode
  readonly finder: SiteFinder
  readonly guest: GuestAccess
  readonly scanner: CodeScanner
  private joinedIds: readonly number[] = []
  private submittedCode: string | null = null

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<CheckInRoute>,
  ) {
    const { actions, language, navigation, theme } = use
    const { life } = screen
    this.mode = checkInModes[navigation.current!.name as CheckInRoute]
    this.guest = new GuestAccess(use, life)
    this.finder = new SiteFinder(use, life, () => this.hasAccount())
    this.scanner = new CodeScanner(use, siteDoor)
    // At the entrance, the phone's back button leaves the app.
    if (!this.mode.isEntrance) screen.onBack(() => this.back())
    actions.record('access page', { page: this.mode.page })
    theme.changeCSSFile()
    if (this.mode.isEntrance) language.followDevice().catch(() => {})
    void this.open()
  }

  back(): void {
    void this.use.navigation.go('app.before-home')
  }

  logIn(): void {
    void this.use.navigation.go('app.splash')
  }

  /** Searches again. If the guest's account is still awaited, it is asked for again, too. */
  searchAgain(): void {
    this.guest.giveUp()
    this.finder.searchAgain()
  }

  /** Picks a site from the list and joins it, unless it needs its code first. */
  async selectBuildingFromList(site: Suggestion): Promise<void> {
    if (this.busy.now) return
    this.finder.pick(site)
    this.submittedCode = null
    this.state.buildingCode = ''
    if (!site.locked)
      await this.during('site', () =>
        this.checkIn({ buildingName: site.name }, () => this.use.buildingSearch.setBuildingById(site.id)),
      )
  }

  /** Sends the code when the field is left, unless this one was sent already. */
  async leaveBuildingCode(): Promise<void> {
    if (this.state.buildingCode !== this.submittedCode) await this.submitBuildingCode()
  }

  async submitBuildingCode(): Promise<void> {
    // A window that opens takes the focus from the field, too.
    if (this.busy.now || this.scanner.state.scanning || this.screen.life.ended) return
    const { buildingCode } = this.state
    this.submittedCode = buildingCode
    await this.during('code', async () => {
      const code = handleInput(buildingCode.trim())
      if (code) {
        this.use.actions.record('submit check-in code', { code })
        await this.checkInByCode(code)
      } else alertOf(this.use, 'PLEASE_ENTER_A_VALID_CODE_TO_PROCEED')
    })
  }

  async scanQRCode(): Promise<void> {
    if (this.busy.now) return
    const code = await this.scanner.scan()
    if (code === null || this.screen.life.ended) return
    this.use.actions.record('Check-in Scan successful', { qrCode: code })
    await this.during('scan', () => this.checkInByCode(code))
  }

  async forceSearchGeolocationBuildings(): Promise<void> {
    if (this.busy.now || this.finder.state.locating) return
    try {
      if (await this.finder.suggestNearby(true)) return
      const { notices, texts } = this.use
      void notices.alert(texts.t('PLEASE_MOVE_CLOSER_TO_THE_LOCATION___'), texts.t('NO_LOCATIONS_NEAR_YOU'))
    } catch (error) {
      this.use.notices.tellFailure('SEARCH_WITH_YOUR_LOCATION', error)
    }
  }

  goToSupport(): void {
    const { actions, navigation, supportChat, texts } = this.use
    const { button, inChat } = this.mode.help
    const greeting = texts.t('HI_I_NEED_HELP_WITH_CHECKING_IN_TO_MY_VIRTUAL_RESTAURANT')
    const message = `${greeting}${texts.t('COLON')}\n\n`
    actions.record('Button pressed', { button, message }, true)
    if (inChat && supportChat.available) void supportChat.write(message)
    else void navigation.go('app.support', { preFillMessage: message })
  }

  private async open(): Promise<void> {
    if (!(await this.hasAccount())) return
    void this.use.buildings
      .list()
      .then((joined) => (this.joinedIds = joined.map(({ id }) => id)))
      .catch(() => {})
    // If the app may use the phone's place already, the sites nearby show at once.
    if (this.mode.isEntrance && !this.finder.state.searchedBuilding)
      await this.finder.suggestNearby(false).catch(() => {})
  }

  private async hasAccount(): Promise<boolean> {
    return !this.mode.isEntrance || this.guest.open()
  }

  private checkInByCode(code: string): Promise<void> {
    return this.checkIn({ buildingCode: code }, () => this.use.buildingSearch.find(code))
  }

  private async checkIn(attempt: object, find: () => Promise<BuildingFindResult | null>): Promise<void> {
    const { actions, buildings } = this.use
    const { life } = this.screen
    const picked = this.finder.state.searchedSelectedBuilding
    const searchesOn = () => picked !== this.finder.state.searchedSelectedBuilding
    if (!(await this.hasAccount())) return
    actions.record('Building check-in attempt', attempt)
    const found = find()
    // People who search on want another site, and can tap it at once.
    await Promise.race([found, until(life, searchesOn)])
    if (life.ended || searchesOn()) return
    const site = normaliseFindResult(await found)
    const decision = decideCheckIn(site, {
      lockedId: picked?.locked ? picked.id : null,
      joinedIds: this.mode.refusesJoined ? this.joinedIds : [],
    })
    if (decision === 'checkIn' || (decision === 'verify' && (await verifyVisitor(this.use)))) {
      await buildings.set(site.buildingId)
      actions.record('building check-in', { buildingId: site.buildingId })
      await this.leave(site)
    } else if (decision !== 'verify') tellCheckInRefusal(this.use, decision, site.buildingId)
  }

  /** Goes on to the new site. The loading screen replaces what the phone has of the old one. */
  private async leave({ buildingId, guestOnly }: FoundSite): Promise<void> {
    const { navigation, session } = this.use
    if (this.mode.leavesAsGuest || session.state.anonymousLogin)
      await session.continueToLogin(guestOnly ? 'guestOnlyCheckIn' : 'checkIn', Number(buildingId))
    else await navigation.go('app.loading')
  }

  private during(way: WayOfCheckIn, run: () => Promise<void>): Promise<void> {
    return this.busy.run(async () => {
      try {
        await run()
      } catch (error) {
        if (!this.screen.life.ended) this.use.notices.tellFailure('CHECK_IN_UNSUCCESSFUL', error)
      }
    }, way)
  }
}

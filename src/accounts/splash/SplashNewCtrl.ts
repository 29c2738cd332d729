import { computed, reactive } from 'vue'
import type { Building } from '../../buildings/building'
import type { BuildingSsoProvider } from '../../customer/SsoService'
import { Busy } from '../../foundation/screens/Busy'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import type { PrimarySso } from '../../foundation/settings/editions'
import { AgeGateCtrl } from '../ageGate/AgeGateCtrl'
import { guestToken } from '../guestAccount'
import { signInWithPhone, type PhoneSignIn } from '../signOn/phoneSignIn'
import { SignOnFlow } from '../signOn/SignOnFlow'
import { primarySsoList, signInOptions } from './signInOptions'

/**
 * Milliseconds that the buttons rest after a sign-in with an account of the phone, whose sheet may still be closing.
 */
const SHEET_CLOSES = 1_000

interface State {
  /** True until it is known what the site offers. */
  opening: boolean
  building: Partial<Building>
  providers: readonly BuildingSsoProvider[]
}

/** Lets people choose how to sign in. */
export class SplashNewCtrl {
  readonly state = reactive<State>({ opening: false, building: {}, providers: [] })
  /** Busy with the way in that the person has chosen. */
  readonly busy = new Busy<string>()
  readonly ageGate: AgeGateCtrl
  readonly options = computed(() => {
    const { build } = this.use
    const allowed = { ...build.settings.features, ...build.state }
    return signInOptions(allowed, this.screen.params.showGuestOption, this.state.building)
  })
  readonly primarySsoList = computed(() => {
    const { edition, images } = this.use
    return primarySsoList(edition.state.primarySso, this.state.providers, images.imgUrl)
  })
  private readonly signOn: SignOnFlow

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.splash'>,
  ) {
    const { actions, language, partner, platform } = use
    const { life } = screen
    this.ageGate = new AgeGateCtrl(use, life, () => this.options.value.requiresAgeConsent)
    this.signOn = new SignOnFlow(use, life, {
      building: () => this.buildingId,
      acceptedTime: () => this.ageGate.acceptedTime,
    })
    life.onEnd(() => this.signOn.stop())
    screen.onBack(() => (this.canGoBack ? this.back() : platform.lifecycle.leave()))
    actions.record('access page', { page: 'Splash New' })
    partner.retrieve(true).catch(() => {})
    language.followDevice().catch(() => {})
    if (this.buildingId > 0) void this.askBuilding(this.buildingId)
  }

  /** True while no button takes a tap. */
  get loadingLogin(): boolean {
    return this.state.opening || this.busy.now
  }

  /** False for editions with a guest mode, which have shown their terms before. */
  get showTermsCondition(): boolean {
    return !this.use.build.settings.features.useGuestMode
  }

  get canGoBack(): boolean {
    return !!this.use.navigation.previous
  }

  signInWithPrimarySso({ apiKey, domain }: PrimarySso): Promise<void> {
    return this.signIn(apiKey, () => this.signOn.start({ apiKey, name: domain }))
  }

  signInWithApple = () => this.withPhone('apple')
  signInWithGoogle = () => this.withPhone('google')

  loginEmail(): Promise<void> {
    const { requiresAgeConsent } = this.options.value
    return this.signIn('email', () => this.use.navigation.go('app.splash-email', { requiresAgeConsent }))
  }

  guestLogin(): Promise<void> {
    return this.signIn('guest', async () => {
      const { navigation, session } = this.use
      if (session.state.anonymousLogin) {
        if (this.guestPage === null) await navigation.go('app.loading')
        else this.back()
        return
      }
      const token = await guestToken(this.use)
      if (token && !this.screen.life.ended) await session.completeSignIn(token, 'guest')
    })
  }

  /** Goes back. A guest returns to the screen from which they set out to sign in, past all screens since. */
  back(): void {
    const { navigation, session } = this.use
    const steps = this.guestPage === null ? 1 : navigation.trail.length - 1 - this.guestPage
    // The guest has given up signing in. Otherwise the next loading screen would bring them back here.
    if (this.guestPage !== null) session.resetGuestUserDetails()
    navigation.back(Math.max(steps, 1))
  }

  /** The place in the history from which a guest set out to sign in. */
  private get guestPage(): number | null {
    const { guestToLoginFlow, guestPageIndex } = this.use.session.state.guest
    return guestToLoginFlow && guestPageIndex > -1 ? guestPageIndex : null
  }

  private get buildingId(): number {
    const { customer, session } = this.use
    const { guestToLoginFlow, guestUserBuilding } = session.state.guest
    return (guestToLoginFlow ? guestUserBuilding : customer.load()?.building) || 0
  }

  private withPhone(name: PhoneSignIn): Promise<void> {
    return this.signIn(name, async () => {
      await signInWithPhone(this.use, name, this.ageGate.acceptedTime)
      await this.screen.life.pause(SHEET_CLOSES)
    })
  }

  private async signIn(way: string, run: () => Promise<void>): Promise<void> {
    if (this.loadingLogin || !this.ageGate.passes()) return
    await this.busy.run(run, way)
  }

  /** Asks what the site offers. Without an answer, the edition's own ways in stay. */
  private async askBuilding(id: number): Promise<void> {
    this.state.opening = true
    const [providers, building] = await Promise.all([
      this.use.sso.getBuildingSso(id).catch(() => []),
      this.findBuilding(id).catch(() => null),
    ])
    this.state.providers = providers
    this.state.building = building ?? {}
    this.state.opening = false
  }

  private async findBuilding(id: number): Promise<Partial<Building> | null> {
    const known = this.use.buildings.getBuildingFromId(id)
    if (known.id) return known
    const found = await this.use.buildingSearch.findBuildingById(id)
    return found?.id ? found : null
  }
}

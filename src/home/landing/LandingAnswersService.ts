import { shallowReactive, shallowRef } from 'vue'
import type { Allowance } from '../../customer/allowance'
import type { AnnouncementCategory } from '../../engagement/AnnouncementsService'
import type { Subscription } from '../../engagement/SubscriptionsService'
import { isUnanswered } from '../../foundation/http/reply'
import type { Services } from '../../foundation/services'
import { paymentProviders } from '../../foundation/settings/payment'
import { settledWithin } from '../../foundation/settledWithin'
import { renew } from '../../foundation/values/copy'
import type { TesselWallet } from '../../ordering/tenders/purses'
import { cardProviderOf } from '../../payment/cards/SavedCardsService'

/** What the backend has told for the landing screen. Null: not known yet, not even from an earlier run. */
interface Answers {
  /** Amount in the lowest unit. */
  credit: number | null
  allowances: readonly Allowance[] | null
  purses: readonly TesselWallet[] | null
  subscriptions: readonly Subscription[] | null
  news: readonly AnnouncementCategory[] | null
  /** False: it is certain that no card is saved. The cards themselves are in `savedCards`. */
  hasCards: boolean | null
  /** True: the campus card has a code to pay at tills. Only sites with Freedompay can have that. */
  paysByCampusCode: boolean | null
}

const notKnown = (): Answers => ({
  credit: null,
  allowances: null,
  purses: null,
  subscriptions: null,
  news: null,
  hasCards: null,
  paysByCampusCode: null,
})

interface Kept {
  version: string
  buildingId: number
  answers: Answers
}

/** Stands in for an answer that the backend refuses. Otherwise every visit would wait for it. */
const whenRefused: Partial<Answers> = {
  credit: 0,
  allowances: [],
  purses: [],
  subscriptions: [],
  news: [],
  hasCards: true,
}

const KEY = 'landingAnswers'
/** Milliseconds in which nothing is asked for again when people come back. */
const FRESH = 10_000
/** Milliseconds that the first new answers have. Then the landing screen shows those of the last time. */
const PATIENCE = 200

/** The customer's money and the site's news. The answers of the last time count until new ones have come. */
export class LandingAnswersService {
  readonly state = shallowReactive(notKnown())
  /** False: the backend has only just been asked for the first time. */
  readonly isDue = shallowRef(false)
  private buildingId = 0
  private askedAt = 0

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => this.reset(0))
  }

  /** Takes the answers that the phone has stored for this site. */
  async restore(): Promise<void> {
    const { build, buildings, session, storage } = this.use
    const sameAccount = session.watch()
    const kept = await storage.getCustomData<Kept>(KEY).catch(() => null)
    const buildingId = buildings.getBuildingId() ?? 0
    // Another version may have stored them in another form.
    const isOurs = kept?.version === build.getVersion() && kept.buildingId === buildingId
    if (!isOurs || !sameAccount() || this.buildingId === buildingId) return
    this.buildingId = buildingId
    Object.assign(this.state, kept.answers)
  }

  /** Asks for everything again. Without an answer, the last one stays. */
  async refresh(): Promise<void> {
    const { allowances, announcements, buildings, credit, customer, paymentProvider, subscriptions } =
      this.use
    const buildingId = buildings.getBuildingId() ?? 0
    if (this.buildingId !== buildingId) this.reset(buildingId)
    if (!buildingId || Date.now() - this.askedAt < FRESH) return
    this.askedAt = Date.now()
    const hasCampusCard = !!customer.load()?.tesselRealId
    const { selectedPaymentProvider } = paymentProvider.state
    const mayShowCode = hasCampusCard && paymentProviders[selectedPaymentProvider] === 'FREEDOMPAY'
    const taken = Promise.all([
      this.take(
        'credit',
        credit.refreshBalance().then(() => credit.state.balance),
      ),
      this.take('allowances', allowances.listAllowances(buildingId)),
      this.take('purses', hasCampusCard ? this.askForPurses() : Promise.resolve([])),
      this.take('subscriptions', subscriptions.fetchBuildingSubscriptions()),
      this.take('news', announcements.fetchBuildingAnnouncements()),
      this.take('hasCards', this.askForCards()),
      this.take('paysByCampusCode', mayShowCode ? this.askForCampusCode() : Promise.resolve(false)),
    ])
    void settledWithin(PATIENCE, taken).then(() => (this.isDue.value = true))
    await taken
    const answers = { ...this.state }
    const version = this.use.build.getVersion()
    if (this.buildingId === buildingId)
      void this.use.storage.setCustomData(KEY, { version, buildingId, answers })
  }

  /** Asks for the news again after a change of role, since some are for one role only. */
  async refreshNews(): Promise<void> {
    await this.take('news', this.use.announcements.fetchBuildingAnnouncements())
  }

  private async take<Name extends keyof Answers>(name: Name, answer: Promise<Answers[Name]>): Promise<void> {
    const { buildingId } = this
    const known = await answer.catch(
      (refusal: unknown) => this.state[name] ?? (isUnanswered(refusal) ? null : whenRefused[name]) ?? null,
    )
    if (known !== null && buildingId === this.buildingId) this.state[name] = renew(this.state[name], known)
  }

  private async askForPurses(): Promise<readonly TesselWallet[] | null> {
    const reply = await this.use.tesselAccounts.getTesselWalletsGeneral()
    return reply && ((reply.success && reply.wallet) || [])
  }

  /** Whether a card is saved that can pay here. Rejects if the list of those cards can't be had. */
  private async askForCards(): Promise<boolean> {
    const { paymentProvider, savedCards } = this.use
    const provider = cardProviderOf(paymentProvider.provider)
    const failed = await savedCards.refreshAll()
    return failed.includes(provider)
      ? Promise.reject(new Error('No list'))
      : savedCards.state[provider].length > 0
  }

  private async askForCampusCode(): Promise<boolean> {
    return !!(await this.use.campusCard.showTesselQrPaymentOption())?.success
  }

  private reset(buildingId: number): void {
    this.buildingId = buildingId
    this.askedAt = 0
    this.isDue.value = false
    Object.assign(this.state, notKnown())
  }
}

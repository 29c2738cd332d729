import { shallowReactive, watch } from 'vue'
import { Busy } from '../../foundation/screens/Busy'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import type { TesselWallet } from '../../ordering/tenders/purses'
import { CampusCardCode } from './CampusCardCode'
import { CampusCardLink } from './CampusCardLink'
import { campusCardName, linkableIssuers } from './issuers'
import { addCampusCardOrPayroll } from './offer/offerCampusCard'

export interface CampusCardFeatures {
  /** `code`: the card's code alone. `purses`: its purses, too. `payments`: purses that open what they have paid. */
  shows: 'code' | 'purses' | 'payments'
  /** True: whoever links a card may be offered to pay through the payroll instead. */
  payroll?: boolean
}

/** The customer's campus card in a wallet. It follows the customer's record. */
export class CampusCardsCtrl {
  readonly state = shallowReactive({
    purses: [] as readonly TesselWallet[],
    loading: false,
    failed: false,
  })
  readonly code
  private readonly link
  private readonly busy = new Busy()

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly features: CampusCardFeatures = { shows: 'purses' },
  ) {
    this.code = new CampusCardCode(use, life)
    this.link = new CampusCardLink(use, life)
    // The card may have been linked or unlinked elsewhere.
    use.customer.retrieve().catch(() => {})
    life.onEnd(
      watch(
        () => this.card,
        () => void this.load(),
        { immediate: true },
      ),
    )
  }

  get name(): string {
    return campusCardName(this.use)
  }

  get isLinked(): boolean {
    return !!this.card
  }

  /** Whether people can link a card, or unlink the one they have. */
  get canLink(): boolean {
    const issuers = this.isLinked ? this.use.tesselAccounts.state.issuers : linkableIssuers(this.use)
    return this.features.shows !== 'code' && issuers.length > 0
  }

  async load(): Promise<void> {
    const counts = this.life.ask('purses')
    const loading = this.isLinked && this.features.shows !== 'code'
    Object.assign(this.state, { purses: [], loading, failed: false })
    if (!loading) return
    const reply = await this.use.tesselAccounts.getTesselWalletsGeneral().catch(() => 'failed' as const)
    if (!counts()) return
    const purses = reply !== 'failed' && reply?.success ? (reply.wallet ?? []) : []
    Object.assign(this.state, { purses, loading: false, failed: reply === 'failed' })
  }

  openPayments(purse: TesselWallet): void {
    void this.use.navigation.go('app.tessel-trade-history', { tesselWallet: purse })
  }

  /** True while a card is being linked or unlinked. */
  get isBusy(): boolean {
    return this.busy.now || this.link.busy.now
  }

  async changeLink(): Promise<void> {
    const { features, life, link, use } = this
    if (this.isLinked) await link.remove()
    else if (features.payroll) await this.busy.run(() => addCampusCardOrPayroll(use, life, () => link.add()))
    else await link.add()
  }

  private get card(): string {
    return this.use.customer.load()?.tesselRealId ?? ''
  }
}

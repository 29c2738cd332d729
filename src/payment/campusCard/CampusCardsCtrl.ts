import { shallowReactive, watch } from 'vue'
import { Busy } from '../../foundation/screens/busy'
import type { Lifetime } from '../../foundation/screens/lifetime'
import type { Services } from '../../foundation/services'
import type { TesselWallet } from '../../ordering/tenders/wallets'
import { CampusCardCode } from './CampusCardCode'
import { CampusCardLink } from './CampusCardLink'
import { campusCardName } from './issuers'
import { addCampusCardOrPayroll } from './offer/offerCampusCard'

/** What a wallet shows of the campus card beside its purses and its code. */
export interface CampusCardFeatures {
  /** A tap on a purse opens what it has paid. */
  payments?: boolean
  /** Whoever links a card may be offered to pay through the payroll instead. */
  payroll?: boolean
}

/** The customer's campus card in a wallet. It follows the customer's record, which the wallet reads anew. */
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
    private readonly features: CampusCardFeatures = {},
  ) {
    this.code = new CampusCardCode(use, life)
    this.link = new CampusCardLink(use, life)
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

  get canLink(): boolean {
    return this.use.tesselAccounts.state.issuers.length > 0
  }

  async load(): Promise<void> {
    const counts = this.life.ask('purses')
    Object.assign(this.state, { purses: [], loading: this.isLinked, failed: false })
    if (!this.isLinked) return
    const reply = await this.use.tesselAccounts.getTesselWalletsGeneral().catch(() => 'failed' as const)
    if (!counts()) return
    const purses = reply !== 'failed' && reply?.success ? (reply.wallet ?? []) : []
    Object.assign(this.state, { purses, loading: false, failed: reply === 'failed' })
  }

  openPayments(purse: TesselWallet): void {
    void this.use.navigation.go('app.tessel-trade-history', { tesselWallet: purse })
  }

  /** Of the link. */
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

import { shallowReactive, watch } from 'vue'
import type { Lifetime } from '../../foundation/screens/lifetime'
import type { Services } from '../../foundation/services'
import type { TesselWallet } from '../../ordering/tenders/wallets'
import { CampusCardCode } from './CampusCardCode'
import { CampusCardLink } from './CampusCardLink'
import { campusCardName } from './issuers'

/** What a wallet shows of the campus card beside its purses and its code. */
export interface CampusCardFeatures {
  /** A tap on a purse opens what it has paid. */
  payments?: boolean
}

/** The customer's campus card in a wallet. It follows the customer's record, which the wallet reads anew. */
export class CampusCardsCtrl {
  readonly state = shallowReactive({
    purses: [] as readonly TesselWallet[],
    loading: false,
    failed: false,
  })
  readonly code
  readonly link

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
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

  changeLink(): Promise<void> {
    return this.isLinked ? this.link.remove() : this.link.add()
  }

  private get card(): string {
    return this.use.customer.load()?.tesselRealId ?? ''
  }
}

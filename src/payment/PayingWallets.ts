import type { Services } from '../foundation/services'

type Uses = Pick<Services, 'customer' | 'tesselAccounts'>

/** The campus-card wallets that may pay at a store: those of the last visit, until the backend has told the present ones. */
export class PayingWallets {
  ids: readonly number[] = []

  constructor(
    private readonly use: Uses,
    private readonly storeId: number,
  ) {}

  ask(): void {
    const { customer, tesselAccounts } = this.use
    if (!customer.load()?.tesselRealId) return
    this.ids = idsOf(tesselAccounts.getTesselWalletCached(this.storeId))
    tesselAccounts.getTesselWallets(this.storeId).then(
      (wallets) => (this.ids = idsOf(wallets)),
      () => (this.ids = []),
    )
  }
}

const idsOf = (wallets: readonly { databaseId: number }[]) => wallets.map(({ databaseId }) => databaseId)

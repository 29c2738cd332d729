import type { Services } from '../foundation/services'

/**
 * The purses of the campus card that may pay at a store: those of the last visit, until the backend has told the
 * present ones.
 */
export class PayingPurses {
  ids: readonly number[] = []

  constructor(
    private readonly use: Services,
    private readonly storeId: number,
  ) {}

  ask(): void {
    const { customer, tesselAccounts } = this.use
    if (!customer.load()?.tesselRealId) return
    this.ids = idsOf(tesselAccounts.getTesselWalletCached(this.storeId))
    tesselAccounts.getTesselWallets(this.storeId).then(
      (purses) => (this.ids = idsOf(purses)),
      () => (this.ids = []),
    )
  }
}

const idsOf = (purses: readonly { databaseId: number }[]) => purses.map(({ databaseId }) => databaseId)

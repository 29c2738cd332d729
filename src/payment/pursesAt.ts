import type { Services } from '../foundation/services'
import { TENDER_TYPE, type BadgePayWallet, type TesselWallet } from '../ordering/tenders/purses'

interface Purses {
  /** Purses in the order in which they pay. */
  campusCards: readonly TesselWallet[]
  badgePay: readonly BadgePayWallet[]
}

/** Balances with which a customer can pay at a store beside credit and cards. Those that can't be loaded don't pay. */
export async function pursesAt(
  { badgePay, customer, tesselAccounts }: Services,
  storeId: number,
): Promise<Purses> {
  const { employeeIdentifier, id, tesselRealId } = customer.load() ?? {}
  const askCampusCards = async () => {
    const { issuers } = tesselAccounts.state
    const accepted = issuers.length ? issuers : await tesselAccounts.tesselAllAccountDetails()
    return accepted.length ? tesselAccounts.getTesselWallets(storeId) : []
  }
  const [campusCards, badges] = await Promise.all([
    tesselRealId ? askCampusCards().catch(() => []) : [],
    id || employeeIdentifier ? badgePay.getBadgePayWallets(storeId).catch(() => []) : [],
  ])
  return { campusCards: campusCards.toSorted((a, b) => rank(b) - rank(a)), badgePay: badges }
}

/** Rank of a purse. Meal plans pay before what is spent like money, and those without a limit before all. */
const rank = ({ mealTenderUnlimited, tenderType }: TesselWallet): number =>
  mealTenderUnlimited && tenderType === TENDER_TYPE.meals ? 1000 : Math.max(tenderType, TENDER_TYPE.meals - 1)

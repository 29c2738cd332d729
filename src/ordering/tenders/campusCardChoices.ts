import { TENDER_TYPE, type TesselWallet } from './wallets'
import { campusCardShare, unpaidOf, type CampusCardTerms, type Unpaid } from './campusCardShare'
import type { TenderChoices } from './tenderChoices'

type CampusCardChoices = Pick<TenderChoices, 'idleCampusCards' | 'units'>

const isMealPlan = ({ tenderType }: TesselWallet) => tenderType === TENDER_TYPE.meals

/** Whether a wallet can pay anything of this cart. */
export function isUsable(wallet: TesselWallet, cart: CampusCardTerms['cart']): boolean {
  const isUnlimited = isMealPlan(wallet)
    ? wallet.mealTenderUnlimited
    : wallet.tenderType === TENDER_TYPE.unlimited
  return (
    wallet.databaseId in cart.possibleTesselDatabaseIdsMapMultiple && (!!isUnlimited || wallet.balance > 0)
  )
}

/** Leaves out the wallets that can't pay a new price. They stay out until the person wants them again. */
export function checkCampusCards(
  choices: CampusCardChoices,
  wallets: readonly TesselWallet[],
  terms: Omit<CampusCardTerms, 'units'>,
  payable: number,
): CampusCardChoices {
  const idle = new Set(choices.idleCampusCards)
  let { units } = choices
  let unpaid = unpaidOf(terms.cart)
  for (const wallet of wallets) {
    const isOffered = isUsable(wallet, terms.cart)
    if (isOffered && wallet.isTypeUnits && !units.isChosen)
      units = { ...units, count: mostUnits(wallet, payable) }
    if (!isOffered || !isNeeded(wallet, unpaid)) idle.add(wallet.databaseId)
    if (!idle.has(wallet.databaseId))
      unpaid = campusCardShare(wallet, unpaid, { ...terms, units: units.count }, true).left
  }
  return { idleCampusCards: [...withoutRivals(idle, wallets)], units }
}

function isNeeded(wallet: TesselWallet, unpaid: Unpaid): boolean {
  if (isMealPlan(wallet) && unpaid.mealDeals > 0) return true
  const paysMoney = !isMealPlan(wallet) || !!wallet.hasMaxLimit || !!wallet.isTypeUnits
  return paysMoney && unpaid.amount > 0
}

/** Some accounts pay alone, or with the meal plans of the day that come after them. */
function withoutRivals(idle: ReadonlySet<number>, wallets: readonly TesselWallet[]): ReadonlySet<number> {
  const used = wallets.filter(({ databaseId }) => !idle.has(databaseId))
  const alone = used.findIndex(({ isUlmoAccount }) => isUlmoAccount)
  if (alone < 0) return idle
  const isPlanOfDay = (wallet: TesselWallet) => isMealPlan(wallet) && !!wallet.hasMaxLimit
  const staysAlone = !used.slice(0, alone).some(isPlanOfDay)
  const rivals = used.filter((wallet, index) => !isPlanOfDay(wallet) && !(staysAlone && index === alone))
  return new Set([...idle, ...rivals.map(({ databaseId }) => databaseId)])
}

/** The person ticks a wallet, or takes its tick away. */
export function tickCampusCard(
  choices: CampusCardChoices,
  wallets: readonly TesselWallet[],
  wallet: TesselWallet,
  isWanted: boolean,
): CampusCardChoices {
  const idle = new Set(choices.idleCampusCards)
  if (isWanted) idle.delete(wallet.databaseId)
  else idle.add(wallet.databaseId)
  const rivals = wallets.filter(
    (other) => isWanted && other !== wallet && (other.isUlmoAccount || wallet.isUlmoAccount),
  )
  for (const { databaseId } of rivals) idle.add(databaseId)
  return { units: choices.units, idleCampusCards: [...idle] }
}

/** One unit more or less; without any, the wallet doesn't pay. */
export function changeUnits(
  choices: CampusCardChoices,
  wallets: readonly TesselWallet[],
  wallet: TesselWallet,
  step: 1 | -1,
  payable: number,
): CampusCardChoices {
  const { idleCampusCards, units } = choices
  const count = units.count + step
  if (count < 0 || count > mostUnits(wallet, payable)) return { idleCampusCards, units }
  return tickCampusCard({ idleCampusCards, units: { count, isChosen: true } }, wallets, wallet, count > 0)
}

const mostUnits = ({ balance, maxUnits, unitValue }: TesselWallet, payable: number): number =>
  Math.min(maxUnits ?? 10, Math.ceil(Math.max(payable, 0) / (unitValue || 1)), balance)

import { TENDER_TYPE, type TesselWallet } from './purses'
import { campusCardShare, unpaidOf, type CampusCardTerms, type Unpaid } from './campusCardShare'
import type { TenderChoices } from './tenderChoices'

type CampusCardChoices = Pick<TenderChoices, 'idleCampusCards' | 'units'>

const isMealPlan = ({ tenderType }: TesselWallet) => tenderType === TENDER_TYPE.meals

/** Whether a purse can pay anything of this cart. */
export function isUsable(purse: TesselWallet, cart: CampusCardTerms['cart']): boolean {
  const isUnlimited = isMealPlan(purse)
    ? purse.mealTenderUnlimited
    : purse.tenderType === TENDER_TYPE.unlimited
  // An overdrawn purse holds nothing, unless the outlet's limit counts in place of its balance.
  const holdsAny = purse.hasMaxLimit ? purse.balance !== 0 : purse.balance > 0
  return purse.databaseId in cart.possibleTesselDatabaseIdsMapMultiple && (!!isUnlimited || holdsAny)
}

/** Leaves out the purses that can't pay a new price. They stay out until the person wants them again. */
export function checkCampusCards(
  choices: CampusCardChoices,
  purses: readonly TesselWallet[],
  terms: Omit<CampusCardTerms, 'units'>,
  payable: number,
): CampusCardChoices {
  const idle = new Set(choices.idleCampusCards)
  let { units } = choices
  let unpaid = unpaidOf(terms.cart)
  for (const purse of purses) {
    const isOffered = isUsable(purse, terms.cart)
    if (isOffered && purse.isTypeUnits && !units.isChosen)
      units = { ...units, count: mostUnits(purse, payable) }
    if (!isOffered || !isNeeded(purse, unpaid)) idle.add(purse.databaseId)
    if (!idle.has(purse.databaseId))
      unpaid = campusCardShare(purse, unpaid, { ...terms, units: units.count }, true).left
  }
  return { idleCampusCards: [...withoutRivals(idle, purses)], units }
}

function isNeeded(purse: TesselWallet, unpaid: Unpaid): boolean {
  if (isMealPlan(purse) && unpaid.mealDeals > 0) return true
  const paysMoney = !isMealPlan(purse) || !!purse.hasMaxLimit || !!purse.isTypeUnits
  return paysMoney && unpaid.amount > 0
}

/**
 * The purses that don't pay, with those that another one shuts out: some pay alone, or with the meal plans of the day
 * that come after them.
 */
function withoutRivals(idle: ReadonlySet<number>, purses: readonly TesselWallet[]): ReadonlySet<number> {
  const used = purses.filter(({ databaseId }) => !idle.has(databaseId))
  const alone = used.findIndex(({ isUlmoAccount }) => isUlmoAccount)
  if (alone < 0) return idle
  const isPlanOfDay = (purse: TesselWallet) => isMealPlan(purse) && !!purse.hasMaxLimit
  const staysAlone = !used.slice(0, alone).some(isPlanOfDay)
  const rivals = used.filter((purse, index) => !isPlanOfDay(purse) && !(staysAlone && index === alone))
  return new Set([...idle, ...rivals.map(({ databaseId }) => databaseId)])
}

/** The person ticks a purse, or takes its tick away. */
export function tickCampusCard(
  choices: CampusCardChoices,
  purses: readonly TesselWallet[],
  purse: TesselWallet,
  isWanted: boolean,
): CampusCardChoices {
  const idle = new Set(choices.idleCampusCards)
  if (isWanted) idle.delete(purse.databaseId)
  else idle.add(purse.databaseId)
  const rivals = purses.filter(
    (other) => isWanted && other !== purse && (other.isUlmoAccount || purse.isUlmoAccount),
  )
  for (const { databaseId } of rivals) idle.add(databaseId)
  return { units: choices.units, idleCampusCards: [...idle] }
}

/** One unit more or less; without any, the purse doesn't pay. */
export function changeUnits(
  choices: CampusCardChoices,
  purses: readonly TesselWallet[],
  purse: TesselWallet,
  step: 1 | -1,
  payable: number,
): CampusCardChoices {
  const { idleCampusCards, units } = choices
  const count = units.count + step
  if (count < 0 || count > mostUnits(purse, payable)) return { idleCampusCards, units }
  return tickCampusCard({ idleCampusCards, units: { count, isChosen: true } }, purses, purse, count > 0)
}

const mostUnits = ({ balance, maxUnits, unitValue }: TesselWallet, payable: number): number =>
  Math.min(maxUnits ?? 10, Math.ceil(Math.max(payable, 0) / (unitValue || 1)), balance)

import { mealDealDiscount } from '../../src/catalogue/items/mealDealPrice'
import type { MealDeal, MealDealEligibilityGroup } from '../../src/catalogue/records/promotions'
import { sumOf } from '../../src/foundation/values/lists'
import { waysToFill, type DealPlace } from './dealPlaces'
import type { PricedLine } from './lines'

/** A deal with the size of a dish that fills each of its places. */
export interface Bundle {
  deal: MealDeal
  places: DealPlace[]
  picks: Pick[]
}

interface Pick {
  groupId: number
  levelId: number
  price: number
  premiumCharge: number
}

/** Units of each size that no deal has taken yet. */
type Pool = Map<number, number>

/**
 * Deals that the lines make up. People's own choice of a deal comes first, then whatever saves most: of all deals where
 * the outlet looks for them by itself, else of those that an order had before.
 */
export function formDeals(
  lines: readonly PricedLine[],
  deals: readonly MealDeal[],
  looksFor: (deal: MealDeal) => boolean,
): Bundle[] {
  const prices = new Map(lines.map(({ sent, size }) => [sent.menuItemLevelId, size?.level.price ?? 0]))
  const bundles = deals.flatMap((deal) => {
    const named = lines.filter(({ sent }) => sent.mealDealId === deal.id)
    return formFrom(poolOf(named), [deal], prices, () => true)
  })
  const rest = poolOf(lines)
  for (const { picks } of bundles) take(rest, picks)
  return [...bundles, ...formFrom(rest, deals.filter(looksFor), prices, (bundle) => savingOf(bundle) > 0)]
}

/** Units that deals may take. What people weigh is in no deal. */
function poolOf(lines: readonly PricedLine[]): Pool {
  const pool: Pool = new Map()
  for (const { sent, size, quantity } of lines)
    if (size && !size.dish.priceByWeight)
      pool.set(sent.menuItemLevelId, (pool.get(sent.menuItemLevelId) ?? 0) + quantity)
  return pool
}

function take(pool: Pool, picks: readonly Pick[]): void {
  for (const { levelId } of picks) pool.set(levelId, (pool.get(levelId) ?? 0) - 1)
}

type Prices = ReadonlyMap<number, number>

/** Forms deals from the pool as long as a worthwhile one can be made. */
function formFrom(
  pool: Pool,
  deals: readonly MealDeal[],
  prices: Prices,
  isWorthwhile: (bundle: Bundle) => boolean,
): Bundle[] {
  const formed: Bundle[] = []
  for (;;) {
    const possible = deals
      .flatMap((deal) =>
        waysToFill(deal).flatMap((places) => smallestBundle(deal, places, pool, prices) ?? []),
      )
      .filter(isWorthwhile)
    const [best] = possible.toSorted((a, b) => savingOf(b) - savingOf(a))
    if (!best) break
    take(pool, best.picks)
    formed.push(best)
  }
  return formed.map((bundle) => filledUp(bundle, pool, prices))
}

/** A deal with no more than each place demands, so that there is enough for the next one. */
function smallestBundle(deal: MealDeal, places: DealPlace[], pool: Pool, prices: Prices): Bundle | null {
  const left = new Map(pool)
  const picks: Pick[] = []
  const choicesFor = ({ group }: DealPlace) => candidates(group, left, prices).length
  const scarcestFirst = places.toSorted((a, b) => choicesFor(a) - choicesFor(b))
  for (const { group, least } of scarcestFirst)
    for (let missing = least; missing > 0; missing -= 1) {
      const [best] = candidates(group, left, prices)
      if (!best) return null
      take(left, [best])
      picks.push(best)
    }
  return picks.length ? { deal, places, picks } : null
}

/** A deal with further sides and the like, where they make it a better one. */
function filledUp(bundle: Bundle, pool: Pool, prices: Prices): Bundle {
  let full = bundle
  for (const { group, most } of bundle.places)
    for (;;) {
      const held = full.picks.filter(({ groupId }) => groupId === group.eligibilityGroupId).length
      const [next] = candidates(group, pool, prices)
      if (!next || held >= most) break
      const larger = { ...full, picks: [...full.picks, next] }
      if (savingOf(larger) <= savingOf(full)) break
      take(pool, [next])
      full = larger
    }
  return full
}

/** Units that are left for a group, the dearest first: people should save as much as they can. */
function candidates(group: MealDealEligibilityGroup, pool: Pool, prices: Prices): Pick[] {
  return group.menuItemData
    .filter(({ menuItemLevelId }) => (pool.get(menuItemLevelId) ?? 0) > 0)
    .map(({ menuItemLevelId, premiumCharge }) => ({
      groupId: group.eligibilityGroupId,
      levelId: menuItemLevelId,
      price: prices.get(menuItemLevelId) ?? 0,
      premiumCharge,
    }))
    .toSorted((a, b) => b.price - b.premiumCharge - (a.price - a.premiumCharge))
}

const savingOf = ({ deal, picks }: Bundle): number =>
  mealDealDiscount(
    deal,
    sumOf(picks, ({ price }) => price),
    sumOf(picks, ({ premiumCharge }) => premiumCharge),
  )

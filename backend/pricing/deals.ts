import { mealDealDiscount } from '../../src/catalogue/items/mealDealPrice'
import { sumOf } from '../../src/foundation/values/lists'
import type { BackendCartMealDeal, BackendDealItem } from '../../src/ordering/prices/backendCart'
import type { Bundle } from './formDeals'
import type { PricedLine } from './lines'

interface PricedDeals {
  mealDeals: BackendCartMealDeal[]
  /** Units that are in no deal, by the place of their line. */
  free: number[]
}

/**
 * Forms and prices the deals of a basket. They take their units from the first lines that have them, as phones do when
 * they show what is left.
 */
export function priceDeals(lines: readonly PricedLine[], bundles: readonly Bundle[]): PricedDeals {
  const free = lines.map(({ quantity }) => quantity)
  const takeUnit = (levelId: number): PricedLine => {
    const at = lines.findIndex(({ sent }, index) => sent.menuItemLevelId === levelId && free[index]! > 0)
    free[at]! -= 1
    return lines[at]!
  }
  const mealDeals = [...alike(bundles).values()].map((same) =>
    same
      .map((bundle) =>
        priceBundle(
          bundle,
          bundle.picks.map(({ levelId }) => takeUnit(levelId)),
        ),
      )
      .reduce(together),
  )
  return { mealDeals, free }
}

/** Deals with the same dishes together: they are shown as one, with their number. */
function alike(bundles: readonly Bundle[]): Map<string, Bundle[]> {
  const groups = new Map<string, Bundle[]>()
  for (const bundle of bundles) {
    const key = [
      bundle.deal.id,
      ...bundle.picks.map(({ levelId }) => levelId).toSorted((a, b) => a - b),
    ].join()
    groups.set(key, [...(groups.get(key) ?? []), bundle])
  }
  return groups
}

function priceBundle({ deal, picks }: Bundle, units: readonly PricedLine[]): BackendCartMealDeal {
  const originalPrice = sumOf(units, ({ unitPrice }) => unitPrice)
  const modifiers = sumOf(units, ({ modifiersPrice }) => modifiersPrice)
  const base = deal.includesModifiers ? originalPrice : originalPrice - modifiers
  const premiums = sumOf(picks, ({ premiumCharge }) => premiumCharge)
  return {
    id: deal.id,
    name: deal.name,
    price: originalPrice - mealDealDiscount(deal, base, premiums),
    originalPrice,
    allowOvercharge: deal.allowOvercharge ?? false,
    photoFilename: deal.photoFilename ?? null,
    quantity: 1,
    menuItemLevelIds: [...new Set(picks.map(({ levelId }) => levelId))],
    mealDealItemsList: units
      .map(({ sent, unitPrice }) => ({
        menuItemLevelId: sent.menuItemLevelId,
        quantity: 1,
        unitPrice,
      }))
      .reduce(counted, []),
    hasMealPlanTender: deal.hasMealPlanTender,
  }
}

const together = (one: BackendCartMealDeal, next: BackendCartMealDeal): BackendCartMealDeal => ({
  ...one,
  price: one.price + next.price,
  originalPrice: one.originalPrice + next.originalPrice,
  quantity: one.quantity + next.quantity,
  mealDealItemsList: next.mealDealItemsList.reduce(counted, one.mealDealItemsList),
})

/** Adds a unit to the entries of a deal. Units of one size at one price are one entry. */
function counted(entries: BackendDealItem[], next: BackendDealItem): BackendDealItem[] {
  const same = entries.find(
    ({ menuItemLevelId, unitPrice }) =>
      menuItemLevelId === next.menuItemLevelId && unitPrice === next.unitPrice,
  )
  if (!same) return [...entries, next]
  return entries.map((entry) =>
    entry === same ? { ...entry, quantity: entry.quantity + next.quantity } : entry,
  )
}

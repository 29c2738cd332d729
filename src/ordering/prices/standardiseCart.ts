/*
 * Turns a partial reply into a basket in which sums and lines can be read without checks for gaps.
 * `fillGaps` first lays the reply over a full set of defaults, then `complete` does the same for
 * each entry of the nested lists.
 */
import type { Received } from '../../catalogue/records/menu'
import { fillGaps } from '../../foundation/values/applyDefaults'
import type { BackendCart, BackendCartMealDeal, CartFee } from './backendCart'

/** Completes a basket that the backend has priced. `localTotal` is what the phone makes of the same lines. */
export function standardiseCart(reply: Received<BackendCart> | null, localTotal: number): BackendCart {
  const nothing: BackendCart = {
    items: [],
    freeItems: [],
    mealDeals: [],
    cutleryFees: [],
    serviceFees: [],
    deliveryFees: [],
    discounts: [],
    possibleTesselDatabaseIdsMapMultiple: {},
    possibleTesselTotalAmount: 0,
    calories: 0,
    carbonFootprint: 0,
    recycleDeposit: 0,
    cateringDeposit: 0,
    canSkipBusyCheck: false,
    canUsePayAfterScan: false,
    loyaltyToBeEarned: 0,
    tax: 0,
    preparationTimeInSeconds: 0,
    cartPrice: localTotal,
    merchantDiscountAmount: 0,
    passCartLimit: true,
  }
  // `items` isn't passed through `complete`, which drops null entries: `pricedCart` finds the row
  // of a line by its index, and a dropped row would shift the prices of all lines after it.
  const cart = fillGaps(nothing, reply)
  return {
    ...cart,
    freeItems: complete(cart.freeItems, noFee),
    cutleryFees: complete(cart.cutleryFees, noFee),
    serviceFees: complete(cart.serviceFees, noFee),
    deliveryFees: complete(cart.deliveryFees, noFee),
    discounts: complete(cart.discounts, { ...noFee, type: '' }),
    mealDeals: complete(cart.mealDeals, noDeal).map((deal) => ({
      ...deal,
      quantity: Math.max(deal.quantity, 1),
      mealDealItemsList: complete(deal.mealDealItemsList, { menuItemLevelId: 0, quantity: 1, unitPrice: 0 }),
    })),
  }
}

const noFee: CartFee = { description: '', price: 0 }

/**
 * The default quantity covers only a missing one. A 0 that was sent is raised to 1 above, since
 * `takeUnits` divides by the quantity of the deal.
 */
const noDeal: BackendCartMealDeal = {
  id: 0,
  name: '',
  price: 0,
  originalPrice: 0,
  quantity: 1,
  menuItemLevelIds: [],
  mealDealItemsList: [],
}

/** The entries with all their fields. Those that tell nothing are left out. */
function complete<Entry extends object>(sent: readonly (Entry | null)[], nothing: Entry): Entry[] {
  // Anything but an array gives an empty list, so callers can map over the result at once.
  return Array.isArray(sent) ? sent.flatMap((entry) => (entry ? [fillGaps(nothing, entry)] : [])) : []
}

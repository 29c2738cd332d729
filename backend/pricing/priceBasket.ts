/*
 * Turns a request into priced lines, forms deals from them, and then works out what comes off and
 * what is added to reach one cart price. The order matters: deals settle which units are still
 * free, and the reductions need both the deals and those free units. `free` runs parallel to
 * `lines`, so neither may be filtered or sorted alone. Campus card shares come last because they
 * are shares of the final cart price.
 */
import { ORDER_STYLE, ORDER_TYPE } from '../../src/catalogue/records/orderTypes'
import { completeMealDeal } from '../../src/catalogue/promotions/mealDeals'
import { sumOf } from '../../src/foundation/values/lists'
import type { BackendCart, BackendCartItem } from '../../src/ordering/prices/backendCart'
import type { Account } from '../site/accounts'
import type { Site } from '../site/site'
import type { StoreRecord } from '../site/stores'
import type { TillRules } from '../site/tills'
import { additions } from './additions'
import { campusCardShares } from './campusCards'
import { priceDeals } from './deals'
import { formDeals } from './formDeals'
import { giftCardDiscount } from './giftCards'
import { kitchenOf } from './kitchen'
import { priceLine, type PricedLine, type ReceivedLine } from './lines'
import { reductions } from './reductions'

/** A question for a price. Any field may be missing: it comes from outside. */
export interface PricingRequest {
  cart?: ReceivedLine[]
  type?: number
  style?: number
  useCutlery?: boolean
  redeemRewards?: boolean
  tesselWalletDatabaseIds?: number[]
  /** Ids of deals to look for; 1 for an outlet that forms no deals by itself. */
  mealDealIds?: number[]
  /** Amount that a gift card is to pay, in the lowest unit. */
  giftCardAmount?: number
}

export interface PricedBasket {
  lines: PricedLine[]
  /** Units of each line that are in no deal. */
  free: number[]
  cart: BackendCart
  /** Number of the customer's rewards that pay for a dish. */
  rewardsUsed: number
}

const NO_AUTOMATIC_DEALS = 1

/** The price of a basket for one customer: the same for a question and for an order. */
export function priceBasket(
  site: Site,
  store: StoreRecord,
  account: Account,
  request: PricingRequest,
): PricedBasket {
  const { type = ORDER_TYPE.orderAhead, style = ORDER_STYLE.takeaway } = request
  const { useCutlery = false, redeemRewards = false, mealDealIds = [] } = request
  const language = account.customer.preferredLanguage ?? ''
  const till = site.tills[store.id] ?? {}
  // The role belongs to the outlet's first building. A customer without one there gives undefined,
  // which kitchenOf turns into role 0.
  const role = account.buildingRoles[store.buildingIdList[0] ?? 0]
  // An outlet without a menu gets an empty kitchen: its lines then have no size and cost 0, but
  // the basket can still be priced.
  const kitchen = kitchenOf(site.menus.get(store.id) ?? { menu: [], modifiers: [] }, role)
  const lines = (request.cart ?? []).map((line) => priceLine(line, kitchen, language))
  // The price before anything comes off: two units at 450 and one at 300 give 1200.
  const price = sumOf(lines, ({ unitPrice, quantity }) => unitPrice * quantity)

  // A missing setting counts as automatic; just an explicit false turns it off. With the automatic
  // search off, deals whose ids are in the request are still looked for.
  const isAutomatic = store.autoBundleMealDeal !== false && !mealDealIds.includes(NO_AUTOMATIC_DEALS)
  const looksFor = ({ id }: { id: number }) => isAutomatic || mealDealIds.includes(id)
  const offered = (site.mealDeals.get(store.id) ?? []).map(completeMealDeal)
  const { mealDeals, free } = priceDeals(lines, formDeals(lines, offered, looksFor))

  const basket = { storeId: store.id, lines, free, mealDeals, price, redeemRewards }
  // `total` and `rewardsUsed` are taken out here, so that `reduced` holds just the fields that are
  // spread into the cart. The next line does the same with its own total.
  const { total: off, rewardsUsed, ...reduced } = reductions(site, account, basket)
  // The additions get the full price of the lines, not the price after reductions.
  const { total: plus, ...added } = additions(store, till, { type, style, useCutlery, lines, price })
  const vanteeDiscountAmount = giftCardDiscount(store, request.giftCardAmount ?? 0)
  // With a price of 1200, 200 off, 50 added and 300 from a gift card, 750 is left to pay.
  const cartPrice = price - off + plus - vanteeDiscountAmount

  const taken = (store.linkedTesselTenders ?? []).map(({ id }) => id)
  // A purse pays only if the outlet takes it and the request names it. Without
  // `tesselWalletDatabaseIds` no purse is used.
  const purses = account.purses.filter(
    ({ databaseId }) => taken.includes(databaseId) && request.tesselWalletDatabaseIds?.includes(databaseId),
  )
  const cart: BackendCart = {
    items: lines.map(itemOf),
    mealDeals,
    ...reduced,
    ...added,
    ...campusCardShares(purses, mealDeals, cartPrice),
    calories: sumOf(lines, ({ calories }) => calories),
    carbonFootprint: sumOf(lines, ({ carbonFootprint }) => carbonFootprint),
    canSkipBusyCheck: false,
    canUsePayAfterScan: false,
    // The prices hold their tax already.
    tax: 0,
    preparationTimeInSeconds: store.preparationTimeInSeconds ?? 0,
    cartPrice,
    vanteeDiscountAmount,
    passCartLimit: isWithinLimit(lines, till.most),
  }
  return { lines, free, cart, rewardsUsed }
}

/**
 * Price and modifiers price are multiplied here because the line holds them for one unit. Calories
 * and footprint already cover the whole quantity, so multiplying them again would count them
 * twice.
 */
const itemOf = (line: PricedLine): BackendCartItem & { modifiers: unknown } => ({
  menuItemLevelId: line.sent.menuItemLevelId,
  quantity: line.quantity,
  price: line.unitPrice * line.quantity,
  tax: 0,
  modifiers: line.sent.modifierObjects,
  modifiersPrice: line.modifiersPrice * line.quantity,
  modifiersTax: 0,
  calories: line.calories,
  carbonFootprint: line.carbonFootprint,
  description: line.description,
})

/**
 * Counts units, not lines, and the limit itself still passes: with `most.units` at 5, lines of 2
 * and 3 units are fine, and one more unit is too many. Lines whose dish has left the menu don't
 * count, and a till without this rule lets every basket through.
 */
function isWithinLimit(lines: readonly PricedLine[], most: TillRules['most']): boolean {
  if (!most) return true
  const counted = lines.filter(({ size }) => size && most.categories.includes(size.category))
  return sumOf(counted, ({ quantity }) => quantity) <= most.units
}

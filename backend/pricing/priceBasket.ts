import { completeMealDeal } from '../../src/catalogue/promotions/mealDeals'
import { sumOf } from '../../src/foundation/values/lists'
import type { BackendCart, BackendCartItem } from '../../src/ordering/prices/backendCart'
import type { Account } from '../site/accounts'
import { promotionsOf } from '../site/offers'
import type { Site } from '../site/site'
import type { StoreRecord } from '../site/stores'
import type { TillRules } from '../site/tills'
import { campusCardShares } from './campusCards'
import { priceDeals } from './deals'
import { dealDiscounts, offerDiscounts } from './discounts'
import { fees } from './fees'
import { formDeals } from './formDeals'
import { gifts } from './gifts'
import { kitchenOf } from './kitchen'
import { priceLine, type PricedLine, type ReceivedLine } from './lines'

/** What phones ask. Any field may be missing: it comes from outside. */
export interface PricingRequest {
  cart?: ReceivedLine[]
  type?: number
  style?: number
  useCutlery?: boolean
  redeemRewards?: boolean
  tesselWalletDatabaseIds?: number[]
  /** Holds 1 for an outlet that forms no deals by itself. */
  mealDealIds?: number[]
}

export interface PricedBasket {
  lines: PricedLine[]
  /** Units of each line that are in no deal. */
  free: number[]
  cart: BackendCart
}

const NO_AUTOMATIC_DEALS = 1

/** The price of a basket for one customer: the same for a question and for an order. */
export function priceBasket(
  site: Site,
  store: StoreRecord,
  { customer, wallets }: Account,
  request: PricingRequest,
): PricedBasket {
  const { type = 7, style = 1, useCutlery = false, mealDealIds = [] } = request
  const till = site.tills[store.id] ?? {}
  const kitchen = kitchenOf(site.menus.get(store.id) ?? { menu: [], modifiers: [] })
  const lines = (request.cart ?? []).map((line) => priceLine(line, kitchen))

  const isAutomatic = store.autoBundleMealDeal !== false && !mealDealIds.includes(NO_AUTOMATIC_DEALS)
  const offered = (site.mealDeals.get(store.id) ?? []).map(completeMealDeal)
  const { mealDeals, free } = priceDeals(lines, formDeals(lines, offered, isAutomatic))

  const isNew = site.trades.of(customer.id).length === 0
  const { freeItems, open } = gifts(lines, free, {
    till,
    rewards: request.redeemRewards ? (customer.loyaltyRewards ?? 0) : 0,
    firstOrderItems: isNew ? site.firstOrderDiscount.menuItemIds : [],
  })
  const onBasket = promotionsOf(customer.id).filter(
    (offer) => offer.type === 'BasketDiscountPromotion' && offer.storeId === store.id,
  )
  const discounts = [
    ...dealDiscounts(mealDeals),
    ...offerDiscounts(lines, open, site.itemPromotions, onBasket),
  ]

  const units = sumOf(lines, ({ quantity }) => quantity)
  const price = sumOf(lines, ({ unitPrice, quantity }) => unitPrice * quantity)
  const charged = fees(store, till, { type, style, useCutlery, units, price })
  const deposits = depositsOf(store, lines)
  const plus = [charged.cutleryFees, charged.serviceFees, charged.deliveryFees].flat()
  const beforeMerchant = price - sumOf([...discounts, ...freeItems], (one) => one.price)
  const { merchantDiscount } = till
  const merchantDiscountAmount =
    merchantDiscount && beforeMerchant >= merchantDiscount.from ? merchantDiscount.amount : 0
  const cartPrice =
    beforeMerchant -
    merchantDiscountAmount +
    sumOf(plus, (one) => one.price) +
    deposits.recycleDeposit +
    deposits.cateringDeposit

  const asked = wallets.filter(({ databaseId }) => request.tesselWalletDatabaseIds?.includes(databaseId))
  const cart: BackendCart = {
    items: lines.map(itemOf),
    freeItems,
    mealDeals,
    ...charged,
    discounts,
    ...campusCardShares(asked, mealDeals, cartPrice),
    calories: sumOf(lines, ({ calories }) => calories),
    carbonFootprint: sumOf(lines, ({ carbonFootprint }) => carbonFootprint),
    ...deposits,
    canSkipBusyCheck: false,
    canUsePayAfterScan: false,
    loyaltyToBeEarned: sumOf(
      lines.map(({ size }, at) => (size?.dish.loyalty ? open[at]! : 0)),
      (points) => points,
    ),
    // Prices here hold their tax.
    tax: 0,
    preparationTimeInSeconds: store.preparationTimeInSeconds ?? 0,
    cartPrice,
    merchantDiscountAmount,
    passCartLimit: !passesLimit(lines, till.most),
  }
  return { lines, free, cart }
}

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

function depositsOf({ bottleDeposits }: StoreRecord, lines: readonly PricedLine[]) {
  const sum = (field: 'recycleDeposit' | 'cateringDeposit') =>
    bottleDeposits ? sumOf(lines, ({ size, quantity }) => (size?.level[field] ?? 0) * quantity) : 0
  return { recycleDeposit: sum('recycleDeposit'), cateringDeposit: sum('cateringDeposit') }
}

function passesLimit(lines: readonly PricedLine[], most: TillRules['most']): boolean {
  if (!most) return false
  const counted = lines.filter(({ size }) => size && most.categories.includes(size.category))
  return sumOf(counted, ({ quantity }) => quantity) > most.units
}

import type { Received } from '../../catalogue/records/menu'
import { fillGaps } from '../../foundation/values/applyDefaults'
import type { BackendCart, BackendCartMealDeal, BackendDealItem } from './backendCart'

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
  const cart = fillGaps(nothing, reply)
  return { ...cart, mealDeals: cart.mealDeals.map(completeDeal) }
}

function completeDeal(sent: Received<BackendCartMealDeal>): BackendCartMealDeal {
  const nothing: BackendCartMealDeal = {
    id: 0,
    name: '',
    price: 0,
    originalPrice: 0,
    quantity: 1,
    menuItemLevelIds: [],
    mealDealItemsList: [],
  }
  const deal = fillGaps(nothing, sent)
  return { ...deal, mealDealItemsList: deal.mealDealItemsList.map(completeItem) }
}

const completeItem = (sent: Received<BackendDealItem>): BackendDealItem =>
  fillGaps({ menuItemLevelId: 0, quantity: 1, unitPrice: 0 }, sent)

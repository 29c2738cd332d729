/*
 * Works out all that comes off a basket. Gifts go first, because they return `open`, the units by
 * line that offers and loyalty may still use. Deal and offer discounts follow, and the merchant's
 * discount is last, as its threshold is compared with the price after the others.
 */
import { sumOf } from '../../src/foundation/values/lists'
import type { BackendCart, BackendCartMealDeal } from '../../src/ordering/prices/backendCart'
import type { Account } from '../site/accounts'
import { stampsAt } from '../site/loyalty'
import { promotionsOf } from '../site/offers'
import type { Site } from '../site/site'
import { dealDiscounts, offerDiscounts } from './discounts'
import { gifts } from './gifts'
import type { PricedLine } from './lines'

interface Basket {
  storeId: number
  lines: readonly PricedLine[]
  /** Units that are in no deal, by the place of their line. */
  free: readonly number[]
  mealDeals: readonly BackendCartMealDeal[]
  price: number
  redeemRewards: boolean
}

interface Reductions extends Pick<BackendCart, 'freeItems' | 'discounts' | 'merchantDiscountAmount'> {
  total: number
  loyaltyToBeEarned: number
  /** Number of the customer's rewards that pay for a dish. */
  rewardsUsed: number
}

/** Reductions of a basket's price. Nothing is reduced twice, but by an offer on the whole basket. */
export function reductions(site: Site, account: Account, basket: Basket): Reductions {
  const { storeId, lines, free, price } = basket
  const { customer } = account
  const till = site.tills[storeId] ?? {}
  // A customer without any trade counts as new, which brings the dishes of the first order
  // discount into the gifts.
  const isNew = site.trades.of(customer.id).length === 0
  // Rewards are looked up only when the customer asks to redeem them; otherwise gifts gets 0 of
  // them.
  const { freeItems, open, rewardsUsed } = gifts(lines, free, {
    till,
    rewards: basket.redeemRewards ? stampsAt(site, account, storeId).rewards : 0,
    firstOrderItems: isNew ? site.firstOrderDiscount.menuItemIds : [],
  })
  // Offers on the whole basket belong to one customer and one outlet, so those of other outlets
  // are left out here.
  const onBasket = promotionsOf(customer.id).filter(
    (offer) => offer.type === 'BasketDiscountPromotion' && offer.storeId === storeId,
  )
  const discounts = [
    ...dealDiscounts(basket.mealDeals),
    ...offerDiscounts(lines, open, site.itemPromotions, onBasket),
  ]
  const off = sumOf([...discounts, ...freeItems], (one) => one.price)
  // Without a threshold, `from` is Infinity and no discount is given. With `from` 1000 and
  // `amount` 200, a price of 1300 with 250 off leaves 1050, so 200 more come off and the total is
  // 450.
  const { from = Infinity, amount = 0 } = till.merchantDiscount ?? {}
  const merchantDiscountAmount = price - off >= from ? amount : 0
  return {
    freeItems,
    discounts,
    merchantDiscountAmount,
    total: off + merchantDiscountAmount,
    loyaltyToBeEarned: lines.reduce((sum, { size }, at) => sum + (size?.dish.loyalty ? open[at]! : 0), 0),
    rewardsUsed,
  }
}

import type { Trade } from '../../src/orders/records/trade'
import type { PricedBasket } from '../pricing/priceBasket'

/** The lines of a basket as its order keeps them. */
export function orderedLines(tradeId: number, { lines, free, cart }: PricedBasket) {
  const tradeItems = lines.map(
    ({ choices, sent, quantity, unitPrice, description, descriptionForMerchant }, at) => ({
      id: tradeId * 1000 + at,
      menuItemLevelId: sent.menuItemLevelId,
      quantity,
      price: unitPrice * quantity,
      description,
      descriptionForMerchant,
      comments: sent.comments,
      modifiers: choices,
      weightInGrams: sent.weightInGrams,
      isUpsell: sent.isUpsell,
    }),
  )
  const inDeals = tradeItems.map(({ id, quantity }, at) => [id, quantity - free[at]!] as const)
  const mealDeals = cart.mealDeals.map(({ id, name, price, mealDealItemsList }) => ({
    id,
    name,
    price,
    items: mealDealItemsList.map(({ menuItemLevelId, quantity }) => {
      const line = tradeItems.find((item) => item.menuItemLevelId === menuItemLevelId)
      return { name: line?.description.replace(/^\d+/, String(quantity)) }
    }),
  }))
  return {
    tradeItems,
    mealDeals,
    mealDealTradeItemIdQuantities: Object.fromEntries(inDeals.filter(([, quantity]) => quantity > 0)),
  } satisfies Partial<Trade>
}

import type { Store } from '../../catalogue/records/store'
import { splitDescription } from '../../orders/tracking/splitDescription'
import type { Trade, TradeItem } from '../../orders/records/trade'
import type { Cart } from './noCart'
import type { PastLine, PastMenu } from '../../orders/history/pastLine'
import { pastLine, reorderedLines } from './pastLine'

/** How screens differ in the cart that they make of a placed order. */
export interface PastCartRules {
  /** It replaces that order, and so keeps all of it. Else it orders again what can still be had. */
  edits?: boolean
  /** Its deals, its place and the suggestions for its dishes come back too. */
  restores?: boolean
  /** It becomes the store's open basket, and names the order that it repeats. */
  isKept?: boolean
}

interface PastCart {
  cart: Pick<Cart, 'lines'> & Partial<Cart> & { storeId: number }
  /** Lines that can't be had any more. */
  unavailable: number
}

const modifierPrices = true

export function pastCart(
  order: Trade,
  menu: PastMenu,
  { autoBundleMealDeal }: Pick<Store, 'autoBundleMealDeal'>,
  { edits = false, restores = false, isKept = false }: PastCartRules,
): PastCart {
  const past = order.tradeItems.map((item) => pastLineOf(item, edits))
  const { lines, unavailable } = edits
    ? { lines: past.flatMap((line) => pastLine(line, menu, { modifierPrices }) ?? []), unavailable: 0 }
    : reorderedLines(past, menu, { modifierPrices, groupLimits: false })
  const formsDeals = restores && !autoBundleMealDeal
  const cart = {
    storeId: order.storeId,
    lines,
    isKept,
    ...(formsDeals && { mealDealIds: [1, ...order.mealDeals.map(({ id }) => id)] }),
    ...(edits && { editOrderDetails: { originalOrder: order } }),
    ...(isKept && !edits && { fromReorderTradeId: order.id }),
  }
  return { cart, unavailable }
}

/** For whom it was is known only to the kitchen's text. */
function pastLineOf(item: TradeItem, isNamed: boolean): PastLine {
  const choices = (item.modifiers ?? []).map(({ id, quantity }) => ({
    modifierId: id,
    quantity: Math.trunc(quantity ?? 1),
  }))
  const recipientName = isNamed && splitDescription(item.descriptionForMerchant ?? '').recipient
  return {
    menuItemLevelId: item.menuItemLevelId,
    quantity: item.quantity,
    modifierObjects: choices.toSorted((a, b) => a.modifierId - b.modifierId),
    comments: item.comments ?? '',
    isUpsell: item.isUpsell ?? false,
    weightInGrams: item.weightInGrams ?? 0,
    ...(recipientName && { recipientName }),
  }
}

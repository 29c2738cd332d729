import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Services } from '../../foundation/services'
import type { IncompleteCart } from './savedBaskets'

/** Baskets that people have filled at the stores of a site, but not yet ordered. */
export function filledBaskets({ savedBaskets, stores }: Services): IncompleteCart[] {
  const here = new Set(stores.getStores().map(({ id }) => id))
  return savedBaskets
    .getAllIncompleteCartByOrderType(ORDER_TYPE.orderAhead)
    .filter(({ cart, storeId }) => cart.length && here.has(storeId))
}

/*
 * Picks the screen behind a store: the list if several stores suit the order type, or if any
 * single store gives reason enough to show it.
 */
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Store } from '../../catalogue/records/store'

/** The list of stores where there was something to choose, else the landing screen. */
export function backFromStore(stores: readonly Store[], orderType: number): 'app.home' | 'app.before-home' {
  const isEvent = orderType === ORDER_TYPE.hospitality
  const isAhead = orderType === ORDER_TYPE.orderAhead
  const hasSeveralCards = (store: Store) =>
    store.selectionRequiredCheckout ||
    (isEvent && store.hasHospitality && store.splitCollectionPoint) ||
    (isAhead && store.hasOfficeCollection && store.splitCollectionPoint) ||
    (isAhead && store.hasScanAndGo && !store.hasOfficeCollection)
  // Any order type but hospitality counts the stores with office collection, delivery included.
  const alike = stores.filter((store) => (isEvent ? store.hasHospitality : store.hasOfficeCollection))
  return alike.length > 1 || stores.some(hasSeveralCards) ? 'app.home' : 'app.before-home'
}

import { ORDER_TYPE } from '../catalogue/records/orderTypes'
import type { Services } from '../foundation/services'

/** Whether people can order ahead at their site. */
export function takesNewOrders({ buildings, stores }: Services): boolean {
  const { hasOrderAhead, hasViewOnly } = buildings.getCurrentBuilding()
  return !!hasOrderAhead && !hasViewOnly && stores.getStores().some((store) => !store.hasViewOnly)
}

/** Leads from a list of orders to the menu of the only store, or to where people choose one. */
export function startNewOrder({ actions, navigation, orderType, stores }: Services): void {
  actions.record('click order ahead')
  orderType.setOrderType(ORDER_TYPE.orderAhead)
  const [store, ...others] = stores
    .getStores()
    .filter(({ hasOfficeCollection, splitCollectionPoint }) => hasOfficeCollection && !splitCollectionPoint)
  if (!store || others.length || store.selectionRequiredCheckout) {
    actions.record('go home (order ahead)')
    void navigation.go('app.home')
  } else {
    actions.record('go store (order ahead)', { storeId: store.id })
    void navigation.go('app.store', { storeId: store.id })
  }
}

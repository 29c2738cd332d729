import { ORDER_STYLE, ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Store } from '../../catalogue/records/store'
import type { TextKey } from '../../foundation/texts/keys'
import type { OrderDraft } from '../request/orderDraft'
import { isAtTable } from '../request/orderKind'

type Order = Pick<OrderDraft, 'orderType' | 'style'>

/** What most stores call their counter. */
const USUAL_NAME = 'express lane pickup point'

/**
 * Whether the collection point shows. A choice of one goes without saying, unless `isSpecial`: this order goes to an
 * unusual place.
 */
export function isPointShown(store: Store, order: Order, count: number, isSpecial: boolean): boolean {
  if (isAtTable(store, order) || store.hideCollectionPointSelection) return false
  const { collectionPointName: name, deliveryAddressChoice } = store
  return (
    isSpecial ||
    count > 1 ||
    (name !== '' && name.toLowerCase() !== USUAL_NAME) ||
    (order.style === ORDER_STYLE.delivery && deliveryAddressChoice !== 1) ||
    store.onlyLockers ||
    store.splitCollectionPoint ||
    store.noDefaultCollectionPoint ||
    !!store.multipleBuildings
  )
}

const isBrought = ({ orderType, style }: Order): boolean =>
  orderType === ORDER_TYPE.delivery || orderType === ORDER_TYPE.hospitality || style === ORDER_STYLE.delivery

export function pointTitle({ tieredCollectionPoints }: Store, order: Order): TextKey {
  if (!tieredCollectionPoints) return 'YOUR_ORDER_WILL_ARRIVE_AT'
  return isBrought(order) ? 'DELIVERY_POINT' : 'COLLECTION_POINT'
}

/** What the customer still has to do. */
export function pointPrompt(order: Order): TextKey {
  if (order.orderType === ORDER_TYPE.hospitality) return 'CHOOSE_DELIVERY_POINT'
  return isBrought(order) ? 'CHOOSE_DELIVERY' : 'CHOOSE_COLLECTION_POINT'
}

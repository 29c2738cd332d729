import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Store } from '../../catalogue/records/store'
import type { StoreStatus } from '../../catalogue/stores/StoreDetailsService'
import type { TextKey } from '../../foundation/texts/keys'

/** Something that people must know before they order. */
export interface StoreNotice {
  title: TextKey
  message: TextKey
}

export const comingSoon: StoreNotice = {
  title: 'WILL_SOON_BE_LIVE',
  message: 'PLEASE_CHECK_BACK_SHORTLY',
}

export const unavailable: StoreNotice = {
  title: 'STORE_TEMPORARILY_UNAVAILABLE',
  message: 'PLEASE_CHECK_OUT_ANOTHER_ONE_OF_OUR_STORES_NEARBY',
}

export const noDelivery: StoreNotice = {
  title: 'DELIVERY_NOT_POSSIBLE',
  message: 'DELIVERY_IS_NOT_AVAILABLE_FOR_THIS_STORE',
}

const closed: StoreNotice = {
  title: 'STORE_CLOSED',
  message: 'PLEASE_TRY_AGAIN_DURING_OPENING_HOURS',
}

/** Order types for which it matters whether the store is open now. */
const atOnce: readonly number[] = [0, ORDER_TYPE.delivery]

/** The notice when a store's menu opens. Null: there is none, or the store's status isn't known. */
export function statusNotice(
  status: Pick<StoreStatus, 'open' | 'comingSoon'> | null,
  store: Pick<Store, 'hasDelivery'>,
  orderType: number,
): StoreNotice | null {
  if (!status) return null
  if (status.comingSoon) return comingSoon
  if (!status.open) return atOnce.includes(orderType) ? closed : null
  return orderType === ORDER_TYPE.delivery && !store.hasDelivery ? noDelivery : null
}

import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Store } from '../../catalogue/records/store'

const HOUR = 3_600_000

/** An event that can still be called off is saved, and paid once it is over. */
export const isPaidLater = (
  store: Pick<Store, 'hospitalityAllowedCancellationTimeInHours' | 'hospitalityPostPaymentEnabled'>,
  orderType: number,
  time: number,
  now: number,
): boolean =>
  orderType === ORDER_TYPE.hospitality &&
  store.hospitalityPostPaymentEnabled &&
  time - now > store.hospitalityAllowedCancellationTimeInHours * HOUR

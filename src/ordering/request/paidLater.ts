import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Store } from '../../catalogue/records/store'
import { isOver } from '../../orders/records/orderStates'
import type { Trade } from '../../orders/records/trade'

const HOUR = 3_600_000

type Rules = Partial<
  Pick<Store, 'hospitalityAllowedCancellationTimeInHours' | 'hospitalityPostPaymentEnabled'>
>

/** An event that can still be called off is saved, and paid once it is over. */
export const isPaidLater = (
  { hospitalityAllowedCancellationTimeInHours: hours = 0, hospitalityPostPaymentEnabled }: Rules,
  orderType: number,
  time: number,
  now: number,
): boolean =>
  orderType === ORDER_TYPE.hospitality && !!hospitalityPostPaymentEnabled && time - now > hours * HOUR

/** Whether the money for a placed order is still to be charged. */
export const isUnpaid = ({ requestedCompletionTime: time, state, store, submitTime, type }: Trade): boolean =>
  !!time && !!submitTime && !isOver(state) && isPaidLater(store ?? {}, type, time, submitTime)

import { ORDER_STYLE, ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Store } from '../../catalogue/records/store'
import type { OrderDraft } from '../request/orderDraft'
import { isByRobot, isMadeOnArrival } from '../request/orderKind'

type Limits = Pick<
  Store,
  | 'hasPrepareOnArrival'
  | 'kiwiBot'
  | 'maxOrdersPerTimeInterval'
  | 'maxOrdersPerTimeIntervalKiwi'
  | 'subcategoryLimits'
  | 'subcategoryLimitsKiwi'
>

/** Whether the store takes a limited number of such orders at a time. Only then is it worth asking whether it is busy. */
export function canBeBusy(
  store: Limits,
  { orderType, style }: Pick<OrderDraft, 'orderType' | 'style'>,
  /** The subcategories of the ordered dishes. */
  subcategoryIds: readonly number[],
): boolean {
  if (orderType === ORDER_TYPE.scanAndGo || isMadeOnArrival(store, orderType)) return false
  const orders =
    (isByRobot(store, orderType) && store.maxOrdersPerTimeIntervalKiwi) || store.maxOrdersPerTimeInterval
  if ((orders ?? 0) > 0) return true
  const limits =
    store.kiwiBot && style === ORDER_STYLE.delivery ? store.subcategoryLimitsKiwi : store.subcategoryLimits
  return (limits ?? []).some(
    ({ limit, subcategoryId }) => Number(limit) > 0 && subcategoryIds.includes(Number(subcategoryId)),
  )
}

import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { Services } from '../../foundation/services'
import { dateText } from '../../foundation/values/dateText'
import type { OfflineOrder } from './OfflineOrdersService'

/** Milliseconds for which somebody's word counts that they still want an order whose time has passed. */
const LATE = 30 * 60_000

/** Until when the owner of a queued order wants it without being asked again. */
const wantedUntil = ({ appSubmitTime, requestedCompletionTime, wantedAt = 0 }: OfflineOrder): number =>
  Math.max(requestedCompletionTime || appSubmitTime + LATE, wantedAt + LATE)

export const isLate = (order: OfflineOrder, now: number): boolean =>
  order.type !== ORDER_TYPE.scanAndGo && now > wantedUntil(order)

/** Asks whether a late order is still wanted: it may be lunch, in the evening. Null: no answer. */
export function askWhetherWanted(use: Services, order: OfflineOrder): Promise<boolean | null> {
  const { display, platform, texts } = use
  const wanted = new Date(order.requestedCompletionTime || order.appSubmitTime)
  const time = dateText(wanted, `${display.state.hourMinuteFormat} EEE dd MMM`, texts.state.language)
  return platform.dialogs.alert({
    title: texts.t('CONFIRM_ORDER'),
    message: texts.t('THE_TIME_OF_YOUR_ORDER_HAS_PASSED___', { time }),
    buttons: [
      { text: texts.t('DON_T_ORDER_IT'), answer: false, role: 'destructive' },
      { text: texts.t('ORDER_IT_NOW'), answer: true },
    ],
  })
}

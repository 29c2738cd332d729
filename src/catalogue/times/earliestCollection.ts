import { dayAt, minuteOfDay } from '../../foundation/values/days'
import { earliestTimeStep, isSameDay } from '../../foundation/values/time'
import { ORDER_TYPE } from '../records/orderTypes'
import type { Store } from '../records/store'
import { ORDER_PLATFORM, type OrderPlatform } from './orderPlatform'
import { holds, LAST_MINUTE, minutesOf, windowsOn, type DayWindow } from './windows'

export interface CollectionRequest {
  /** Now when absent. */
  date?: Date | null
  /** In milliseconds. */
  preparationTime?: number
  /** Minutes between two times that can be chosen. */
  step?: number
  store?: Pick<
    Store,
    | 'dailyOrderCutOffHour'
    | 'dailyOrderCutOffMinute'
    | 'minOrderDaysInAdvance'
    | 'maxOrderDaysInAdvance'
    | 'orderDaysInAdvance'
    | 'closeTimeIncludesPrepTime'
  >
  /** The dated windows of `generateInvalidTimes`. */
  windows?: readonly DayWindow[]
  orderType?: number
}

export interface CollectionContext {
  now: Date
  platform: OrderPlatform
  isDashboardRole: boolean
}

/** The first moment from the asked date on that fits a window. After the last orderable day: there is none. */
export function calculateEarliestCollectionTime(
  request: CollectionRequest,
  context: CollectionContext,
): Date {
  const { store = {}, windows = [] } = request
  const { now } = context
  const earliest = earliestPossible(request, context)
  let date = later(endOfService(request.date ?? now, windows), earliest)
  const days = store.maxOrderDaysInAdvance || (store.orderDaysInAdvance ?? store.maxOrderDaysInAdvance)
  if (days == null) return date
  const horizon = dayAt(now, days + 1)
  while (date < horizon) {
    const today = windowsOn(windows, date)
    const closes = Math.max(...today.map((window) => window.end))
    // Its time is the end of the day's last window.
    const isMadeOnArrival = request.orderType === ORDER_TYPE.prepareOnArrival
    if (isMadeOnArrival && minuteOfDay(date) < closes) date = dayAt(date, 0, closes)
    const minute = minuteOfDay(date)
    if (today.some((window) => holds(window, minute))) return date
    const next = today.find((window) => window.start > minute)
    date = next ? dayAt(date, 0, next.start) : openingOn(dayAt(date, 1), windows)
  }
  return date
}

const later = (a: Date, b: Date): Date => (a < b ? b : a)

/** The start of the day's first window; midnight when it has none. */
function openingOn(day: Date, windows: readonly DayWindow[]): Date {
  return dayAt(day, 0, windowsOn(windows, day)[0]?.start)
}

/** A date after its day's last window stands for the end of that day. */
function endOfService(date: Date, windows: readonly DayWindow[]): Date {
  const isServed = windowsOn(windows, date).some((window) => minuteOfDay(date) <= window.end)
  return isServed ? date : dayAt(date, 0, LAST_MINUTE)
}

function earliestPossible(request: CollectionRequest, context: CollectionContext): Date {
  const { store = {}, windows = [], preparationTime = 0, step = 5 } = request
  const { now, platform, isDashboardRole } = context
  const cutOff = minutesOf(store.dailyOrderCutOffHour, store.dailyOrderCutOffMinute)
  const isCutOff = cutOff > 0 && dayAt(now, 0, cutOff) <= now
  const isAtCounter = platform === ORDER_PLATFORM.kiosk || platform === ORDER_PLATFORM.till
  const ahead = isAtCounter || isDashboardRole ? 0 : store.minOrderDaysInAdvance || 0
  const days = Math.max(ahead, isCutOff ? 1 : 0)
  const earliest = days > 0 ? openingOn(dayAt(now, days), windows) : now
  if (isDashboardRole || preparationTime <= 0) return earliest
  const ready = new Date(now.getTime() + preparationTime)
  const lastCall =
    store.closeTimeIncludesPrepTime && isSameDay(earliest, now) && lastCallOf(now, ready, windows)
  return lastCall || earliestTimeStep(later(earliest, ready), step)
}

/** The end of a window that is open now but over before the order is ready. */
function lastCallOf(now: Date, ready: Date, windows: readonly DayWindow[]): Date | undefined {
  return windowsOn(windows, now)
    .map((window) => dayAt(now, 0, window.end))
    .find((end) => now <= end && end <= ready)
}

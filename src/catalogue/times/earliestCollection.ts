import { dayAt, minuteOfDay } from '../../foundation/values/days'
import { earliestTimeStep, isSameDay } from '../../foundation/values/time'
import { ORDER_TYPE } from '../records/orderTypes'
import type { Store } from '../records/store'
import { cutOffOf, type CutOffTime } from './cutOff'
import { minimumDaysAhead, daysWithinLimit, type OrdersAhead } from './daysInAdvance'
import { holds, LAST_MINUTE, periodsOn, type DayPeriod } from './dayPeriods'

export interface CollectionRequest {
  store: OrdersAhead & CutOffTime & Pick<Store, 'closeTimeIncludesPrepTime'>
  /** The dated periods of `generateInvalidTimes`. */
  periods: readonly DayPeriod[]
  /** Day from which to look; missing: now. */
  date?: Date | null
  /** Milliseconds. */
  preparationTime?: number
  /** Minutes between two times that can be chosen. */
  step?: number
  orderType?: number
  /** The one day that will do; missing: any. */
  lockedDay?: Date | null
}

/** Facts about the person who orders that can change a rule. */
export interface Orderer {
  /** True: staff at the dashboard, who don't wait for the preparation either. */
  isDashboardRole: boolean
  isKioskTablet: boolean
  /** True: the order was put together at a till or kiosk, and is finished here. */
  isTillBasket: boolean
}

type Case = keyof Orderer

/** Differences between the screens that find a time: each names the cases for which a rule holds. */
export interface TimeProfile {
  /** Cases in which an order needn't be placed days before. */
  readonly withoutMinimumDays: readonly Case[]
  /** Cases in which there is no time after the cut-off, in place of the next day's first. */
  readonly onlyBeforeCutOff: readonly Case[]
  /** Cases in which there is no time once the day's last period is over. */
  readonly withoutNextDay: readonly Case[]
}

export const menuTimes: TimeProfile = {
  withoutMinimumDays: ['isDashboardRole', 'isTillBasket'],
  onlyBeforeCutOff: [],
  withoutNextDay: [],
}

export const basketTimes: TimeProfile = {
  withoutMinimumDays: ['isDashboardRole'],
  onlyBeforeCutOff: ['isKioskTablet'],
  withoutNextDay: ['isKioskTablet'],
}

export const checkoutTimes: TimeProfile = {
  withoutMinimumDays: ['isDashboardRole', 'isTillBasket'],
  onlyBeforeCutOff: ['isKioskTablet', 'isTillBasket'],
  withoutNextDay: ['isKioskTablet'],
}

export const expressTimes: TimeProfile = { ...basketTimes, withoutNextDay: [] }

interface CollectionContext {
  now: Date
  orderer: Orderer
  profile: TimeProfile
}

/** The first moment from the asked date on that fits a period; null when there is none. */
export function calculateEarliestCollectionTime(
  request: CollectionRequest,
  context: CollectionContext,
): Date | null {
  const { store, periods, lockedDay } = request
  const { now, orderer, profile } = context
  const applies = (cases: readonly Case[]) => cases.some((name) => orderer[name])
  const isCutOff = cutOffOf(store, now)?.isPast ?? false
  if (isCutOff && applies(profile.onlyBeforeCutOff)) return null

  const ahead = applies(profile.withoutMinimumDays) ? 0 : minimumDaysAhead(store, now)
  const days = Math.max(ahead, isCutOff ? 1 : 0)
  const opening = days > 0 ? openingOn(dayAt(now, days), periods) : now
  const earliest = whenReady(later(opening, lockedDay ?? opening), request, context)
  let date = later(endOfService(request.date ?? now, periods), earliest)
  const lastDay = lockedDay ?? daysWithinLimit(store, now).at(-1)
  const end = lastDay ? dayAt(lastDay, 1) : now
  while (date < end) {
    const today = periodsOn(periods, date)
    const closes = Math.max(...today.map((period) => period.end))
    // An order that is made on arrival has the end of the day's last period for its time.
    const isMadeOnArrival = request.orderType === ORDER_TYPE.prepareOnArrival
    if (isMadeOnArrival && minuteOfDay(date) < closes) date = dayAt(date, 0, closes)
    const minute = minuteOfDay(date)
    if (today.some((period) => holds(period, minute))) return date
    const next = today.find((period) => period.start > minute)
    if (!next && applies(profile.withoutNextDay)) return null
    date = next ? dayAt(date, 0, next.start) : openingOn(dayAt(date, 1), periods)
  }
  return null
}

const later = (a: Date, b: Date): Date => (a < b ? b : a)

/** Start of the day's first period; midnight when it has none. */
function openingOn(day: Date, periods: readonly DayPeriod[]): Date {
  return dayAt(day, 0, periodsOn(periods, day)[0]?.start)
}

/** The date, or the end of its day where its last period is over. */
function endOfService(date: Date, periods: readonly DayPeriod[]): Date {
  const isServed = periodsOn(periods, date).some((period) => minuteOfDay(date) <= period.end)
  return isServed ? date : dayAt(date, 0, LAST_MINUTE)
}

function whenReady(earliest: Date, request: CollectionRequest, { now, orderer }: CollectionContext): Date {
  const { store, periods, preparationTime = 0, step = 5 } = request
  if (orderer.isDashboardRole || preparationTime <= 0) return earliest
  const ready = new Date(now.getTime() + preparationTime)
  const lastCall =
    store.closeTimeIncludesPrepTime && isSameDay(earliest, now) && lastCallOf(now, ready, periods)
  return lastCall || earliestTimeStep(later(earliest, ready), step)
}

/** End of a period that is open now but over before the order is ready. */
function lastCallOf(now: Date, ready: Date, periods: readonly DayPeriod[]): Date | undefined {
  return periodsOn(periods, now)
    .map((period) => dayAt(now, 0, period.end))
    .find((end) => now <= end && end <= ready)
}

import { shallowUniqueArray } from '../../foundation/values/lists'
import { homeOf } from '../menu/menuLookUps'
import { getDateString } from '../../foundation/values/time'
import type { ItemTimes } from '../records/itemTimes'
import type { MenuItem, MenuSubcategory } from '../records/menu'
import type { MealDeal } from '../records/promotions'
import type { MeetingRoom, Store } from '../records/store'
import { weekdayTime } from './dailyTimes'
import { daysWithinLimit } from './daysInAdvance'
import { holidayPeriods, holidayRange } from './holidays'
import { generateMenuItemTimes, hasTimes, hasWeekdayTimes } from './itemTimes'
import { weekAfter } from './menuWeek'
import { bypassesTimes, type OrderPlatform } from './orderPlatform'
import {
  intersect,
  isOpenRange,
  minutesOf,
  rangeOf,
  splitByDay,
  windowsOn,
  type DayWindow,
  type MinuteRange,
} from './windows'

/** What an order brings along that limits its time. */
export interface TimedOrder {
  store: Store
  collectionPoint: MeetingRoom | null
  lines: readonly TimedLine[]
  orderType: number
  /** In milliseconds. */
  preparationTime: number
  /** Minutes between two times that can be chosen. */
  step: number
  mealDealIds: readonly (number | string)[]
}

interface TimedLine {
  mealDealId?: number | null
  menuItem?: (ItemTimes & Pick<MenuItem, 'menuSubcategoryId' | 'trueSubcategoryId'>) | null
}

export interface OrderingContext {
  now: Date
  platform: OrderPlatform
  /** Staff at the dashboard aren't held up by preparation times. */
  isDashboardRole: boolean
  mealDeals: readonly MealDeal[]
  subcategory(id: number): Pick<MenuSubcategory, 'dayOfWeek' | 'week'> | null | undefined
  /** The present week of a rotating menu, and how many it has. */
  baseWeek: number
  totalWeeks: number
}

/**
 * All dated windows in which the order can be collected or brought, in order of time. Null when its items come
 * from different weeks of a rotating menu, so that no day can serve them all.
 */
export function orderingWindows(order: TimedOrder, context: OrderingContext): DayWindow[] | null {
  const { store } = order
  const items = order.lines.flatMap((line) => line.menuItem ?? [])
  const weeks = shallowUniqueArray(items.flatMap((item) => subcategoryOf(item, context)?.week || []))
  if (weeks.length > 1) return null
  const days = daysWithinLimit(store, context.now).filter(
    (day) => !weeks.length || weekAfter(context.baseWeek, context.totalWeeks, context.now, day) === weeks[0],
  )
  const open = days.flatMap((day) => storeWindows(store, order.orderType, day))
  const ready = context.isDashboardRole ? open : afterPreparation(open, order)
  return [...mealDealTimes(order, context), ...items.flatMap((item) => itemLimits(item, context))]
    .reduce(intersect, withinPoint(ready, order.collectionPoint))
    .toSorted((a, b) => (a.date === b.date ? a.start - b.start : a.date! < b.date! ? -1 : 1))
}

const CLOSED: MinuteRange = { start: 0, end: 0 }

/** All dated windows in which the store takes orders, whatever is ordered and where it goes. */
export function openWindows(store: Store, now: Date): DayWindow[] {
  return daysWithinLimit(store, now).flatMap((day) => storeWindows(store, ANY_ORDER_TYPE, day))
}

/** The store's general hours hold. */
export const ANY_ORDER_TYPE = -1

/** A holiday replaces the weekly hours of its date. */
export function storeWindows(store: Store, orderType: number, day: Date): DayWindow[] {
  const date = getDateString(day)
  const holidays = holidayPeriods(store).filter((period) => period.date === date)
  const ranges = holidays.length ? holidays.map(holidayRange) : weeklyRanges(store, orderType, day)
  return ranges.map(({ start, end }) => ({ start, end, weekday: day.getDay(), date })).filter(isOpenRange)
}

function weeklyRanges(store: Store, orderType: number, day: Date): MinuteRange[] {
  if (!store.openingPeriods?.length) return [weekdayTime(store, day.getDay()) ?? CLOSED]
  const typed = store.typedOpeningPeriods?.[orderType]
  return windowsOn(splitByDay(typed?.length ? typed : store.openingPeriods), day)
}

/** Where opening includes the preparation, the first order of a window is ready that much later, on a step mark. */
function afterPreparation(windows: DayWindow[], { store, preparationTime, step }: TimedOrder): DayWindow[] {
  if (!store.openTimeIncludesPrepTime || preparationTime <= 0) return windows
  return windows
    .map((window) => ({ ...window, start: stepMark(window.start + preparationTime / 60_000, step) }))
    .filter(isOpenRange)
}

/** Steps are counted within the hour. */
function stepMark(minute: number, step: number): number {
  const over = (minute % 60) % step
  return over ? Math.round(minute + step - over) : minute
}

function withinPoint(windows: DayWindow[], point: MeetingRoom | null): DayWindow[] {
  const { start, end } = rangeOf(
    minutesOf(point?.openHour, point?.openMinute),
    minutesOf(point?.closeHour, point?.closeMinute),
  )
  if (!end) return windows
  return windows
    .map((window) => ({ ...window, start: Math.max(window.start, start), end: Math.min(window.end, end) }))
    .filter(isOpenRange)
}

/** Stands for deals that the server forms by itself. */
const AUTOMATIC_DEAL = '1'

function mealDealTimes(order: TimedOrder, context: OrderingContext): DayWindow[][] {
  const ids = [...order.mealDealIds, ...order.lines.flatMap((line) => line.mealDealId ?? [])]
  return shallowUniqueArray(ids)
    .filter((id) => String(id) !== AUTOMATIC_DEAL)
    .flatMap((id) => context.mealDeals.find((deal) => deal.id === id) ?? [])
    .filter(hasWeekdayTimes)
    .map((deal) => generateMenuItemTimes(deal, context.platform))
}

type TimedItem = NonNullable<TimedLine['menuItem']>

function subcategoryOf(item: TimedItem, context: OrderingContext) {
  return context.subcategory(homeOf(item))
}

/** The item's own times and the weekday on which it is served; none when it can be had at any time. */
function itemLimits(item: TimedItem, context: OrderingContext): DayWindow[][] {
  const served = subcategoryOf(item, context)?.dayOfWeek
  const limited = hasTimes(item) && !bypassesTimes(item, context.platform)
  if (served == null) return limited ? [generateMenuItemTimes(item, context.platform)] : []
  return [generateMenuItemTimes(item, context.platform).filter((window) => window.weekday === served % 7)]
}

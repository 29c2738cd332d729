import { shallowUniqueArray } from '../../foundation/values/lists'
import { homeOf } from '../menu/menuLookUps'
import { isPartServed } from '../menu/offer'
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
  periodsOn,
  type DayPeriod,
  type MinuteRange,
} from './dayPeriods'

/** Parts of an order that limit its time. */
export interface TimedOrder {
  store: Store
  collectionPoint: MeetingRoom | null
  lines: readonly TimedLine[]
  orderType: number
  /** Milliseconds. */
  preparationTime: number
  /** Minutes between two times that can be chosen. */
  step: number
  mealDealIds: readonly (number | string)[]
}

interface TimedLine {
  mealDealId?: number | null
  menuItem?: (ItemTimes & Pick<MenuItem, 'menuSubcategoryId' | 'trueSubcategoryId'>) | null
  /** Ids of the parts of the menu that serve the item, where there may be several; missing: its own. */
  partIds?: readonly number[]
}

export interface OrderingContext {
  now: Date
  platform: OrderPlatform
  /** True: staff at the dashboard aren't held up by preparation times. */
  isDashboardRole: boolean
  mealDeals: readonly MealDeal[]
  subcategory(id: number): Pick<MenuSubcategory, 'dayOfWeek' | 'week'> | null | undefined
  /** Present week of a rotating menu, and number of its weeks. */
  baseWeek: number
  totalWeeks: number
}

/**
 * All dated periods in which the order can be collected or brought, in order of time. Null when its items come
 * from different weeks of a rotating menu, so that no day can serve them all.
 */
export function orderingPeriods(order: TimedOrder, context: OrderingContext): DayPeriod[] | null {
  const { store } = order
  const dishes = order.lines.flatMap(({ menuItem, partIds }) =>
    menuItem
      ? [{ item: menuItem, parts: partsOf(partIds?.length ? partIds : [homeOf(menuItem)], context) }]
      : [],
  )
  if (!haveCommonWeek(dishes.map(({ parts }) => parts))) return null
  const isServedOn = (date: Date) => {
    const week = weekAfter(context.baseWeek, context.totalWeeks, context.now, date)
    return dishes.every(
      ({ parts }) => !parts.length || parts.some((part) => isPartServed(part, { date, week })),
    )
  }
  const open = daysWithinLimit(store, context.now)
    .filter(isServedOn)
    .flatMap((day) => storePeriods(store, order.orderType, day))
  const ready = context.isDashboardRole ? open : afterPreparation(open, order)
  return [...mealDealTimes(order, context), ...dishes.flatMap((dish) => itemLimits(dish, context))]
    .reduce(intersect, withinPoint(ready, order.collectionPoint))
    .toSorted((a, b) => (a.date === b.date ? a.start - b.start : a.date! < b.date! ? -1 : 1))
}

const CLOSED: MinuteRange = { start: 0, end: 0 }

/** All dated periods in which the store takes orders, whatever is ordered and where it goes. */
export function openPeriods(store: Store, now: Date): DayPeriod[] {
  return daysWithinLimit(store, now).flatMap((day) => storePeriods(store, ANY_ORDER_TYPE, day))
}

/** Order type for which the store's general hours hold. */
export const ANY_ORDER_TYPE = -1

/** Periods of a store on a day. A holiday replaces the weekly hours of its date. */
export function storePeriods(store: Store, orderType: number, day: Date): DayPeriod[] {
  const date = getDateString(day)
  const holidays = holidayPeriods(store).filter((period) => period.date === date)
  const ranges = holidays.length ? holidays.map(holidayRange) : weeklyRanges(store, orderType, day)
  return ranges.map(({ start, end }) => ({ start, end, weekday: day.getDay(), date })).filter(isOpenRange)
}

function weeklyRanges(store: Store, orderType: number, day: Date): MinuteRange[] {
  if (!store.openingPeriods?.length) return [weekdayTime(store, day.getDay()) ?? CLOSED]
  const typed = store.typedOpeningPeriods?.[orderType]
  return periodsOn(splitByDay(typed?.length ? typed : store.openingPeriods), day)
}

/**
 * Periods in which orders can be ready. Where opening includes the preparation, the first order of a period is ready
 * that much later, on a step mark.
 */
function afterPreparation(periods: DayPeriod[], { store, preparationTime, step }: TimedOrder): DayPeriod[] {
  if (!store.openTimeIncludesPrepTime || preparationTime <= 0) return periods
  return periods
    .map((period) => ({ ...period, start: stepMark(period.start + preparationTime / 60_000, step) }))
    .filter(isOpenRange)
}

/** The next step mark. Steps are counted within the hour. */
function stepMark(minute: number, step: number): number {
  const over = (minute % 60) % step
  return over ? Math.round(minute + step - over) : minute
}

function withinPoint(periods: DayPeriod[], point: MeetingRoom | null): DayPeriod[] {
  const { start, end } = rangeOf(
    minutesOf(point?.openHour, point?.openMinute),
    minutesOf(point?.closeHour, point?.closeMinute),
  )
  if (!end) return periods
  return periods
    .map((period) => ({ ...period, start: Math.max(period.start, start), end: Math.min(period.end, end) }))
    .filter(isOpenRange)
}

/** Id that stands for deals that the server forms by itself. */
const AUTOMATIC_DEAL = '1'

function mealDealTimes(order: TimedOrder, context: OrderingContext): DayPeriod[][] {
  const ids = [...order.mealDealIds, ...order.lines.flatMap((line) => line.mealDealId ?? [])]
  return shallowUniqueArray(ids)
    .filter((id) => String(id) !== AUTOMATIC_DEAL)
    .flatMap((id) => context.mealDeals.find((deal) => deal.id === id) ?? [])
    .filter(hasWeekdayTimes)
    .map((deal) => generateMenuItemTimes(deal, context.platform))
}

type Part = Pick<MenuSubcategory, 'dayOfWeek' | 'week'>

interface TimedDish {
  item: NonNullable<TimedLine['menuItem']>
  parts: readonly Part[]
}

const partsOf = (ids: readonly number[], context: OrderingContext): Part[] =>
  ids.flatMap((id) => context.subcategory(id) ?? [])

/** Whether some week of a rotating menu has all dishes. */
function haveCommonWeek(dishes: readonly (readonly Part[])[]): boolean {
  const [first, ...others] = dishes
    .filter((parts) => parts.length && parts.every(({ week }) => week))
    .map((parts) => parts.map(({ week }) => week))
  return !first || first.some((week) => others.every((weeks) => weeks.includes(week)))
}

/** Limits by the item's own times; none when it can be had whenever it is served. */
function itemLimits({ item, parts }: TimedDish, { platform }: OrderingContext): DayPeriod[][] {
  const isOfWeekdays = parts.length > 0 && parts.every(({ dayOfWeek }) => dayOfWeek != null)
  const limited = isOfWeekdays || (hasTimes(item) && !bypassesTimes(item, platform))
  return limited ? [generateMenuItemTimes(item, platform)] : []
}

/*
 * Puts the times of an item into words for one date, or gives an empty text when they add nothing
 * to the store's own hours. Items with opening periods are described by these, others by the
 * single daily times of older records. In the week view the text covers only the asked date;
 * otherwise it may name a later day.
 */
import { dayAt } from '../../foundation/values/days'
import { getTimes } from '../../foundation/values/lists'
import { capitalizeFirstLetter } from '../../foundation/values/text'
import { getDateString } from '../../foundation/values/time'
import type { ItemTimes } from '../records/itemTimes'
import { dayPrefixes, type OpeningPeriod, type Store } from '../records/store'
import { generalTime, weekdayTime } from './dailyTimes'
import { generateMenuItemTimes } from './itemTimes'
import { bypassesTimes, showsOutOfHours, type OrderPlatform } from './orderPlatform'
import { readableMinute, readableRange, type TimeTexts } from './weekTable'
import { LAST_MINUTE, minutesOf, splitByDay, periodsOn, type MinuteRange } from './dayPeriods'

/**
 * Times of an item in words, such as `Mon 11:30 am - 2:00 pm`. Empty when it can be had whenever the store is open on
 * that date.
 */
export function generateMenuItemTimeString(
  item: ItemTimes,
  date: Date,
  store: Store | null,
  platform: OrderPlatform,
  texts: TimeTexts,
): string {
  if (bypassesTimes(item, platform)) return ''
  const periods = periodsOn(generateMenuItemTimes(item, platform), date)
  if (isOpenWholeDay(periodsOn(splitByDay(store?.openingPeriods ?? []), date), periods)) return ''
  if (store?.weekView && !showsOutOfHours(store, platform)) {
    const times = periods.map((period) => readableRange(period, texts.timeFormat)).join(' and ')
    // Without periods on the date the joined text is empty and is returned as it is, so no day
    // name stands alone.
    return times && `${shortDayName(date.getDay(), texts)} ${times}`
  }
  return item.openingPeriods?.length
    ? nextPeriods(item.openingPeriods, date, texts)
    : olderTime(item, date, texts)
}

function isOpenWholeDay(store: readonly MinuteRange[], item: readonly MinuteRange[]): boolean {
  const covers = ({ start, end }: MinuteRange) =>
    item.some((range) => range.start <= start && end <= range.end)
  // One item range must cover a store range by itself; two that adjoin don't add up. The length
  // check matters because every() is true for an empty list, which would make a closed day count
  // as covered.
  return covers({ start: 0, end: LAST_MINUTE }) || (store.length > 0 && store.every(covers))
}

/** The periods of the first day that has any, within a week from the date. */
function nextPeriods(periods: readonly OpeningPeriod[], date: Date, texts: TimeTexts): string {
  // Splitting serves only to drop periods without open time, such as 0:00 to 0:00. The originals
  // are kept because the text names the real start and end, even across midnight.
  const open = periods.filter((period) => splitByDay([period]).length)
  const days = getTimes(0, 7).map((ahead) => open.filter((period) => isOn(period, dayAt(date, ahead))))
  const moment = (weekday: number, hour: number, minute: number) =>
    `${shortDayName(weekday % 7, texts)} ${readableMinute(minutesOf(hour, minute), texts.timeFormat)}`
  const readable = (period: OpeningPeriod) =>
    [
      moment(period.startWeekdayId, period.startHour, period.startMinute),
      moment(period.endWeekdayId, period.endHour, period.endMinute),
    ].join(' - ')
  return (days.find((found) => found.length) ?? []).map(readable).join(' and ')
}

/**
 * Counts days from the period's start, so that it may run over the end of the week. For Friday to
 * Monday the end is 3 days after; Sunday, at 2, is within, and Tuesday, at 4, is not.
 */
function isOn(period: OpeningPeriod, date: Date): boolean {
  const after = (weekday: number) => (weekday + 7 - (period.startWeekdayId % 7)) % 7
  const day = getDateString(date)
  return after(date.getDay()) <= after(period.endWeekdayId) && (period.date ?? day) === day
}

/** Time of an item from older records in words, which name their day in English in every language. */
function olderTime(item: ItemTimes, date: Date, { timeFormat }: TimeTexts): string {
  // Null, not an empty text, marks a weekday without its own time, so the ?? below can move on to
  // the general time.
  const own = (weekday: number) => {
    const time = weekdayTime(item, weekday)
    return time && `${capitalizeFirstLetter(dayPrefixes[weekday]!)} ${readableRange(time, timeFormat)}`
  }
  const general = generalTime(item)
  // The last resort searches from Sunday on, not from the asked date.
  return (
    own(date.getDay()) ?? (general ? readableRange(general, timeFormat) : firstOf(getTimes(0, 7).map(own)))
  )
}

const firstOf = (texts: (string | null)[]): string => texts.find(Boolean) ?? ''

/**
 * Expects 0 to 6; callers reduce a weekday of 7 to 0 first, as there is no eighth prefix.
 */
function shortDayName(weekday: number, texts: TimeTexts): string {
  return capitalizeFirstLetter(texts.translate(dayPrefixes[weekday]!.toUpperCase()))
}

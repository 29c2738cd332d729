/*
 * Gives one row for each day. A store with opening periods returns the given week untouched;
 * otherwise seven rows come from the record's weekday fields.
 */
import { dayPrefixes, type Store } from '../../catalogue/records/store'
import { weekdayTime } from '../../catalogue/times/dailyTimes'
import {
  dayNames,
  readableRange,
  type OpeningHoursDay,
  type TimeTexts,
} from '../../catalogue/times/weekTable'

export type DayRow = Pick<OpeningHoursDay, 'day' | 'dayId' | 'periods'>

/**
 * Sunday's id is 0, so it goes last.
 */
const fromMonday = [1, 2, 3, 4, 5, 6, 0]

/** A store's week as people read it. Older records name one time for each weekday, from Monday on. */
export function openingHours(
  store: Store,
  week: readonly OpeningHoursDay[],
  texts: TimeTexts,
): readonly DayRow[] {
  if (store.openingPeriods?.length) return week
  return fromMonday.map((dayId) => {
    const range = weekdayTime(store, dayId)
    const hours = range ? readableRange(range, texts.timeFormat) : texts.translate('CLOSED')
    // This flag wins over any range: with tueAlwaysOpen, Tuesday reads as the whole day.
    const isAlwaysOpen = store[`${dayPrefixes[dayId]!}AlwaysOpen`]
    return {
      day: texts.translate(dayNames[dayId]!),
      dayId,
      periods: [isAlwaysOpen ? texts.translate('WHOLE_DAY') : hours],
    }
  })
}

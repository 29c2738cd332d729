import type { LinkedTesselTender } from '../../catalogue/records/store'
import { weekdayTime } from '../../catalogue/times/dailyTimes'
import { readableRange } from '../../catalogue/times/weekTable'
import type { TimeFormat } from '../../foundation/values/time'

/** When a campus-card tender can be used on that day; empty: at any time. */
export function tenderHours(tender: LinkedTesselTender, date: Date, format: TimeFormat): string {
  const hours = weekdayTime(tender, date.getDay())
  return hours ? readableRange(hours, format) : ''
}

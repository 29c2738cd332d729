import { dateText } from '../../foundation/values/dateText'
import type { TimeFormat } from '../../foundation/values/time'

const timePatterns: Readonly<Record<TimeFormat, string>> = { 0: 'hh:mma', 1: 'HH:mm', 2: 'HHmm' }

const written = /^Delivery time: \w{3} \d{2} (?:\d{2}:\d{2}(?:AM|PM)?|\d{4})(?:\. |$)/

/** What the person wrote, without the drop-off time that the app put before it. */
export const withoutDropOffTime = (comments: string): string => comments.replace(written, '')

/** The kitchen reads a line's own drop-off time at the start of its comments, in English: `Jan 05 01:05PM`. */
export function withDropOffTime(comments: string, time: Date, format: TimeFormat): string {
  const clock = dateText(time, timePatterns[format], 'en').replace(' ', '').toUpperCase()
  const prefix = `Delivery time: ${dateText(time, 'MMM dd', 'en')} ${clock}`
  return [prefix, withoutDropOffTime(comments)].filter(Boolean).join('. ')
}

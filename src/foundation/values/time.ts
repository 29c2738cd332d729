import { zeroPad } from './text'

/** How a building writes times of day: 0 `1:07 pm`, 1 `13:07`, 2 `1307`. */
export type TimeFormat = 0 | 1 | 2

/** The time of day without am and pm, also in the 12-hour format. */
export function convertToTimeString(hour: number, minute: number, format: TimeFormat): string {
  if (format === 1) return `${zeroPad(hour, 2)}:${zeroPad(minute, 2)}`
  if (format === 2) return zeroPad(hour, 2) + zeroPad(minute, 2)
  return `${hour}:${zeroPad(minute, 2)}`
}

/** The time of day as people at the building read it. */
export function convertToReadableTimeString(hour: number, minute: number, format: TimeFormat): string {
  if (format === 1 || format === 2) return convertToTimeString(hour, minute, format)
  return `${hour % 12 || 12}:${zeroPad(minute, 2)} ${hour < 12 ? 'am' : 'pm'}`
}

/** Minutes after midnight of a text that `convertToReadableTimeString` wrote, with or without its spaces; else 0. */
export function covertReadableTimeStringToMinutes(text: unknown, format: TimeFormat): number {
  if (typeof text !== 'string') return 0
  if (format === 2) return text.length < 4 ? 0 : minutesOf(text.slice(0, 2), text.slice(2, 4))
  const parts = text.replace(/[ apm]/g, '').split(':')
  if (parts.length !== 2) return 0
  const hour = Number(parts[0])
  if (text.includes('pm') && hour < 12) return minutesOf(hour + 12, parts[1])
  return minutesOf(text.includes('am') && hour === 12 ? 0 : hour, parts[1])
}

function minutesOf(hour: string | number, minute = ''): number {
  return 60 * Number(hour) + Number(minute) || 0
}

/** The local date as `yyyy-mm-dd`, the form in which dates travel. */
export function getDateString(date: Date): string {
  return [date.getFullYear(), zeroPad(date.getMonth() + 1, 2), zeroPad(date.getDate(), 2)].join('-')
}

/** Local midnight of the first `yyyy-mm-dd` in the text; `now` when it has none. */
export function fromDateString(text: string | null | undefined, now: Date): Date {
  const found = /(\d{4})-(\d{1,2})-(\d{1,2})/.exec(text ?? '')
  return found ? new Date(Number(found[1]), Number(found[2]) - 1, Number(found[3])) : new Date(now)
}

const MINUTE = 60_000

/** The next time that people can choose: a started minute counts as over, then up to a multiple of `step` minutes. */
export function earliestTimeStep(date: Date, step?: number | null): Date {
  // Reckoned in absolute time: through the clock's minutes, the hour that autumn repeats would start again.
  const since = date.getTime() % MINUTE
  const whole = new Date(date.getTime() - since + (since < 1000 ? 0 : MINUTE))
  const over = whole.getMinutes() % (step || 5)
  return over ? new Date(whole.getTime() + ((step || 5) - over) * MINUTE) : whole
}

export function isSameDay(a: Date, b: Date): boolean {
  return getDateString(a) === getDateString(b)
}

/** Seconds of `h:m:s`, `m:s` or `s`. */
export function timeStringToSeconds(text: string): number {
  return text.split(':').reduce((seconds, part) => 60 * seconds + (Number(part) || 0), 0)
}

const DURATIONS = [
  { below: 60, unit: 1, name: 's' },
  { below: 3_600, unit: 60, name: 'min' },
  { below: 86_400, unit: 3_600, name: 'hr' },
  { below: 2_592_000, unit: 86_400, name: 'Days' },
  { below: 31_104_000, unit: 2_592_000, name: 'Months' },
]

/** A duration in its largest unit, rounded up; undefined from 360 days on, where nothing is shown. */
export function secToTime(seconds: number): string | undefined {
  const duration = DURATIONS.find(({ below }) => seconds < below)
  return duration && `${Math.ceil(seconds / duration.unit)}${duration.name}`
}

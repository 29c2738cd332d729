import type { TextService } from '../../foundation/texts/TextService'
import { dateText } from '../../foundation/values/dateText'
import { minuteOfDay } from '../../foundation/values/days'
import { earliestTimeStep, isSameDay, type TimeFormat } from '../../foundation/values/time'
import { readableMinute } from '../../catalogue/times/weekTable'

const MINUTE = 60_000

interface Pace {
  now: Date
  /** Minutes between two times that can be chosen. */
  step: number
  /** Milliseconds. */
  preparationTime: number
}

interface Words {
  texts: Pick<TextService, 'state' | 't'>
  timeFormat: TimeFormat
}

/** Whether nobody could have an order sooner. */
export function isSoonest(time: Date, { now, step, preparationTime }: Pace): boolean {
  const ready = preparationTime > 0 ? earliestTimeStep(new Date(now.getTime() + preparationTime), step) : now
  return time.getTime() < ready.getTime() + step * MINUTE
}

/** When an order is ready, such as `ASAP (10 mins)` or `13:30 Tue 05 Jan (One day)`. */
export function collectionTimeText(time: Date, pace: Pace, words: Words): string {
  const { texts } = words
  const when = isSoonest(time, pace) ? texts.t('ASAP') : momentText(time, pace.now, 'EEE dd MMM', words)
  return `${when} (${distanceText(time, pace, texts)})`
}

/** The time of day, and the day unless it is today. */
export function momentText(time: Date, now: Date, day: string, { texts, timeFormat }: Words): string {
  const clock = readableMinute(minuteOfDay(time), timeFormat)
  return isSameDay(time, now) ? clock : `${clock} ${dateText(time, day, texts.state.language)}`
}

function distanceText(time: Date, { now, step }: Pace, texts: Words['texts']): string {
  const fiveMinutes = 5 * MINUTE
  const from = Math.round(Math.floor(now.getTime() / MINUTE) / 5) * fiveMinutes
  const minutes = Math.round((time.getTime() - from) / MINUTE)
  if (minutes < 60) return texts.t('_NUMBER__MINS', { number: Math.max(minutes, step) })
  const hours = Math.round(minutes / 60)
  if (minutes < 24 * 60)
    return hours === 1 ? texts.t('ONE_HOUR') : texts.t('_NUMBER__HOURS', { number: hours })
  const days = Math.round(minutes / (24 * 60))
  return days === 1 ? texts.t('ONE_DAY') : texts.t('_NUM__DAYS', { num: days })
}

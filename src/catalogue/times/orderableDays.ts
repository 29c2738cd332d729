import type { TextService } from '../../foundation/texts/TextService'
import { dayAt } from '../../foundation/values/days'
import { dateText } from '../../foundation/values/dateText'
import { isSameDay } from '../../foundation/values/time'
import { getWeekNumber } from '../../foundation/values/week'
import type { Store } from '../records/store'
import { daysWithinLimit } from './daysInAdvance'
import { calculateEarliestCollectionTime, menuTimes, type Orderer } from './earliestCollection'
import { openPeriods } from './orderingPeriods'
import { periodsOn } from './dayPeriods'

/** Midnights of the days for which orders can be placed now. */
export function orderableDays(store: Store, now: Date, orderer: Orderer): Date[] {
  const periods = openPeriods(store, now)
  const first = calculateEarliestCollectionTime({ store, periods }, { now, orderer, profile: menuTimes })
  if (!first) return []
  return daysWithinLimit(store, now).filter((day) => first < dayAt(day, 1) && periodsOn(periods, day).length)
}

const LONGEST_CLOSURE = 30

/** Time at which a store that can't be ordered from now opens again; null: nobody knows. */
export function reopening(store: Store, now: Date, orderer: Orderer): Date | null {
  const open = { ...store, maxOrderDaysInAdvance: LONGEST_CLOSURE - 1, orderDaysInAdvanceSkipClosed: false }
  const periods = openPeriods(open, now)
  return calculateEarliestCollectionTime({ store: open, periods }, { now, orderer, profile: menuTimes })
}

type Texts = Pick<TextService, 'state' | 't'>

/** Name of a day that can be chosen: those of this week by weekday, later ones by date. */
export function dayLabel(date: Date, now: Date, texts: Texts): string {
  if (isSameDay(date, now)) return texts.t('TODAY')
  if (isSameDay(date, dayAt(now, 1))) return texts.t('TOMORROW')
  return nameOf(date, String(getWeekNumber(date)) === String(getWeekNumber(now)), texts)
}

/** Name of the day of a reopening, within a sentence. */
export function reopeningDay(date: Date, now: Date, texts: Texts): string {
  if (isSameDay(date, dayAt(now, 1))) return texts.t('TOMORROW').toLowerCase()
  return nameOf(date, date < dayAt(now, 7), texts)
}

const nameOf = (date: Date, isNear: boolean, texts: Texts): string =>
  dateText(date, isNear ? 'EEEE' : 'EEE dd MMM', texts.state.language)

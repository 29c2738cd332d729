import type { TimeWindows } from './times'

type GeneralTime = 'openHour' | 'openMinute' | 'closeHour' | 'closeMinute'

/**
 * When an item or a meal deal can be ordered. One time for all days, or one for a weekday, is the older way:
 * it counts only without `openingPeriods`.
 */
export interface ItemTimes extends TimeWindows, Partial<Record<GeneralTime, number | null>> {
  bypassTimeResOnWebapp?: boolean
  bypassTimeResOnMobile?: boolean
  bypassTimeResOnKiosk?: boolean
  bypassTimeResOnEpos?: boolean
}

import type { DailyHours, GeneralHours, OpeningPeriod } from './store'

/**
 * Times at which an item or a meal deal can be ordered. The single times are older: they count only without
 * `openingPeriods`.
 */
export interface ItemTimes extends DailyHours, GeneralHours {
  openingPeriods?: OpeningPeriod[]
  bypassTimeResOnWebapp?: boolean
  bypassTimeResOnMobile?: boolean
  bypassTimeResOnKiosk?: boolean
  bypassTimeResOnEpos?: boolean
}

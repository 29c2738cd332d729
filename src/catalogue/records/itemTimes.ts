import type { OpeningPeriod } from './store'

type Weekday = 'sun' | 'mon' | 'tue' | 'wed' | 'thu' | 'fri' | 'sat'
type Moment = 'OpenHour' | 'OpenMinute' | 'CloseHour' | 'CloseMinute'

/** When an item or a meal deal can be ordered. The single times are older: they count only without `openingPeriods`. */
export interface ItemTimes extends Partial<
  Record<`${Weekday}${Moment}` | Uncapitalize<Moment>, number | null>
> {
  openingPeriods?: OpeningPeriod[]
  bypassTimeResOnWebapp?: boolean
  bypassTimeResOnMobile?: boolean
  bypassTimeResOnKiosk?: boolean
  bypassTimeResOnEpos?: boolean
}

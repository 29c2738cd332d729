import type { Store } from '../../../src/catalogue/records/store'

export interface StoreRecord extends Partial<Omit<Store, 'buildingIdList' | 'latitude' | 'longitude'>> {
  id: number
  name: string
  /** Name of the outlet in links. */
  slug: string
  buildingIdList: number[]
  latitude: number
  longitude: number
  /** True: the outlet's status says that it opens soon. */
  comingSoon?: boolean
  fr?: Partial<Pick<Store, 'name' | 'description'>>
}

export const weekdays = [0, 1, 2, 3, 4, 5, 6]

export const hours = (days: number[], startHour: number, endHour: number, endMinute = 0) =>
  days.map((day) => ({
    startWeekdayId: day,
    endWeekdayId: day,
    startHour,
    startMinute: 0,
    endHour,
    endMinute,
    date: null,
  }))

/** Opening times around the clock: whenever somebody looks around, there is something to eat. */
const always = hours(weekdays, 0, 23, 59)

export const british = { country: 'GB', countryId: 17, callingCode: '+44', currency: 'gbp' }

export const common = {
  live: true,
  hasOfficeCollection: true,
  hasScanAndGo: false,
  hasDelivery: false,
  hasTableService: false,
  hasViewOnly: false,
  timeIntervalMinutes: 5,
  maxOrderDaysInAdvance: 5,
  minimumOrderAmount: 0,
  displayStyle: 1,
  openingPeriods: always,
  hasCutleryOption: true,
  /** The choice between eating in and taking away is hidden. */
  takeawaySetting: -1,
}

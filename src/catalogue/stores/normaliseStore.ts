import { applyDefaults } from '../../foundation/values/applyDefaults'
import { isJsonString } from '../../foundation/values/text'
import type { HolidayOpeningPeriod, PrepTimeTable, Store } from '../records/store'
import { storeDefaults } from './storeDefaults'

/** A store as the backend sends it: fields may be missing, dates may be milliseconds and tables may be JSON. */
export type ReceivedStore = Partial<Omit<Store, 'holidays' | 'prepTimeJson'>> & {
  holidays?: ReceivedHoliday[] | null
  prepTimeJson?: PrepTimeTable | string | null
}

export interface ReceivedHoliday {
  holidayOpeningPeriod?: ReceivedHolidayPeriod[] | null
}

export type ReceivedHolidayPeriod = Omit<HolidayOpeningPeriod, 'date'> & { date: string | number }

/** Id of the one partner whose German stores have carbon pictures of their own. */
const CARBON_PICTURES_PARTNER = 9

export function normaliseStore(received: ReceivedStore, partnerId: number): Store {
  const store = applyDefaults(received as Partial<Store>, storeDefaults)
  // The record is new already. Another copy of its 150 fields would take longer than all else here.
  return Object.assign(store, {
    isWendellGermanyCorvane: received.isWendellGermanyCorvane ?? isGermanWendell(store, partnerId),
    hasHospitality: store.hasHospitality && !store.appspaceEnabled,
    holidays: received.holidays?.map(withPeriods) ?? store.holidays,
    prepTimeJson: parsed(store.prepTimeJson),
  })
}

const isGermanWendell = ({ wendellTag, country }: Store, partnerId: number): boolean =>
  wendellTag && country === 'DE' && partnerId === CARBON_PICTURES_PARTNER

function withPeriods(holiday: ReceivedHoliday) {
  const periods = holiday.holidayOpeningPeriod ?? []
  return {
    ...holiday,
    holidayOpeningPeriod: periods.map((period) => ({ ...period, date: dateOf(period.date) })),
  }
}

/**
 * The date of a holiday. Milliseconds stand for midnight in universal time, so that the day is the same on every phone.
 */
function dateOf(date: string | number): string {
  return typeof date === 'number' ? new Date(date).toISOString().slice(0, 10) : date
}

function parsed(table: PrepTimeTable | string): PrepTimeTable {
  const read: unknown = typeof table === 'string' && isJsonString(table) ? JSON.parse(table) : table
  return typeof read === 'object' && read !== null ? (read as PrepTimeTable) : {}
}

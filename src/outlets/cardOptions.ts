/*
 * Gathers a store's opening hours, opening state and slot, with the order type and the moment,
 * into the options from which its cards are built.
 */
import type { Store } from '../catalogue/records/store'
import type { Services } from '../foundation/services'
import type { CardOptions } from './storeCards'

/** What the app knows of a store at this moment, for its cards. */
export function cardOptions(
  { stores, texts }: Services,
  store: Store,
  orderType: number,
  now: Date,
): CardOptions {
  const week = stores.getOpeningHoursStructure(store)
  const opening = stores.storeOpenDetails(week, store.buildingId)
  // The holiday time only steps in where the opening details name no time.
  const reOpenTime = opening.reOpenTime || stores.calculateHolidayReOpenTime(store)
  return {
    orderType,
    now,
    week,
    opening: { ...opening, reOpenTime },
    slot: stores.getAvgTime(store),
    translate: (key) => texts.t(key),
  }
}

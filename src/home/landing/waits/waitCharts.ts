import type { Store } from '../../../catalogue/records/store'
import type { PrepTimeSeries } from '../../../catalogue/times/waitingTime'
import type { TextKey } from '../../../foundation/texts/keys'
import { convertToTimeString, earliestTimeStep } from '../../../foundation/values/time'
import { isScanOnly } from '../../../outlets/storeKinds'

/** How long people wait at a store, every five minutes. */
export interface WaitChart {
  storeId: number
  name: string
  bars: readonly { clock: string; minutes: number; isNow: boolean }[]
  /** Minutes; 0: not known. */
  now: number
  traffic: TextKey | null
}

/** The charts of the stores that serve people now. `seriesOf` tells what is known of each. */
export function waitCharts(
  stores: readonly Store[],
  isOpen: (store: Store) => boolean,
  seriesOf: (store: Store) => PrepTimeSeries,
  now: Date,
): WaitChart[] {
  return stores
    .filter((store) => !store.hasViewOnly && (!isScanOnly(store) || store.hasHospitality) && isOpen(store))
    .map((store) => ({ storeId: store.id, name: store.name, ...barsOf(seriesOf(store), now) }))
    .filter(({ bars }) => bars.length)
}

export function barsOf({ slotsData, slotsLabels }: Omit<PrepTimeSeries, 'upperPrepTime'>, now: Date) {
  const mark = earliestTimeStep(new Date(now.getTime() - 5 * 60_000), 5)
  const present = convertToTimeString(mark.getHours(), mark.getMinutes(), 1)
  const bars = slotsLabels.map((clock, place) => ({
    clock,
    minutes: slotsData[place] ?? 0,
    isNow: clock === present,
  }))
  const current = bars.find(({ isNow }) => isNow)?.minutes ?? 0
  return { bars, now: current, traffic: trafficOf(slotsData, current) }
}

/** How busy it is compared with the busiest moment. Null: all moments are the same. */
function trafficOf(minutes: readonly number[], now: number): TextKey | null {
  const longest = Math.max(0, ...minutes)
  if (!longest || minutes.every((one) => one === longest)) return null
  return now < longest ? 'LESS_BUSY_THAN_NORMAL' : 'BUSIER_THAN_NORMAL'
}

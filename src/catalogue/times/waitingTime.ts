import { getTimes } from '../../foundation/values/lists'
import { convertToTimeString, earliestTimeStep } from '../../foundation/values/time'
import type { PrepTimeSlot, Store } from '../records/store'

const MINUTE = 60_000

type WaitingTimes = Pick<
  Store,
  'lowerPrepTime' | 'upperPrepTime' | 'prepTimeJson' | 'preparationTimeInSeconds' | 'hasViewOnly'
>

/** The waiting-time badge; null where nothing is known or nothing can be ordered. */
export function waitingTimeSlot(store: WaitingTimes, now: Date): PrepTimeSlot | null {
  const [lower, upper] = presentRange(store, now) ?? usualRange(store, now)
  if (upper < 0 || store.hasViewOnly) return null
  const minutes = [Math.max(lower, 0), upper].map((seconds) => Math.round(seconds / 60))
  return { time: minutes.join('-'), translation: '_NUMBER__MINS' }
}

/** Present range of waiting time in seconds; null when the store tells none. */
function presentRange(store: WaitingTimes, now: Date): [number, number] | null {
  const [lower, upper] = momentOf(store, now) ?? [store.lowerPrepTime || -1, store.upperPrepTime || -1]
  if (upper < 0) return null
  return [lower, upper > 0 ? Math.max(upper, lower + 300) : upper]
}

const BANDS = [
  { below: 180, lower: 60, upper: 180 },
  { below: 300, lower: 180, upper: 300 },
  { below: 600, lower: 300, upper: 600 },
]

function usualRange(store: WaitingTimes, now: Date): [number, number] {
  const usual = Number(halfHourOf(store, now) ?? (store.preparationTimeInSeconds || -1))
  if (!(usual >= 0)) return [-1, -1]
  const band = BANDS.find(({ below }) => usual < below)
  if (band) return [band.lower, band.upper]
  const lower = Math.min(usual - (usual % 600), 3_000)
  return [lower, lower + 600]
}

/** A short run of waiting times from now on, for a chart. */
export interface PrepTimeSeries {
  slotsLabels: string[]
  /** Waiting times in whole minutes; 0 where nothing is known. */
  slotsData: number[]
  /** The longest waiting time in seconds, -1 when none is known. */
  upperPrepTime: number
}

const TIMES_SEARCHED = 24
const TIMES_SHOWN = 12

/** The next waiting times, from the first moment of which something is known. */
export function populateAvgTimePerSlot(store: WaitingTimes, now: Date): PrepTimeSeries {
  const first = earliestTimeStep(new Date(now.getTime() - 5 * MINUTE), 5)
  const times = getTimes(0, TIMES_SEARCHED).map((step) => {
    const time = new Date(first.getTime() + step * 5 * MINUTE)
    const halfHour = Number(halfHourOf(store, time)) || null
    const seconds =
      momentOf(store, time)?.[1] ?? halfHour ?? (store.upperPrepTime > 0 ? store.upperPrepTime : -1)
    return { label: clockOf(time), seconds }
  })
  const known = times.findIndex(({ seconds }) => seconds >= 0)
  const shown = known < 0 ? [] : times.slice(known, known + TIMES_SHOWN)
  return {
    slotsLabels: shown.map(({ label }) => label),
    slotsData: shown.map(({ seconds }) => Math.max(Math.round(seconds / 60), 0)),
    upperPrepTime: Math.max(-1, ...shown.map(({ seconds }) => seconds)),
  }
}

const clockOf = (time: Date): string => convertToTimeString(time.getHours(), time.getMinutes(), 1)

/** Entry of the table for the next five-minute mark. */
function momentOf(store: WaitingTimes, time: Date): [lower: number, upper: number] | null {
  const entry = store.prepTimeJson[clockOf(earliestTimeStep(time, 5))]
  return Array.isArray(entry) ? entry : null
}

/** Entry of the table for the half hour that holds the time. */
function halfHourOf(store: WaitingTimes, time: Date): number | string | null {
  const half = time.getMinutes() < 30 ? 0 : 1
  const mark = (halves: number) => `${Math.floor(halves / 2) % 24}.${halves % 2 ? '30' : '00'}`
  const start = 2 * time.getHours() + half
  const entry = store.prepTimeJson[`${mark(start)} - ${mark(start + 1)}`]
  return Array.isArray(entry) ? null : (entry ?? null)
}

import type { TextKey } from '../../foundation/texts/keys'

/** How often an order comes again, and until when. The backend keeps to it. */
export interface RecurrenceDetails {
  timeFrame: TimeFrame
  /** The number of units between two orders. */
  timeFrameIterations: number
  /** 0 is Sunday. */
  daySelection: Record<number, boolean>
  /** One of `ENDS`. */
  endConditionType: number
  /** The date on which the schedule ends, if it ends on one. */
  endTime: Date
  /** The number of times after which the schedule ends, if it ends so. */
  afterIterations: number
}

interface TimeFrame {
  name: TextKey
  id: number
}

const DAYS = ['sunday', 'monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday'] as const

/** A schedule as the backend gives it. */
export interface RecurringOrder extends Partial<Record<(typeof DAYS)[number], boolean>> {
  id: number
  /** The index in `timeFrames`. */
  timeFrame: number
  timeFrameIterations: number
  neverEnd?: boolean | number | null
  /** Milliseconds since the epoch, or ISO 8601. */
  endTime?: number | string | null
  maxOccurrences?: number | null
}

export const ENDS = { never: 0, onDate: 1, afterTimes: 2 } as const

export const timeFrames: readonly TimeFrame[] = (['DAY_S_', 'WEEK_S_', 'MONTH_S_'] as const).map(
  (name, id) => ({ name, id }),
)

export const newRecurrence = (now: Date): RecurrenceDetails => ({
  timeFrame: timeFrames[1]!,
  timeFrameIterations: 1,
  daySelection: Object.fromEntries(DAYS.map((_name, day) => [day, false])),
  endConditionType: ENDS.never,
  endTime: now,
  afterIterations: 5,
})

/** The schedule of an order. What doesn't count for it is as in a new one, should somebody change how it ends. */
export function recurrenceOf(order: RecurringOrder, now: Date): RecurrenceDetails {
  const fresh = newRecurrence(now)
  const ends = order.endTime ? ENDS.onDate : ENDS.afterTimes
  return {
    timeFrame: timeFrames[order.timeFrame] ?? fresh.timeFrame,
    timeFrameIterations: order.timeFrameIterations,
    daySelection: Object.fromEntries(DAYS.map((name, day) => [day, !!order[name]])),
    endConditionType: order.neverEnd ? ENDS.never : ends,
    endTime: order.endTime ? new Date(order.endTime) : now,
    afterIterations: order.maxOccurrences ?? fresh.afterIterations,
  }
}

import { minuteOfDay } from '../../foundation/values/days'
import { timeStringToSeconds } from '../../foundation/values/time'
import type { TimeSlot } from './RedspotService'

/** The first slot that holds the time, its ends included. One may run over midnight. */
export function slotAt(slots: readonly TimeSlot[], time: Date): TimeSlot | null {
  const second = 60 * minuteOfDay(time)
  const holds = (slot: TimeSlot) => {
    const start = timeStringToSeconds(slot.start_time)
    const end = timeStringToSeconds(slot.end_time)
    return start <= end ? start <= second && second <= end : start <= second || second <= end
  }
  return slots.find(holds) ?? null
}

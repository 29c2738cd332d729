import type { Services } from '../../foundation/services'
import { mayHaveWorked } from '../../customer/ReservationService'
import { giveBackPlace, takePlace, type Place } from './places'

/**
 * `full`: somebody was faster. `unreachable`: no place was taken. `refused`: the place was given back. `unknown`: it
 * may be booked.
 */
export type Booking = 'booked' | 'full' | 'unreachable' | 'refused' | 'unknown'

/** Counts the place as taken first, so that no two people get it. Then the backend records the reservation. */
export async function bookSlot(
  { platform, reservations }: Services,
  place: Place,
  capacity: number,
): Promise<Booking> {
  const { cloud } = platform
  const isFree = await takePlace(cloud, place, capacity).catch(() => null)
  if (!isFree) return isFree === null ? 'unreachable' : 'full'
  const [hour = 0, minute = 0] = place.slot.split(':').map(Number)
  const slot = { storeId: place.storeId, hour, minute, tableId: place.tableId }
  try {
    await reservations.reserveSlot(slot)
    return 'booked'
  } catch (refusal) {
    const isBooked = mayHaveWorked(refusal) && (await reservations.findReserved(slot).catch(() => null))
    if (isBooked) return 'booked'
    if (isBooked === null) return 'unknown'
    await giveBackPlace(cloud, place).catch(() => {})
    return 'refused'
  }
}

import { shallowReactive } from 'vue'
import { isUnanswered, untilArrived } from '../foundation/http/reply'
import { minuteOfDay } from '../foundation/values/days'
import type { Services } from '../foundation/services'
import { anId, aNumber, each, listOrNothing, orNothing, recordOf } from '../foundation/values/reader'
import { isSameDay } from '../foundation/values/time'
import type { ReservedSlot } from './records'

type WantedSlot = Pick<ReservedSlot, 'storeId' | 'hour' | 'minute' | 'tableId'>

const slotReader = recordOf<ReservedSlot>({
  id: anId,
  ...each(aNumber, 'storeId', 'hour', 'minute', 'reservationDate'),
})

/** An empty reply says that there is no reservation. */
const latestReader = orNothing<ReservedSlot | null>({ ...slotReader, nothing: () => null })

/** The customer's reserved places. */
export class ReservationService {
  /** Today's last reservation, until its slot is over. */
  readonly state = shallowReactive({ latestSlot: null as ReservedSlot | null })

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => (this.state.latestSlot = null))
  }

  async reserveSlot({ hour, minute, storeId, tableId }: WantedSlot): Promise<void> {
    const body = { storeId, hour, minute, tableId: tableId || -1 }
    const id = anId.read(await this.use.accountBackend.post('/customer/reserveSlot', body))
    // This answer doesn't say whether the place is reserved.
    if (!id) throw new Error('The reservation has no number')
    this.state.latestSlot = { id, storeId, hour, minute, tableId, reservationDate: Date.now() }
  }

  /** Whether a slot was reserved although no answer came. It then counts as the latest one. */
  async findReserved({ hour, minute, storeId }: WantedSlot): Promise<boolean> {
    await untilArrived()
    const known = this.state.latestSlot?.id
    const found = (await this.getAllReservationSlots()).findLast(
      (slot) =>
        slot.id !== known &&
        !slot.cancelled &&
        slot.storeId === storeId &&
        slot.hour === hour &&
        slot.minute === minute &&
        isOfToday(slot),
    )
    if (found) this.state.latestSlot = found
    return !!found
  }

  async deleteReservationSlot(reserveSlotId: number): Promise<void> {
    try {
      await this.use.accountBackend.post('/customer/deleteReservedSlot', { reserveSlotId })
    } catch (refusal) {
      if (!mayHaveWorked(refusal) || !(await this.isGone(reserveSlotId).catch(() => false))) throw refusal
    }
    if (this.state.latestSlot?.id === reserveSlotId) this.state.latestSlot = null
  }

  /** Looks up the customer's last reservation, and keeps it while its slot lasts. */
  async getLatestReservationSlot(): Promise<void> {
    const { accountBackend, stores } = this.use
    const slot = await accountBackend.cached('/customer/getLatestReservationSlot', latestReader)
    if (!slot || slot.cancelled || !isOfToday(slot)) return
    // Only the outlet's record says how long a slot lasts.
    if (!stores.getStore(slot.storeId)) await stores.retrieveStore(slot.storeId).catch(() => {})
    if (!this.hasPassed(slot)) this.state.latestSlot = slot
  }

  /** Forgets the reservation once its time is over. The landing screen calls this every minute. */
  pollLatestReservationSlot(): void {
    const slot = this.state.latestSlot
    if (slot && this.hasPassed(slot)) this.state.latestSlot = null
  }

  async getAllReservationSlots(): Promise<ReservedSlot[]> {
    const path = '/customer/getAllReservationSlots'
    return this.use.accountBackend.get(path, listOrNothing(slotReader))
  }

  private async isGone(reserveSlotId: number): Promise<boolean> {
    await untilArrived()
    const slots = await this.getAllReservationSlots()
    return slots.every(({ cancelled, id }) => cancelled || id !== reserveSlotId)
  }

  private hasPassed(slot: ReservedSlot): boolean {
    const now = new Date()
    const minutes = slotMinutes(this.use.stores.getStore(slot.storeId))
    const hasBegun = slot.hour * 60 + slot.minute < minuteOfDay(now)
    return !isOfToday(slot) || (hasBegun && !isSlotNow(slot, minutes, now))
  }
}

/** People reserve for the same day only, so the date of the reservation is that of its slot. */
const isOfToday = ({ reservationDate }: ReservedSlot) => isSameDay(new Date(reservationDate), new Date())

/**
 * Whether a failed request may have worked all the same. The backend's own "no" is a record or a text; after anything
 * else, only its list can tell.
 */
export const mayHaveWorked = (refusal: unknown): boolean => refusal instanceof Error || isUnanswered(refusal)

const USUAL_SECONDS = 600

/** Length of each slot of an outlet. */
export const slotMinutes = (store: { slotTimeInSec?: number | null } | undefined): number =>
  Math.max(1, Math.round((store?.slotTimeInSec || USUAL_SECONDS) / 60))

/** Whether a reservation lets people in now. The minute in which its slot ends still counts. */
export function isSlotNow(
  { hour, minute, reservationDate }: Pick<ReservedSlot, 'hour' | 'minute' | 'reservationDate'>,
  minutes: number,
  now: Date,
): boolean {
  const since = minuteOfDay(now) - (hour * 60 + minute)
  return since >= 0 && since <= minutes && isSameDay(new Date(reservationDate), now)
}

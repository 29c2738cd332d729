import { reactive } from 'vue'
import { minuteOfDay } from '../foundation/values/days'
import type { Services } from '../foundation/services'
import { anId, aNumber, each, listOrNothing, orNothing, recordOf } from '../foundation/values/reader'
import { convertToReadableTimeString, convertToTimeString, isSameDay } from '../foundation/values/time'
import type { ReservedSlot } from './records'

type Uses = Pick<Services, 'accountBackend' | 'build' | 'events'>

/** A time that the reservation screens offer or keep as chosen. */
export interface SlotChoice {
  /** As the customer reads it. */
  name: string
  /** `HH:mm` */
  value: string
  tableId: number | string
}

const slotReader = recordOf<ReservedSlot>({
  id: anId,
  ...each(aNumber, 'storeId', 'hour', 'minute', 'reservationDate'),
})

/** An empty reply says that there is none. */
const latestReader = orNothing<ReservedSlot | null>({ ...slotReader, nothing: () => null })

const nothingReserved = () => ({
  latestSlot: null as ReservedSlot | null,
  selectedSlot: null as SlotChoice | null,
})

/** The customer's reserved places. */
export class ReservationService {
  readonly state = reactive(nothingReserved())

  constructor(private readonly use: Uses) {
    use.events.on('userLogOut', () => Object.assign(this.state, nothingReserved()))
  }

  async reserveSlot(
    storeId: number,
    hour: number,
    minute: number,
    tableId?: number | string | null,
  ): Promise<void> {
    const body = { storeId, hour, minute, tableId: tableId || -1 }
    const id = await this.use.accountBackend.post<number>('/customer/reserveSlot', body)
    this.state.latestSlot = { id: Number(id), storeId, hour, minute, tableId, reservationDate: Date.now() }
  }

  async deleteReservationSlot(reserveSlotId: number): Promise<void> {
    await this.use.accountBackend.post('/customer/deleteReservedSlot', { reserveSlotId })
  }

  /** Keeps the customer's last reservation while it is still to come today. */
  async getLatestReservationSlot(): Promise<void> {
    const slot = await this.use.accountBackend.cached('/customer/getLatestReservationSlot', latestReader)
    const now = new Date()
    if (!slot?.reservationDate || !isToday(slot, now) || hasPassed(slot, now)) return
    const { hour, minute, tableId } = slot
    this.state.latestSlot = slot
    this.state.selectedSlot = {
      name: convertToReadableTimeString(hour, minute, this.use.build.state.timeFormat),
      value: convertToTimeString(hour, minute, 1),
      tableId: tableId ?? '',
    }
  }

  /** Forgets the reservation once its time is over; the landing screen asks every minute. */
  pollLatestReservationSlot(): void {
    const slot = this.state.latestSlot
    const now = new Date()
    if (slot && isToday(slot, now) && hasPassed(slot, now)) this.state.latestSlot = null
  }

  async getAllReservationSlots(): Promise<ReservedSlot[]> {
    const path = '/customer/getAllReservationSlots'
    return (await this.use.accountBackend.get(path, listOrNothing(slotReader))) ?? []
  }
}

function isToday(slot: ReservedSlot, now: Date): boolean {
  return isSameDay(new Date(slot.reservationDate), now)
}

/** During its own minute a slot still counts. */
function hasPassed(slot: ReservedSlot, now: Date): boolean {
  return slot.hour * 60 + slot.minute < minuteOfDay(now)
}

declare module '../foundation/services' {
  interface Services {
    readonly reservations: ReservationService
  }
}

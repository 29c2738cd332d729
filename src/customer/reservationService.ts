import { reactive } from 'vue'
import { minuteOfDay } from '../foundation/values/days'
import { hasId, orNone } from '../foundation/http/answers'
import { listOf } from '../foundation/http/reply'
import type { Services } from '../foundation/services'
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
    const slot = await this.use.accountBackend.cached<ReservedSlot>(
      '/customer/getLatestReservationSlot',
      orNone(hasId),
    )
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
    return listOf(await this.use.accountBackend.get<ReservedSlot[]>('/customer/getAllReservationSlots'))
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

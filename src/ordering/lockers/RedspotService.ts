import type { MeetingRoom } from '../../catalogue/records/collectionPoints'
import type { Services } from '../../foundation/services'
import { askOnce } from '../../foundation/values/askOnce'
import { anId, aNumber, aText, listOf, recordOf } from '../../foundation/values/reader'

/** Lockers of an outside operator, as a collection point. */
export interface RedspotPoint extends MeetingRoom {
  lockerId: number
  location_code: string
}

/** A part of every day, such as `07:00:00` to `12:00:00`. */
export interface TimeSlot {
  id: number
  start_time: string
  end_time: string
}

interface RedspotLockerInfo {
  locations: RedspotPoint[]
  slots: TimeSlot[]
}

interface InfoReply {
  locker_locations?: { id: number; location_code: string }[]
  time_slots?: TimeSlot[]
}

const infoReader = recordOf<InfoReply>({
  'locker_locations?': listOf(
    recordOf<{ id: number; location_code: string }>({ id: anId, location_code: aText }),
  ),
  'time_slots?': listOf(recordOf<TimeSlot>({ id: aNumber, start_time: aText, end_time: aText })),
})

const UNKNOWN = 'UNABLE_TO_RETRIEVE_REDSPOT_LOCKER_INFORMATION'

/** Lockers at a store's doors that belong to somebody else. */
export class RedspotService {
  /** The lockers of the building in which the customer is, by store. */
  private known = new Map<number, Promise<RedspotLockerInfo>>()
  private buildingId: number | null = null

  constructor(private readonly use: Services) {}

  /** Asks once for each store, and again where nobody answered. */
  retrieveLockerInfo(storeId: number, buildingId: number | null): Promise<RedspotLockerInfo> {
    if (buildingId !== this.buildingId) this.known = new Map()
    this.buildingId = buildingId
    return askOnce(this.known, storeId, () => this.ask(storeId, buildingId))
  }

  /** How many doors are free in a slot of that day. */
  async retrieveRemainingCount(
    storeId: number,
    lockerId: number,
    timeId: number,
    date: Date,
  ): Promise<number> {
    const reply = await this.use.accountBackend.post<{ success?: boolean; remaining_slot?: number }>(
      '/redspot/getRemainingCount',
      { storeId, lockerId, timeId, requestedCompletionTime: date.getTime() },
    )
    const count = reply?.success === true ? aNumber.read(reply.remaining_slot) : undefined
    return count ?? Promise.reject(UNKNOWN)
  }

  /** Opens the door that is reserved for the order. */
  async openSlot(tradeId: number): Promise<true> {
    const reply = await this.use.accountBackend.post<{ success?: boolean }>('/redspot/openSlot', { tradeId })
    return reply?.success === true || Promise.reject(reply)
  }

  private async ask(storeId: number, buildingId: number | null): Promise<RedspotLockerInfo> {
    const asked = { storeId, buildingId }
    const reply = await this.use.accountBackend.ask('/redspot/getLockerInfo', asked, infoReader)
    const { locker_locations: locations = [], time_slots: slots = [] } = reply
    return { locations: locations.map(pointOf), slots }
  }
}

const pointOf = ({ id, location_code }: { id: number; location_code: string }): RedspotPoint => ({
  id: `redSpot${id}`,
  lockerId: id,
  location_code,
  name: location_code,
  openHour: 0,
  timeIntervalMinutes: 5,
})

import type { Services } from '../../foundation/services'
import { askOnce } from '../../foundation/values/askOnce'
import {
  aFlag,
  anId,
  aNumber,
  aText,
  each,
  listOf,
  listOrNothing,
  recordOf,
} from '../../foundation/values/reader'

export interface StoreStatus {
  open: boolean
  comingSoon: boolean
  online: boolean
}

export interface TravelStatus {
  distanceInMeters: number
  walkingTimeInSeconds: number
  drivingTimeInSeconds: number
}

/** The way to a store on foot. */
interface Waypoints {
  steps: WaypointStep[]
}

export interface WaypointStep {
  /** Number of the step, from 1. */
  stepNumber: number
  description?: string
  instruction?: string
  html?: string
  photoFilename?: string
}

export interface MealPlan {
  id: number
  name: string
  price: number
  currency: string
}

type ReceivedStep = Omit<WaypointStep, 'stepNumber'>

const statusReader = recordOf<StoreStatus>(each(aFlag, 'open', 'comingSoon', 'online'))
const travelReader = recordOf<TravelStatus>(
  each(aNumber, 'distanceInMeters', 'walkingTimeInSeconds', 'drivingTimeInSeconds'),
)
const waypointsReader = recordOf<{ steps: ReceivedStep[] }>({
  steps: listOf(
    recordOf<ReceivedStep>(each(aText, 'description?', 'instruction?', 'html?', 'photoFilename?')),
  ),
})
const mealPlanReader = recordOf<MealPlan>({ id: anId, name: aText, price: aNumber, currency: aText })

interface WaypointPlace {
  storeId: number
  meetingRoomId?: number | string | null
}

/** Questions about one store that a screen asks when it opens. */
export class StoreDetailsService {
  private readonly waypoints = new Map<string, Promise<Waypoints>>()
  private readonly statuses = new Map<number, StoreStatus>()

  constructor(private readonly use: Services) {}

  async getStatus(storeId: number, latitude: number, longitude: number): Promise<StoreStatus | null> {
    const place = { storeId, latitude, longitude }
    const status = await this.use.accountBackend.post('/store/status', place, statusReader)
    this.statuses.set(storeId, status)
    return status
  }

  /** Whether the store opens soon, by the last answer of `getStatus`. */
  isComingSoon(storeId: number): boolean {
    return this.statuses.get(storeId)?.comingSoon ?? false
  }

  getTravelStatus(storeId: number, latitude: number, longitude: number): Promise<TravelStatus | null> {
    const place = { storeId, latitude, longitude }
    return this.use.accountBackend.post('/store/travelStatus', place, travelReader)
  }

  /**
   * The way to a store on foot, kept for the run once it came. The store's own counter and no counter lead to the store
   * itself.
   */
  getWaypoints(place: WaypointPlace): Promise<Waypoints> {
    const address = waypointsAddress(place)
    const ask = async () => {
      // Whoever looks for the counter may have no signal there.
      const reply = await this.use.accountBackend.cached(address, waypointsReader)
      return reply ? numbered(reply) : Promise.reject('no answer')
    }
    return askOnce(this.waypoints, address, ask)
  }

  /** Whether the way was asked for: the answer is there, or on its way. */
  hasAskedWaypoints(place: WaypointPlace): boolean {
    return this.waypoints.has(waypointsAddress(place))
  }

  async listMealPlans(buildingId: number | null): Promise<MealPlan[]> {
    const plans = listOrNothing(mealPlanReader)
    return this.use.accountBackend.post('/mealPlan/list', { buildingId }, plans)
  }
}

function waypointsAddress({ storeId, meetingRoomId }: WaypointPlace): string {
  const room = Number(meetingRoomId) > 0 ? `&meetingRoomId=${meetingRoomId}` : ''
  return `/store/waypoints?storeId=${storeId}${room}`
}

const numbered = ({ steps }: { steps: ReceivedStep[] }): Waypoints => ({
  steps: steps.map((step, index) => ({ ...step, stepNumber: index + 1 })),
})

import type { DeliveryJob, DeliveryProgress } from '../../src/orders/records/delivery'
import type { StoreRecord } from '../site/stores'

/** The state of a delivery. */
export type Ride = 'assigned' | 'onTheWay' | 'paused' | 'arrived' | 'delivered' | 'failed'

interface Place {
  latitude: number
  longitude: number
}

/** Numbers by which each provider names these states: of the job, and of its delivery. */
const states: Record<string, Partial<Record<Ride, { state?: number; delivery?: number }>>> = {
  StuartTwo: {
    assigned: { state: 1, delivery: 0 },
    onTheWay: { state: 4, delivery: 4 },
    paused: { state: 7 },
    arrived: { state: 4, delivery: 5 },
    delivered: { state: 5, delivery: 7 },
    failed: { state: 8 },
  },
  Kiwi: {
    assigned: { delivery: 0 },
    onTheWay: { delivery: 4 },
    arrived: { delivery: 6 },
    delivered: { delivery: 7 },
    failed: { delivery: 8 },
  },
}

const MINUTE = 60_000

/**
 * The first courier: a robot, where the outlet has one; else somebody on a bicycle. They come at the `wanted` time, but
 * need 25 minutes.
 */
export function firstJob(
  store: Place & Pick<StoreRecord, 'kiwiBot'>,
  now: number,
  wanted = now,
): DeliveryJob {
  const isRobot = store.kiwiBot ?? false
  const driver = { name: isRobot ? 'Robo 7' : 'Jonas', phone: isRobot ? null : '+44 7700 900233' }
  const arrival = Math.max(wanted, now + 25 * MINUTE)
  const delivery: DeliveryProgress = {
    driver: { ...driver, latitude: store.latitude, longitude: store.longitude },
    ...(isRobot ? { dropoffEta: arrival } : { stuartTwoEtaToDestination: arrival }),
  }
  return moved({ provider: isRobot ? 'Kiwi' : 'StuartTwo', delivery }, 'assigned')
}

export function moved(job: DeliveryJob, to: Ride): DeliveryJob {
  const { state = job.state, delivery = job.delivery?.state } = states[job.provider ?? '']?.[to] ?? {}
  return { ...job, state, delivery: { ...job.delivery, state: delivery } }
}

/** States that may follow. */
export function nextRides(ride: Ride, { provider }: DeliveryJob): Ride[] {
  const next: Record<Ride, Ride[]> = {
    assigned: ['onTheWay', 'failed'],
    onTheWay: ['arrived', 'paused', 'failed'],
    paused: ['onTheWay', 'failed'],
    arrived: ['delivered'],
    delivered: [],
    failed: [],
  }
  return next[ride].filter((to) => states[provider ?? '']?.[to])
}

/** Moves the courier by a third of the way that is left. */
export function ridesOn(job: DeliveryJob, to: Place): DeliveryJob {
  const driver = job.delivery?.driver
  const nearer = (from: number, goal: number) => from + (goal - from) / 3
  return {
    ...job,
    delivery: {
      ...job.delivery,
      driver: {
        ...driver,
        latitude: nearer(driver?.latitude ?? to.latitude, to.latitude),
        longitude: nearer(driver?.longitude ?? to.longitude, to.longitude),
      },
    },
  }
}

import type { DeliveryDriver, DeliveryJob } from '../records/delivery'
import type { Trade } from '../records/trade'
import type { DeliveryNotice } from './DeliveryNoticeService'

/** What one state of a courier's job means for the order. */
interface CourierStep {
  /** A stage of `getDeliveryStage`; missing: the kitchen's stage stands. */
  stage?: number
  cancelled?: true
  /** True: nothing more will happen. */
  over?: true
  notice?: DeliveryNotice
}

interface Courier {
  /** The step that a job has reached; undefined: its state means nothing to us. */
  step(job: DeliveryJob): CourierStep | undefined
  /** The position of the driver is that of the order. */
  carries(job: DeliveryJob): boolean
  /** When the courier expects to arrive, the best estimate first. */
  arrival(trade: Trade): unknown[]
}

const working: CourierStep = {}
const onTheWay: CourierStep = { stage: 2 }
const arrived: CourierStep = { stage: 3 }
const delivered: CourierStep = { stage: 4, over: true }
const cancelled = (notice?: DeliveryNotice): CourierStep => ({ cancelled: true, over: true, notice })

/** The steps by state, from 0 on: the first `count` are plain work. */
const after = (count: number, ...steps: CourierStep[]) => [
  ...Array.from({ length: count }, () => working),
  ...steps,
]

const deliveryState = (job: DeliveryJob) => job.delivery?.state ?? -1

/** Stands in a job's states for its whole ride, which has states of its own. */
const riding: CourierStep = {}
const ride = after(4, onTheWay, arrived, arrived, delivered)

/** A courier of one provider, which has two generations. */
function rider(
  estimate: 'stuartEtaToDestination' | 'stuartTwoEtaToDestination',
  states: CourierStep[],
): Courier {
  return {
    step(job) {
      const step = states[job.state ?? -1]
      return step === riding ? ride[deliveryState(job)] : step
    },
    carries: (job) => job.state === states.indexOf(riding) && deliveryState(job) >= 4,
    arrival: ({ deliveryJob, deliveryQuote }) => [
      deliveryJob?.delivery?.[estimate],
      deliveryQuote?.quorvoEtaToDestination,
    ],
  }
}

const stuart = after(4, cancelled(), working, riding, delivered)
/** The delivery goes on with another driver. */
const onHold: CourierStep = { notice: 'onHold' }
const stuartTwo = after(4, riding, delivered, cancelled('cancelledByCourier'), onHold, cancelled('expired'))
const quiqup = after(9, onTheWay, onTheWay, arrived, cancelled('cancelled'), delivered, cancelled('expired'))
const postmates = after(3, onTheWay, cancelled(), arrived)
const kiwi = after(4, onTheWay, onTheWay, arrived, delivered, cancelled())

const couriers = new Map<unknown, Courier>([
  ['Stuart', rider('stuartEtaToDestination', stuart)],
  ['StuartTwo', rider('stuartTwoEtaToDestination', stuartTwo)],
  [
    'Quiqup',
    {
      step: (job) => quiqup[deliveryState(job)],
      carries: (job) => deliveryState(job) >= 9,
      arrival: ({ deliveryJob }) => [
        deliveryJob?.delivery?.driver?.quiqupEtaToDestination,
        deliveryJob?.delivery?.quorvoEtaToDestination,
      ],
    },
  ],
  [
    'Postmates',
    {
      step: (job) => (handedOver(job) ? delivered : postmates[deliveryState(job)]),
      carries: (job) => deliveryState(job) === 3 || (deliveryState(job) === 5 && !handedOver(job)),
      arrival: ({ deliveryJob }) => [
        deliveryJob?.delivery?.postmatesDropoffEta,
        deliveryJob?.delivery?.dropoffDeadline,
      ],
    },
  ],
  [
    'Kiwi',
    {
      step: (job) => kiwi[deliveryState(job)],
      carries: (job) => deliveryState(job) >= 1,
      arrival: ({ deliveryJob }) => [deliveryJob?.delivery?.dropoffEta],
    },
  ],
])

function handedOver({ delivery }: DeliveryJob): boolean {
  return delivery?.state === 5 && delivery.complete === true
}

/** The robot's own state in which it waits to be opened. */
const AT_THE_DOOR = 6

export const isRobotRide = ({ deliveryJob }: Trade): boolean => deliveryJob?.provider === 'Kiwi'

export const hasRobotArrived = (trade: Trade): boolean =>
  isRobotRide(trade) && trade.deliveryJob?.delivery?.state === AT_THE_DOOR

export function getCourierStep(job: DeliveryJob | null | undefined): CourierStep | undefined {
  return job ? couriers.get(job.provider)?.step(job) : undefined
}

/** Milliseconds since the epoch; undefined when no courier says. */
export function getCourierArrival(trade: Trade): number | undefined {
  const estimates = couriers.get(trade.deliveryJob?.provider)?.arrival(trade) ?? []
  return estimates.find((estimate) => typeof estimate === 'number')
}

/** Who brings the order, while their place on the map is the order's. */
export function getDriverOnMap({ deliveryJob: job }: Trade): DeliveryDriver | null {
  const driver = job?.delivery?.driver
  return driver?.latitude && couriers.get(job?.provider)?.carries(job!) ? driver : null
}

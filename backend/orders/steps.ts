/*
 * Lists the steps that can follow from an order's present state, each with a text and a function
 * that works out the changed fields. nextSteps picks the list by state, and ridesOf adds the
 * courier's steps to a finished order that has a delivery job. The functions return fields and
 * don't write them into the order themselves.
 */
import { isAccepted, ORDER_STATE, waitsForStore } from '../../src/orders/records/orderStates'
import type { Account } from '../site/accounts'
import type { Site } from '../site/site'
import type { TradeRecord } from '../site/Trades'
import { moved, nextRides, ridesOn, type Ride } from './couriers'
import { giveBack, replaced } from './withdraw'

interface Step {
  text: string
  /**
   * A function, so that the clock is read and giveBack runs when the step is taken, not when it is
   * listed.
   */
  changes: (order: TradeRecord, account: Account, site: Site) => Partial<TradeRecord>
}

const fails = (state: number, text: string): Step => ({
  text,
  // Fields from giveBack come after the state, so they would win over it.
  changes: (order, account, site) => ({ state, ...giveBack(site, account, order) }),
})

/** Fields that change when the kitchen takes an order. */
export const accepted = () => ({ state: 3, responseTime: Date.now() })

/**
 * Accepting has to stay first: nextSteps cuts this list to its first entry for an order that waits
 * for its customer.
 */
const waiting: Step[] = [
  { text: 'The kitchen accepts it', changes: accepted },
  fails(ORDER_STATE.notAcceptedInTime, 'Nobody accepts it in time'),
  fails(ORDER_STATE.outOfStock, 'A dish has run out'),
  fails(ORDER_STATE.paymentFailed, 'The bank refuses to pay'),
]
const cooking: Step[] = [
  { text: 'It is ready', changes: () => ({ state: ORDER_STATE.done, actualCompletionTime: Date.now() }) },
  fails(ORDER_STATE.cancelled, 'The kitchen cancels it'),
  { text: 'Another order takes its place', changes: () => replaced },
]

const rides: Record<Ride, string> = {
  assigned: 'A courier is found',
  onTheWay: 'The courier leaves',
  paused: 'The delivery pauses',
  arrived: 'The courier has arrived',
  delivered: 'It is handed over',
  failed: 'The delivery fails',
}
const DELIVERED = 10

/**
 * An order that has a job but no ride yet counts as assigned.
 */
function ridesOf({ deliveryJob: job, deliveryDestination: goal, ride = 'assigned' }: TradeRecord): Step[] {
  if (!job) return []
  const steps = nextRides(ride, job).map((next): Step => ({
    text: rides[next],
    // The new job is derived from the one read when the steps were listed.
    changes: () => ({
      ride: next,
      deliveryJob: moved(job, next),
      ...(next === 'delivered' && { deliveryState: DELIVERED }),
    }),
  }))
  // Riding on moves the job but leaves the ride as it is. It is offered only with a goal, which is
  // why goal can be asserted here.
  const rideOn = { text: 'The courier rides on', changes: () => ({ deliveryJob: ridesOn(job, goal!) }) }
  return ride === 'onTheWay' && goal ? [rideOn, ...steps] : steps
}

const repays: Step = {
  text: 'The money comes back',
  changes: (order, account, site) => giveBack(site, account, order),
}

/** Steps that an order can take now. */
export function nextSteps(order: TradeRecord): Step[] {
  if (waitsForStore(order.state)) return waiting
  if (order.state === ORDER_STATE.waitingForCustomer) return waiting.slice(0, 1)
  if (isAccepted(order.state)) return cooking
  const isDone = order.state === ORDER_STATE.done
  // A finished order can offer rides and repayment together. Without a job and with no payment
  // shares the list is empty.
  return [...(isDone ? ridesOf(order) : []), ...(order.payment?.length ? [repays] : [])]
}

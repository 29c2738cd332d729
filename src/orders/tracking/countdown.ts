import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { KnownOrder } from '../latest/KnownOrdersService'
import type { Trade } from '../records/trade'
import { getCourierArrival } from './couriers'
import { getStage } from './stage'

/** Seconds for a delivery without a time. */
const USUAL_DELIVERY = 600
/** Milliseconds that a delivery may take after the chosen time. */
const DELIVERY_LEEWAY = 1_800_000

const timed: readonly number[] = [
  ORDER_TYPE.collection,
  ORDER_TYPE.eatIn,
  ORDER_TYPE.hospitality,
  ORDER_TYPE.orderAhead,
]

/** What a ring needs that tells how long an order still takes. */
export interface OrderCountdown {
  /** Seconds. */
  duration: number
  /** When the countdown began, by the clock of the phone. */
  since: number
}

/** Seconds from placing the order to having it; 0 for orders that nobody waits for. */
export function getDuration(trade: Trade): number {
  if (trade.type === ORDER_TYPE.delivery) return getDeliveryDuration(trade)
  const { requestedCompletionTime, submitTime } = trade
  if (!timed.includes(trade.type) || !requestedCompletionTime || !submitTime) return 0
  return Math.max(0, (requestedCompletionTime - submitTime) / 1000)
}

function getDeliveryDuration(trade: Trade): number {
  const { requestedCompletionTime, submitTime } = trade
  if (!requestedCompletionTime || !submitTime) return USUAL_DELIVERY
  const expected = getCourierArrival(trade)
  const until = (time: number) => Math.abs(time - submitTime) / 1000
  return (expected && until(expected)) || until(requestedCompletionTime + DELIVERY_LEEWAY)
}

/** Milliseconds from placing the order to the moment of this record, by the server's clock. */
export function getMillisFinishedFromSubmit({ currentTime, submitTime }: Trade): number {
  return currentTime && submitTime ? currentTime - submitTime : 0
}

/**
 * When an order was placed, by the clock of the phone. A record without the server's clock doesn't tell how far the two
 * are apart: then the `known` answer stands, or the phone is believed.
 */
export function placedAt(trade: Trade, now: number, known?: number): number {
  if (trade.currentTime) return now - getMillisFinishedFromSubmit(trade)
  return known ?? trade.submitTime ?? now
}

export const countdownOf = ({ placed, trade }: KnownOrder): OrderCountdown => ({
  duration: getDuration(trade),
  since: placed,
})

/** What the server's clock shows at `now`, by the clock of the phone, which may be wrong. */
export const serverTime = ({ placed, trade }: KnownOrder, now: number): number =>
  trade.submitTime ? trade.submitTime + now - placed : now

/** Whether the order is on its way from the kitchen to the customer. */
export function isCountingDown(trade: Trade): boolean {
  const { stageNum } = getStage(trade)
  return stageNum === 0 || (trade.type === ORDER_TYPE.delivery && stageNum > 0 && stageNum < 3)
}

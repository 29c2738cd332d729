import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import { hasFailed, isAccepted, isUnderWay, ORDER_STATE, waitsForStore } from '../records/orderStates'
import type { Trade } from '../records/trade'
import { getCourierStep } from './couriers'
import type { DeliveryNotice } from './DeliveryNoticeService'

/** How far an order has come. */
export interface OrderStage {
  /**
   * 0 accepted, 1 prepared; a delivery goes on with 2 on the way, 3 arrived and 4 delivered. -1: the store hasn't
   * accepted it yet, or it has failed.
   */
  stageNum: number
  deliveryCancelled: boolean
  notice?: DeliveryNotice
}

type Rule = (trade: Trade) => number

/** The store takes each order by hand. */
const takenByHand: Rule = ({ state }) => (state === ORDER_STATE.done ? 1 : isAccepted(state) ? 0 : -1)

/** An order counts as accepted from the start. */
const takenAtOnce: Rule = ({ state }) => {
  if (state === ORDER_STATE.done) return 1
  return hasFailed(state) || state === ORDER_STATE.waitingForCustomer ? -1 : 0
}

/** Nobody takes the order: only a failure keeps it from standing. */
const standing: Rule = ({ state }) => (state === ORDER_STATE.done ? 1 : hasFailed(state) ? -1 : 0)

const ahead: Rule = (trade) => (trade.realTime === true ? takenByHand : takenAtOnce)(trade)

const rules: Partial<Record<number, Rule>> = {
  [ORDER_TYPE.collection]: takenByHand,
  [ORDER_TYPE.eatIn]: takenByHand,
  [ORDER_TYPE.scanAndGo]: takenByHand,
  [ORDER_TYPE.hospitality]: ahead,
  [ORDER_TYPE.officeCollection]: standing,
  [ORDER_TYPE.scheduledHospitality]: standing,
  [ORDER_TYPE.orderAhead]: ahead,
  [ORDER_TYPE.scanAndGoToo]: takenByHand,
  [ORDER_TYPE.prepareOnArrival]: takenAtOnce,
}

export function getStage(trade: Trade): OrderStage {
  if (trade.type === ORDER_TYPE.delivery) return getDeliveryStage(trade)
  return { stageNum: rules[trade.type]?.(trade) ?? -1, deliveryCancelled: false }
}

function getDeliveryStage(trade: Trade): OrderStage {
  const { state, realTime } = trade
  if (hasFailed(state)) return { stageNum: -1, deliveryCancelled: true }
  if (waitsForStore(state) && (realTime === true || realTime === null))
    return { stageNum: -1, deliveryCancelled: false }
  const step = getCourierStep(trade.deliveryJob)
  const stageNum = step?.cancelled ? -1 : (step?.stage ?? kitchenStage(state))
  return { stageNum, deliveryCancelled: step?.cancelled ?? false, notice: step?.notice }
}

/** The stage where no courier says anything. A delivery for a chosen time counts as accepted while it waits. */
function kitchenStage(state: number): number {
  if (state === ORDER_STATE.done) return 1
  return isUnderWay(state) ? 0 : -1
}

/** Whether anything can still happen to the order: only then is it worth following. */
export function isOrderActive(trade: Trade | null | undefined): boolean {
  if (!trade || hasFailed(trade.state)) return false
  if (trade.state !== ORDER_STATE.done) return true
  const { deliveryJob: job } = trade
  if (trade.type !== ORDER_TYPE.delivery || trade.deliveryState === 10 || !job?.provider) return false
  if (!job.delivery) return true
  const step = getCourierStep(job)
  return step !== undefined && !step.over
}

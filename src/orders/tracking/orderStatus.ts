import type { TextKey } from '../../foundation/texts/keys'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import { hasFailed, ORDER_STATE, waitsForStore } from '../records/orderStates'
import type { Trade } from '../records/trade'
import { getDuration } from './countdown'
import { getCourierArrival, isRobotRide } from './couriers'
import { failureTitle } from './failureTitle'
import { getStage, isOrderActive, type OrderStage } from './stage'
import { getStageDetails } from './stageTexts'

/** Sign beside the words about an order; null: the words say it all. */
type OrderSign = 'countdown' | 'done' | 'failed' | 'time' | 'waiting' | null

/** How an order stands. The texts take `location`, `store` and `time`. */
interface OrderStatus {
  sign: OrderSign
  stageNum: number
  /** One below the other. */
  titles: TextKey[]
  /** Joined without a gap. */
  info: TextKey[]
  /** The robot that brings the order; empty: none that people know by name. */
  robot: string
}

const { done, waitingForCustomer } = ORDER_STATE
/** Seconds. */
const LONG_AHEAD = 7_200

/** The title of an order that has reached no stage. */
const stateTitle = (state: number): TextKey | null =>
  state === waitingForCustomer
    ? '_STORE_REQUIRES_PRESENCE_BEFORE_PREPARING_ORDER_NOTIFY_YOU_ARE_HERE'
    : failureTitle(state)

const undelivered: TextKey[] = [
  'SORRY_WE_ARE_UNAVAILABLE_TO_DELIVER_AT_THIS_TIME',
  'FULL_STOP',
  'PLEASE_TRY_AGAIN_LATER',
  'FULL_STOP',
]

export function getOrderStatus(trade: Trade): OrderStatus {
  const stage = getStage(trade)
  const { deliveryCancelled, stageNum } = stage
  const reached = getStageDetails(trade).stages[stageNum]
  const status = { sign: signOf(trade, stage), stageNum, robot: '' }
  if (reached) {
    const isUntimed = !trade.requestedCompletionTime && reached.info.some((key) => key.includes('__TIME'))
    const info = isRobotRide(trade) || isUntimed ? [] : reached.info
    return { ...status, titles: [reached.title], info, robot: stageNum > 1 ? robotOf(trade) : '' }
  }
  const title = stateTitle(trade.state)
  if (deliveryCancelled)
    return { ...status, titles: ['ORDER_UNSUCCESSFUL', ...(title ? [title] : [])], info: undelivered }
  return { ...status, titles: [title ?? 'WAITING_FOR_THE_STORE_TO_ACCEPT_YOUR_ORDER'], info: [] }
}

type SignRule = (trade: Trade, stage: OrderStage) => OrderSign

/** People wait for the store, and then for their food. */
const live: SignRule = ({ requestedCompletionTime, state }, { stageNum }) => {
  if (state === done || state === waitingForCustomer) return 'done'
  if (stageNum < 0) return 'waiting'
  return requestedCompletionTime ? 'countdown' : null
}

/** People have their food already. */
const taken: SignRule = (_trade, { stageNum }) => (stageNum < 0 ? 'waiting' : 'done')

const rules: Partial<Record<number, SignRule>> = {
  [ORDER_TYPE.scanAndGo]: taken,
  [ORDER_TYPE.scanAndGoToo]: taken,
  [ORDER_TYPE.delivery]: (trade, { stageNum }) => {
    // Nobody counts the minutes until tomorrow.
    if (stageNum === 0 && getDuration(trade) > LONG_AHEAD) return 'done'
    // Whoever is at the door needn't be waited for.
    if (stageNum >= 3 || !isOrderActive(trade)) return 'done'
    return stageNum >= 0 && getCourierArrival(trade) !== undefined ? 'countdown' : 'waiting'
  },
  [ORDER_TYPE.officeCollection]: ({ state }) =>
    state === done ? 'done' : waitsForStore(state) ? 'time' : null,
  [ORDER_TYPE.scheduledHospitality]: () => null,
  [ORDER_TYPE.prepareOnArrival]: () => 'done',
}
const ahead: readonly number[] = [ORDER_TYPE.hospitality, ORDER_TYPE.orderAhead]

function signOf(trade: Trade, stage: OrderStage): OrderSign {
  if (hasFailed(trade.state) || stage.deliveryCancelled) return 'failed'
  if (ahead.includes(trade.type) && !trade.realTime) return 'done'
  return (rules[trade.type] ?? live)(trade, stage)
}

const robotOf = (trade: Trade) => (isRobotRide(trade) && trade.deliveryJob?.delivery?.driver?.name) || ''

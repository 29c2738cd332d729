import type { TextKey } from '../../foundation/texts/keys'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import { ORDER_STATE, waitsForStore } from '../records/orderStates'
import type { Trade } from '../records/trade'
import { failureTitle } from '../tracking/failureTitle'
import { getStage } from '../tracking/stage'

export const MARKER = { failed: -1, waiting: 0, inProgress: 1, ready: 2 } as const

/** What the banner says about an order. */
export interface BannerStatus {
  /** A text key, or English for every language. */
  message: string
  /** Text key of the second line, which takes `date` and `location`; empty: none. */
  dateLocationMessage: TextKey | ''
  marker: (typeof MARKER)[keyof typeof MARKER]
  /** True: nothing more will happen, and the banner can be closed. */
  orderCompleted: boolean
}

type Line = [message: string, marker: BannerStatus['marker'], second?: BannerStatus['dateLocationMessage']]

const running = (...[message, marker, second = '']: Line): BannerStatus => ({
  message,
  marker,
  dateLocationMessage: second,
  orderCompleted: false,
})
const over = (...line: Line): BannerStatus => ({ ...running(...line), orderCompleted: true })

const AT = 'COLLECT_AT__DATE__FROM__LOCATION_'
const BY = 'COLLECT_BY__DATE__FROM__LOCATION_'

const preparing = running('YOUR_ORDER_IS_BEING_PREPARED', MARKER.inProgress, AT)
const accepted = running('YOUR_ORDER_HAS_BEEN_ACCEPTED', MARKER.ready, AT)
const unsuccessful = over('ORDER_UNSUCCESSFUL', MARKER.failed)
const waiting = (second: '' | typeof AT) =>
  running('WAITING_FOR_THE_STORE_TO_ACCEPT_YOUR_ORDER', MARKER.waiting, second)
const awaited = (second: typeof AT | typeof BY) =>
  running('WAITING_FOR_YOU_TO_CONFIRM_YOU_ARE_HERE', MARKER.ready, second)

interface Journey {
  /** What the banner says, by the stage that the order has reached, from 0 on. */
  stages: BannerStatus[]
  /** The store hasn't taken the order yet. */
  waiting: BannerStatus
  /** The store waits for the customer. */
  awaited?: BannerStatus
  /** An order that was placed long ahead shows as being prepared only when its time is near. */
  ahead?: true
}

const orderAhead: Journey = {
  stages: [preparing, over('YOUR_ORDER_HAS_BEEN_PREPARED', MARKER.ready, AT)],
  waiting: waiting(AT),
  awaited: awaited(AT),
  ahead: true,
}

/** Other types show nothing but their failures. */
const journeys: Partial<Record<number, Journey>> = {
  [ORDER_TYPE.collection]: {
    stages: [preparing, over('YOUR_ORDER_IS_PREPARED', MARKER.ready, AT)],
    waiting: waiting(AT),
  },
  [ORDER_TYPE.delivery]: {
    stages: [
      running('YOUR_ORDER_HAS_BEEN_ACCEPTED', MARKER.inProgress),
      running('YOUR_ORDER_HAS_BEEN_PREPARED', MARKER.inProgress),
      running('YOUR_ORDER_IS_ON_THE_WAY', MARKER.inProgress),
      running('YOUR_ORDER_HAS_ARRIVED', MARKER.ready),
      over('YOUR_ORDER_HAS_BEEN_DELIVERED', MARKER.ready),
    ],
    waiting: waiting(''),
    ahead: true,
  },
  [ORDER_TYPE.scanAndGo]: {
    stages: [preparing, over('ORDER_COMPLETE', MARKER.ready, AT)],
    waiting: waiting(AT),
    ahead: true,
  },
  [ORDER_TYPE.hospitality]: orderAhead,
  [ORDER_TYPE.orderAhead]: orderAhead,
  [ORDER_TYPE.prepareOnArrival]: {
    stages: [
      running('ORDER_PREPARED_UPON_YOUR_ARRIVAL', MARKER.ready, BY),
      over('YOUR_ORDER_HAS_BEEN_PREPARED', MARKER.ready),
    ],
    waiting: unsuccessful,
    awaited: awaited(BY),
  },
}

/** The words of the banner; null: there is nothing to say. `near`: the order's time comes soon. */
export function getBannerStatus(trade: Trade, near: boolean): BannerStatus | null {
  const { type, state } = trade
  const journey = journeys[type]
  // The banner says no more of an altered order than that it was unsuccessful.
  const failure = state === ORDER_STATE.altered ? null : failureTitle(state)
  if (failure) return over(failure, MARKER.failed)
  if (!journey) return null
  const { stageNum, deliveryCancelled } = getStage(trade)
  if (deliveryCancelled) return over('YOUR_ORDER_COULD_NOT_BE_DELIVERED', MARKER.failed)
  if (stageNum === 0 && journey.ahead && !near) return accepted
  if (stageNum >= 0) return journey.stages[stageNum] ?? null
  // A delivery that has failed says so itself.
  if (waitsForStore(state) || type === ORDER_TYPE.delivery) return journey.waiting
  return (state === ORDER_STATE.waitingForCustomer && journey.awaited) || unsuccessful
}

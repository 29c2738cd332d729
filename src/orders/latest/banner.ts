import type { TextKey } from '../../foundation/texts/keys'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import { ORDER_STATE } from '../records/orderStates'
import type { Trade } from '../records/trade'
import { getCourierArrival } from '../tracking/couriers'
import { getPlace, isBrought } from '../tracking/place'
import { readyAt } from '../tracking/readyAt'
import { isOrderActive } from '../tracking/stage'
import { getBannerStatus, MARKER, type BannerStatus } from './bannerStatus'

/** The running order in one line at the foot of the screens. Without a message there is none. */
export interface LatestOrderBanner extends BannerStatus {
  /** 0: none. */
  id: number
  /** Milliseconds since the epoch. */
  expectedTime: number
  /** True: the order is expected today, so that the time says enough. */
  soon: boolean
  location: string
}

export const noBanner: LatestOrderBanner = {
  id: 0,
  expectedTime: 0,
  soon: false,
  location: '',
  message: '',
  dateLocationMessage: '',
  marker: MARKER.failed,
  orderCompleted: false,
}

/** Milliseconds for which an order shows after it was done, or after it should have been. */
const SHOWN_WHEN_DONE = 600_000
const SHOWN_WHEN_LATE = 1_800_000
/** An order that was placed long ahead shows as being prepared for the last two hours. */
const NEAR = 7_200_000

export function getBanner(trade: Trade, now: number, translate: (key: TextKey) => string): LatestOrderBanner {
  // A courier may still be on the way when the kitchen has long been done.
  const rides = trade.state === ORDER_STATE.done && isOrderActive(trade)
  const done = trade.state === ORDER_STATE.done && !rides
  const expectedTime = readyAt(trade)
  const shown = done ? SHOWN_WHEN_DONE : SHOWN_WHEN_LATE
  const status = getBannerStatus(trade, expectedTime - NEAR < now)
  const due = rides
    ? Math.max(expectedTime, trade.requestedCompletionTime ?? 0, getCourierArrival(trade) ?? 0)
    : expectedTime
  if (!status || (due && due + shown < now)) return noBanner
  return {
    ...status,
    dateLocationMessage: expectedTime ? secondLine(status, trade) : '',
    id: trade.id,
    expectedTime,
    soon: expectedTime < new Date(now).setHours(23, 59, 59, 0),
    location: placeOf(trade) || translate('COMMUNITY_COLLECTION_POINT'),
  }
}

const secondLine = ({ dateLocationMessage: line }: BannerStatus, trade: Trade) =>
  line && isBrought(trade) ? 'ARRIVING_AT__DATE__AT__LOCATION_' : line

const placeOf = (trade: Trade): string =>
  (trade.type === ORDER_TYPE.delivery && trade.meetingRoom?.name) || getPlace(trade)

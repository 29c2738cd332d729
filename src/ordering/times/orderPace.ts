import { homeOf } from '../../catalogue/menu/menuLookUps'
import type { MeetingRoom, Store } from '../../catalogue/records/store'
import type { DayPeriod } from '../../catalogue/times/dayPeriods'
import type { Services } from '../../foundation/services'
import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { CartLine } from '../cart/cartLine'
import { isByRobot } from '../request/orderKind'

/** What decides when an order can be had. */
export interface TimeQuestion {
  store: Store
  /** The collection point whose hours and pace count; null: the store's own counter. */
  point: MeetingRoom | null
  orderType: number
  lines: readonly CartLine[]
  mealDealIds: readonly number[]
}

export interface OrderPace {
  store: Store
  /** All dated periods in which the order can be had. */
  periods: readonly DayPeriod[]
  /** Minutes between two times that can be chosen. */
  step: number
  /** Milliseconds, with the way to the customer. */
  preparationTime: number
}

/** `hoursOf`: the order type whose opening hours hold. */
export function orderPace(
  { menus, orderTimes }: Services,
  order: TimeQuestion,
  hoursOf = order.orderType,
): OrderPace {
  const { store, point, orderType } = order
  const seconds = Math.max(0, ...order.lines.map((line) => line.preparationTimeInSeconds))
  const pace = {
    store,
    step: timeStep(store, point, orderType),
    preparationTime: preparationTime(seconds, point, orderType),
  }
  const lines = order.lines.map(({ mealDealId, menuItemLevelId }) => ({
    mealDealId,
    menuItem: menus.getMenuItemOfLevel(menuItemLevelId),
    partIds: menus.getMenuItemsOfLevel(menuItemLevelId).map(homeOf),
  }))
  const { mealDealIds } = order
  const [, periods] = orderTimes.generateInvalidTimes({
    ...pace,
    lines,
    mealDealIds,
    collectionPoint: point,
    orderType: hoursOf,
  })
  return { ...pace, periods }
}

const MINUTE = 60_000

/** Minutes between two times that can be chosen for an order. */
function timeStep(
  store: Pick<Store, 'kiwiBot' | 'timeIntervalMinutes' | 'timeIntervalMinutesKiwi'>,
  point: MeetingRoom | null,
  orderType: number,
): number {
  return (
    point?.timeIntervalMinutes ||
    (isByRobot(store, orderType) && store.timeIntervalMinutesKiwi) ||
    store.timeIntervalMinutes ||
    5
  )
}

/** Milliseconds, with the way to the customer. */
function preparationTime(seconds: number, point: MeetingRoom | null, orderType: number): number {
  const way = point?.additionalPrepTimeMinutes || (orderType === ORDER_TYPE.delivery ? 30 : 0)
  return 1000 * seconds + way * MINUTE
}

import type { MeetingRoom, Store } from '../../catalogue/records/store'
import { basketTimes } from '../../catalogue/times/earliestCollection'
import { ANY_ORDER_TYPE } from '../../catalogue/times/orderingWindows'
import type { Services } from '../../foundation/services'
import { earliestTimeStep } from '../../foundation/values/time'
import type { CartLine } from '../cart/cartLine'
import { preparationTime, timeStep } from './pace'

type Uses = Pick<Services, 'menus' | 'orderTimes' | 'orderType'>

export interface TimedBasket {
  store: Store
  /** Its hours and pace count; null for the store's own counter. */
  point: MeetingRoom | null
  lines: readonly CartLine[]
  mealDealIds: readonly number[]
}

/** When a basket can be ready at the earliest; null when its dishes and its collection point have no time in common. */
export function basketTime({ menus, orderTimes, orderType }: Uses, basket: TimedBasket): Date | null {
  const { store, point, mealDealIds } = basket
  const type = orderType.getOrderType()
  const step = timeStep(store, point, type)
  const seconds = Math.max(0, ...basket.lines.map((line) => line.preparationTimeInSeconds))
  const pace = { store, step, preparationTime: preparationTime(seconds, point, type) }
  const lines = basket.lines.map(({ mealDealId, menuItemLevelId }) => ({
    mealDealId,
    menuItem: menus.getMenuItem(menus.getMenuItemLevel(menuItemLevelId)?.menuItemId),
  }))
  const order = { ...pace, lines, mealDealIds, collectionPoint: point, orderType: ANY_ORDER_TYPE }
  const [, windows] = orderTimes.generateInvalidTimes(order)
  const date = earliestTimeStep(new Date(), step)
  return orderTimes.calculateEarliestCollectionTime({ ...pace, windows, date }, basketTimes)
}

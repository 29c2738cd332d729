import type { Services } from '../../foundation/services'
import type { ItemTimes } from '../records/itemTimes'
import type { Store } from '../records/store'
import {
  calculateEarliestCollectionTime,
  menuTimes,
  type CollectionRequest,
  type Orderer,
  type TimeProfile,
} from './earliestCollection'
import { generateInvalidTimes, type InvalidTime } from './invalidTimes'
import { generateMenuItemTimeString } from './itemTimeText'
import { orderableDays, reopening } from './orderableDays'
import { ORDER_PLATFORM } from './orderPlatform'
import type { TimedOrder } from './orderingPeriods'
import type { DayPeriod } from './dayPeriods'

/** Times at which items can be had and orders collected, as things stand now for this customer on this phone. */
export class OrderTimesService {
  constructor(private readonly use: Services) {}

  generateInvalidTimes(order: TimedOrder): [invalid: InvalidTime[], valid: DayPeriod[]] {
    const { menus, promotions } = this.use
    const storeId = order.store.id
    return generateInvalidTimes(order, {
      ...this.present,
      mealDeals: promotions.getMealDeals(storeId),
      subcategory: menus.getMenuSubcategory,
      baseWeek: menus.getStoreBaseWeek(storeId),
      totalWeeks: menus.getStoreTotalWeeks(storeId),
    })
  }

  /** The earliest time to collect an order; null where none can be offered. */
  calculateEarliestCollectionTime(request: CollectionRequest, profile: TimeProfile = menuTimes): Date | null {
    const context = { now: new Date(), orderer: this.orderer, profile }
    return calculateEarliestCollectionTime(request, context)
  }

  generateMenuItemTimeString(item: ItemTimes, date: Date, store: Store | null): string {
    const { build, texts } = this.use
    return generateMenuItemTimeString(item, date, store, this.present.platform, {
      timeFormat: build.state.timeFormat,
      translate: (key) => texts.lookUp(key),
    })
  }

  /** Midnights of the days for which orders can be placed at `now`. */
  orderableDays(store: Store, now: Date): Date[] {
    return orderableDays(store, now, this.orderer)
  }

  /** Time at which a store that can't be ordered from opens again; null: nobody knows. */
  reopening(store: Store, now: Date): Date | null {
    return reopening(store, now, this.orderer)
  }

  /** Facts about the person who orders now. */
  get orderer(): Orderer {
    const { platform, isDashboardRole, isKioskTablet } = this.present
    const isTillBasket = platform === ORDER_PLATFORM.kiosk || platform === ORDER_PLATFORM.till
    return { isDashboardRole, isKioskTablet, isTillBasket }
  }

  private get present() {
    const { isDashboardRole, isKioskTablet } = this.use.session.state
    return { now: new Date(), platform: this.use.menus.state.orderPlatform, isDashboardRole, isKioskTablet }
  }
}

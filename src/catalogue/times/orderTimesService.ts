/*
 * Joins the calculations of times to the running app. Each method gathers what its calculation
 * needs from the other services, adds the present moment, platform and role where they matter, and
 * hands everything to the imported function of the same name. It keeps no results, so a later call
 * sees changed menus, roles and settings.
 */
import type { Services } from '../../foundation/services'
import type { ItemTimes } from '../records/itemTimes'
import type { MenuItem } from '../records/menu'
import type { Store } from '../records/store'
import {
  calculateEarliestCollectionTime,
  menuTimes,
  type CollectionRequest,
  type TimeProfile,
} from './earliestCollection'
import { generateInvalidTimes, type InvalidTime } from './invalidTimes'
import { menuItemShowCheckTimed, type ItemOffer } from './itemOffer'
import { generateMenuItemTimeString } from './itemTimeText'
import { ORDER_PLATFORM } from './orderPlatform'
import type { TimedOrder } from './orderingWindows'
import type { DayWindow } from './windows'

type Uses = Pick<Services, 'build' | 'customer' | 'menus' | 'modifiers' | 'promotions' | 'session' | 'texts'>

/** When items can be had and orders collected, as things stand now for this customer on this phone. */
export class OrderTimesService {
  constructor(private readonly use: Uses) {}

  /**
   * Within the body the bare name is the imported function, not this method, so the call doesn't
   * recurse. Menus and deals are those of the order's own store.
   */
  generateInvalidTimes(order: TimedOrder): [invalid: InvalidTime[], valid: DayWindow[]] {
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

  /** Null where no time can be offered. */
  calculateEarliestCollectionTime(request: CollectionRequest, profile: TimeProfile = menuTimes): Date | null {
    const { now, platform, isDashboardRole, isKioskTablet } = this.present
    // Kiosk and till are treated alike here; a phone or web order gives false.
    const isTillBasket = platform === ORDER_PLATFORM.kiosk || platform === ORDER_PLATFORM.till
    const orderer = { isDashboardRole, isKioskTablet, isTillBasket }
    return calculateEarliestCollectionTime(request, { now, orderer, profile })
  }

  /**
   * The text is for the given date, not for the present moment; only the platform is taken from
   * there.
   */
  generateMenuItemTimeString(item: ItemTimes, date: Date, store: Store | null): string {
    const { build, texts } = this.use
    return generateMenuItemTimeString(item, date, store, this.present.platform, {
      timeFormat: build.state.timeFormat,
      translate: (key) => texts.lookUp(key),
    })
  }

  menuItemShowCheckTimed(item: MenuItem, store: Store | null, date: Date, strict?: boolean): ItemOffer {
    const { customer, menus, modifiers } = this.use
    // Without a store the item's own menu tells the store. NaN is the last resort: it is a number
    // for the type, yet equals no id.
    const storeId = store?.id ?? menus.getStoreIdOfMenuItem(item) ?? NaN
    const context = {
      ...this.present,
      groups: modifiers.getModifierGroups(storeId),
      customerHasMatchingCustomerGroup: (ids: readonly number[]) =>
        customer.customerHasMatchingCustomerGroup(ids),
    }
    return menuItemShowCheckTimed(item, store, date, context, strict)
  }

  /**
   * A getter, so that the clock and the session are read anew on each use. Read it once per
   * calculation, or its parts could see different moments.
   */
  private get present() {
    const { isDashboardRole, isKioskTablet } = this.use.session.state
    return { now: new Date(), platform: this.use.menus.state.orderPlatform, isDashboardRole, isKioskTablet }
  }
}

/**
 * Adds the service to the shared type only; nothing is created here.
 */
declare module '../../foundation/services' {
  interface Services {
    readonly orderTimes: OrderTimesService
  }
}

import { minuteOfDay } from '../../foundation/values/days'
import { isSameDay } from '../../foundation/values/time'
import { isMenuItemModifierGroupsLinked, linkedGroup, type ModifierGroups } from '../items/choiceGroups'
import type { MenuItem } from '../records/menu'
import type { ModifierGroup } from '../records/modifiers'
import type { Store } from '../records/store'
import { generateMenuItemTimes } from './itemTimes'
import { bypassesTimes, showsOutOfHours, type OrderPlatform } from './orderPlatform'
import { windowsOn } from './windows'

export interface ItemOffer {
  /** Can be ordered for the date. */
  offered: boolean
  /** Not shown at all. */
  hideFromCustomer: boolean
  /** Shown as out of stock. */
  hidden: boolean
}

export interface OfferContext {
  now: Date
  platform: OrderPlatform
  isKioskTablet: boolean
  groups: ModifierGroups
  customerHasMatchingCustomerGroup(groupIds: readonly number[]): boolean
}

/** `strict` holds an item to its times also where the store keeps showing items outside them. */
export function menuItemShowCheckTimed(
  item: MenuItem,
  store: Store | null,
  date: Date,
  context: OfferContext,
  strict = false,
): ItemOffer {
  const hidden = item.hidden || item.menuItemLevels.every((level) => level.hidden)
  if (item.priceByWeight && !context.isKioskTablet) return { offered: false, hideFromCustomer: true, hidden }
  if (!context.customerHasMatchingCustomerGroup(item.menuItemCustomerGroupIds))
    return { offered: false, hideFromCustomer: true, hidden: true }
  const anyTime =
    bypassesTimes(item, context.platform) || (!strict && showsOutOfHours(store, context.platform))
  const hideFromCustomer = !anyTime && !isServedOn(item, date, context)
  return { offered: !hideFromCustomer && hasAllChoices(item, context.groups), hideFromCustomer, hidden }
}

/** Today what is over is no longer served. */
function isServedOn(item: MenuItem, date: Date, { now, platform }: OfferContext): boolean {
  const from = isSameDay(date, now) ? minuteOfDay(now) : 0
  return windowsOn(generateMenuItemTimes(item, platform), date).some((window) => window.end > from)
}

/** Whether each of its groups still has as many modifiers as one must choose. */
function hasAllChoices(item: MenuItem, groups: ModifierGroups): boolean {
  return [...item.menuItemModifierGroups, ...item.menuItemModifierGroupsMultipleSelect]
    .map((link) => linkedGroup(link, groups))
    .filter(isMenuItemModifierGroupsLinked)
    .every((group) => capacityOf(group) >= group.minLimit)
}

function capacityOf(group: ModifierGroup): number {
  return group.modifiers.reduce((sum, modifier) => sum + (modifier.isActive ? modifier.maxQuantity : 0), 0)
}

import type { ItemTimes } from '../records/itemTimes'
import type { Store } from '../records/store'

export const ORDER_PLATFORM = { phone: 0, webApp: 1, phoneApp: 2, kiosk: 3, till: 4 } as const

/** Names of the flags that each platform has on stores and items. */
const flags = {
  [ORDER_PLATFORM.phone]: ['showOutOfServiceHoursMenuItemsMobile', 'bypassTimeResOnMobile'],
  [ORDER_PLATFORM.webApp]: ['showOutOfServiceHoursMenuItemsWeb', 'bypassTimeResOnWebapp'],
  [ORDER_PLATFORM.phoneApp]: ['showOutOfServiceHoursMenuItemsMobile', 'bypassTimeResOnMobile'],
  [ORDER_PLATFORM.kiosk]: ['showOutOfServiceHoursMenuItemsKiosk', 'bypassTimeResOnKiosk'],
  [ORDER_PLATFORM.till]: ['showOutOfServiceHoursMenuItemsEpos', 'bypassTimeResOnEpos'],
} as const

export type OrderPlatform = keyof typeof flags

type OutOfHoursFlags = Pick<Store, (typeof flags)[OrderPlatform][0]>

/** Whether items outside their times stay on the menu. */
export function showsOutOfHours(store: OutOfHoursFlags | null, platform: OrderPlatform): boolean {
  return store ? store[flags[platform][0]] : true
}

/** Whether the item can be ordered at any time, whatever its times say. */
export function bypassesTimes(item: ItemTimes, platform: OrderPlatform): boolean {
  return Boolean(item[flags[platform][1]])
}

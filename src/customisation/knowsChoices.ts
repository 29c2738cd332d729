import type { MenuItem } from '../catalogue/records/menu'
import type { Services } from '../foundation/services'
import { DOWNLOAD_STATE } from '../foundation/settings/catalogue'

/** Whether all choices of a dish have been loaded. Without them, the kitchen would make another dish. */
export function knowsChoices({ menus }: Services, item: MenuItem): boolean {
  const links = item.menuItemModifierGroups.length + item.menuItemModifierGroupsMultipleSelect.length
  const storeId = menus.getStoreIdOfMenuItem(item) ?? NaN
  return !links || menus.getModifierDataLoadedForStore(storeId) === DOWNLOAD_STATE.DOWNLOADED
}

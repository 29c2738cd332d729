import type { Services } from '../foundation/services'
import { DOWNLOAD_STATE } from '../foundation/settings/catalogue'

/** Asks for the menus that a list of dishes needs first: after the start, they come one by one. */
export function askForMenus({ menus }: Services, storeIds: readonly number[]): void {
  for (const id of new Set(storeIds)) if (!menus.getMenusBuiltForStore(id)) void menus.download(id)
}

/**
 * State of a menu, which alone knows what the dishes are. `missing`: nobody could tell, and the next connection may.
 */
export function menuStateOf({ menus }: Services, storeId: number): 'there' | 'coming' | 'missing' {
  const parts = [menus.getMenuDataLoadedForStore(storeId), menus.getModifierDataLoadedForStore(storeId)]
  if (parts.includes(DOWNLOAD_STATE.IN_PROGRESS)) return 'coming'
  return menus.getMenusBuiltForStore(storeId) ? 'there' : 'missing'
}

/*
 * Opens the sheet with the details of a size or of a modifier. Both functions have the details
 * built first and hand them to the sheet ready-made; only the one for sizes can also change the
 * choice.
 */
import type { MenuItemLevel } from '../../catalogue/records/menu'
import type { Modifier } from '../../catalogue/records/modifiers'
import type { Services } from '../../foundation/services'
import { isOffered } from '../../catalogue/items/menuItemData'
import type { ItemCtrl } from '../window/ItemCtrl'
import DetailsSheet from './DetailsSheet.vue'
import { modifierDetails, sizeDetails } from './productDetails'

/** Opens the details of a size, and chooses it if it can be had. */
export function openSizeDetails(use: Services, ctrl: ItemCtrl, level: MenuItemLevel): void {
  // A size that fails either test can still be read about, and the earlier choice stays.
  if (isOffered(level) && ctrl.isEligible(level)) ctrl.chooseSize(level)
  use.platform.windows.open(DetailsSheet, { details: sizeDetails(use, ctrl, level) })
}

export function openModifierDetails(use: Services, ctrl: ItemCtrl, modifier: Modifier): void {
  use.platform.windows.open(DetailsSheet, { details: modifierDetails(use, ctrl, modifier) })
}

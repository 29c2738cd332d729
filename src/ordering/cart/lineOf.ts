import { modifierObjects } from '../../catalogue/items/chosenModifiers'
import { itemPrice } from '../../catalogue/items/itemPrice'
import type { ItemStart, MenuItemData } from '../../catalogue/items/menuItemData'
import { handleInput } from '../../foundation/http/handleInput'
import { generateUUID } from '../../foundation/values/ids'
import type { CartLine } from './cartLine'
import { withoutDropOffTime } from './dropOffTime'

/** What a line has beyond its item. */
type Belonging = Partial<Pick<CartLine, 'mealDealId' | 'batchId' | 'recipientName' | 'selectedTime'>>

/** The line that an item makes with what is chosen of it. Null until a size is chosen. */
export function lineOf(data: MenuItemData, belonging: Belonging = {}): CartLine | null {
  const price = itemPrice(data)
  if (!price || data.selectedLevelId === null) return null
  return {
    id: generateUUID(),
    menuItemLevelId: data.selectedLevelId,
    quantity: data.selectedQuantity,
    weightInGrams: data.weightInGrams,
    modifierObjects: modifierObjects(data.choices, data.selectedModifiers),
    unitPrice: price.unitPrice,
    selectedItemTotalPrice: price.selectedItemTotalPrice,
    preparationTimeInSeconds: data.menuItem.preparationTimeInSeconds ?? 0,
    comments: handleInput(data.menuItemInstructions),
    mealDealId: 0,
    batchId: '',
    isUpsell: data.isUpsell,
    ...belonging,
  }
}

/** How the item window opens on a line: with exactly its own choices, and those of its units that no deal holds. */
export function startOf(line: CartLine, inDeals = 0): ItemStart {
  return {
    lineId: line.id,
    levelId: line.menuItemLevelId,
    modifierObjects: line.modifierObjects,
    inDeals,
    selectedQuantity: line.quantity - inDeals,
    weightInGrams: line.weightInGrams,
    menuItemInstructions: withoutDropOffTime(line.comments),
    isUpsell: line.isUpsell,
  }
}

import type { MenuItemData } from '../../catalogue/items/menuItemData'
import type { Services } from '../../foundation/services'
import { fittedToSize } from '../choosing/sizes'
import { lastChoiceOf } from '../lastChoiceOf'
import type { DealDish } from './dealDishes'

interface Beginning {
  data: MenuItemData
  /** True: there are several sizes or choices, and people must say which they want. */
  isOpen: boolean
}

/** How a dish begins in a deal: as the customer had it last, in a size that the deal has. */
export function beginDish(use: Services, { item, sizes }: DealDish, storeId: number): Beginning {
  const last = lastChoiceOf(use, item)
  const left = sizes.filter(({ hidden }) => !hidden)
  const size = left.find(({ id }) => id === last.levelId) ?? (left.length === 1 ? left[0] : null)
  const start = use.items.setupMenuItemData(item, storeId, { lastOrder: last.line, selectedQuantity: 1 })
  const mustChoose = start.choices.some(
    ({ group, isSingle, modifiers }) =>
      !isSingle && group.minLimit > 0 && modifiers.filter(({ isActive }) => isActive).length > 1,
  )
  return {
    data: fittedToSize({ ...start, selectedLevelId: size?.id ?? null }),
    isOpen: !size || (mustChoose && !last.line),
  }
}

import type { Services } from '../../foundation/services'
import type { BackendCart } from './backendCart'
import { priceOffline } from './priceOffline'

/** What the phone makes of the present cart. */
export function ownPrice(use: Services, style: number): BackendCart {
  const { cart, cartTotals, menus, modifiers, stores, texts } = use
  const { lines, storeId } = cart.state
  const known = lines.map((line) => ({
    line,
    price: cartTotals.getTotalPrice([line]),
    item: menus.getMenuItemOfLevel(line.menuItemLevelId),
    level: menus.getMenuItemLevel(line.menuItemLevelId),
    modifiers: line.modifierObjects.flatMap(({ modifierId, quantity }) => {
      const modifier = modifiers.getModifierById(modifierId)
      return modifier ? [{ modifier, quantity: quantity ?? 1 }] : []
    }),
  }))
  const store = stores.getStore(storeId) ?? { country: '' }
  return priceOffline(known, { store, style, serviceName: texts.t('SERVICE') })
}

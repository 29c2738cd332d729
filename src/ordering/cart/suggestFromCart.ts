import type { Services } from '../../foundation/services'

/** Suggests what goes well with the lines of the basket, as far as it can be had on its day. */
export function suggestFromCart(use: Services): void {
  const { cart, cartTotals, menus, stores, suggestedItems } = use
  const { date } = cart
  const store = stores.getStore(cart.state.storeId) ?? null
  for (const line of cart.state.lines)
    for (const { suggestedMenuItemId } of cartTotals.menu.of(line)?.item.suggestedUpsells ?? [])
      suggestedItems.addIfAvailable(menus.getMenuItem(suggestedMenuItemId), store, date)
}

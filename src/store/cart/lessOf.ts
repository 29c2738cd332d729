/*
 * Takes a unit off directly when exactly one basket line holds the dish, and leaves every other
 * case to a sheet that is loaded on demand. The screen's prices, store, date and dishes go along
 * to that sheet as they came.
 */
import type { MenuItem } from '../../catalogue/records/menu'
import type { Store } from '../../catalogue/records/store'
import type { LateItemOpener } from '../../customisation/LateItemOpener'
import { openLate } from '../../foundation/screens/fetchLate'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import type { CartPrices } from '../../ordering/prices/CartPrices'
import type { ChosenDish } from './chosenDish'

/** A screen with dishes that are in its basket, too. */
export interface ChosenDishScreen {
  readonly prices: CartPrices
  readonly store: Store
  readonly date: Date
  readonly dishes: Pick<LateItemOpener, 'openItem'>
}

/** Takes one unit of a dish away. If it was chosen in several ways, people say which. */
export async function lessOf(
  use: Services,
  life: Lifetime,
  { id }: MenuItem,
  screen: ChosenDishScreen,
): Promise<void> {
  const { cart, cartTotals } = use
  // A line matches when the dish is among its item ids. With two matching lines nothing is taken
  // away here: the sheet opens with the item id of the first one, or with the dish's own id if no
  // item is found for it.
  const [line, ...others] = cart.state.lines.filter((one) => cartTotals.itemIdsOf(one).includes(id))
  if (line && !others.length) cart.decrementFromCart(line.id)
  else await openChosenDish(use, life, { itemId: (line && cartTotals.menu.of(line)?.item.id) ?? id }, screen)
}

export async function openChosenDish(
  use: Services,
  life: Lifetime,
  dish: ChosenDish,
  { date, dishes, prices, store }: ChosenDishScreen,
): Promise<void> {
  const shown = { dish, prices, store, date, dishes }
  await openLate(use, life, () => import('./ChosenDishSheet.vue'), shown)
}

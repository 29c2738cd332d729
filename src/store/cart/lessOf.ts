import type { MenuItem } from '../../catalogue/records/menu'
import type { Store } from '../../catalogue/records/store'
import type { LateItemOpener } from '../../customisation/LateItemOpener'
import { openLate } from '../../foundation/screens/fetchLate'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import type { CartPrices } from '../../ordering/prices/CartPrices'
import type { BasketPart } from './basketPart'

/** A screen with dishes that are in its basket, too. */
export interface PartScreen {
  readonly cartPrices: CartPrices
  readonly store: Store
  readonly date: Date
  readonly dishes: Pick<LateItemOpener, 'openItem'>
}

/** Takes one unit of a dish away. Of one that was chosen in several ways, people say which. */
export async function lessOf(
  use: Services,
  life: Lifetime,
  { id }: MenuItem,
  screen: PartScreen,
): Promise<void> {
  const { cart, cartTotals } = use
  const [line, ...others] = cart.state.lines.filter((one) => cartTotals.itemIdsOf(one).includes(id))
  if (line && !others.length) cart.decrementFromCart(line.id)
  else await openPart(use, life, { itemId: (line && cartTotals.menu.of(line)?.item.id) ?? id }, screen)
}

export async function openPart(
  use: Services,
  life: Lifetime,
  part: BasketPart,
  { date, dishes, cartPrices, store }: PartScreen,
): Promise<void> {
  const shown = { part, cartPrices, store, date, dishes }
  await openLate(use, life, () => import('./BasketPartSheet.vue'), shown)
}

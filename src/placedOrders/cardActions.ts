import { fetchLate } from '../foundation/screens/fetchLate'
import type { Lifetime } from '../foundation/screens/Lifetime'
import type { Services } from '../foundation/services'
import type { Trade } from '../orders/records/trade'

/** Asks what people think of an order among others. Resolves with the stars that they have given. */
export async function rateOrder(use: Services, life: Lifetime, order: Trade): Promise<number | undefined> {
  use.actions.record('click rate order', { order: order.id })
  const module = await fetchLate(use, () => import('./rating/openRating'))
  return module?.openRating(use, life, order)
}

export async function reorderFromCard(use: Services, life: Lifetime, order: Trade): Promise<void> {
  use.actions.record('click reorder', { order: order.id })
  const module = await fetchLate(use, () => import('./reopenOrder'))
  await module?.reorder(use, life, order)
}

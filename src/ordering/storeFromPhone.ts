import type { Services } from '../foundation/services'

/**
 * What the phone keeps of a store: its menu, its deals and the basket there. It takes some milliseconds, after which a
 * screen of the store shows its content at once instead of filling up while the rest of the app arrives.
 */
export async function storeFromPhone(
  { http, menus, promotions, savedBaskets }: Services,
  storeId: unknown,
): Promise<void> {
  const id = Number(storeId)
  if (!id) return
  await Promise.allSettled([
    savedBaskets.populateIncompleteCarts(),
    menus.takeKept(id),
    http.fromPhone(() => promotions.mealDealsAsMenuItems(id)),
  ])
}

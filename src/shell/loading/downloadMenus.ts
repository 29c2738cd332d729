import type { Services } from '../../foundation/services'
import { whenIdle } from '../../foundation/whenIdle'

/**
 * Everything that a person could order, of the stores that the site has. One store follows the other: what people ask
 * for meanwhile isn't kept waiting, however large the site is.
 */
export async function downloadMenus(use: Services): Promise<void> {
  const { menus, promotions, stores } = use
  for (const { id } of stores.getStores()) {
    // Whoever scrolls or types goes first.
    await new Promise<void>((resolve) => whenIdle(resolve))
    await Promise.all([menus.download(id), promotions.mealDealsAsMenuItems(id).catch(() => {})])
    menus.buildMenu(id)
  }
}

import type { Services } from '../../foundation/services'
import { whenIdle } from '../../foundation/whenIdle'

type Uses = Pick<Services, 'loading' | 'subscriptions' | 'theme'>

/**
 * Everything that a person could order, of the stores that the site has. One store follows the other: what people ask
 * for meanwhile isn't kept waiting, however large the site is.
 */
export async function downloadMenus(use: Pick<Services, 'menus' | 'promotions' | 'stores'>): Promise<void> {
  const { menus, promotions, stores } = use
  for (const { id } of stores.getStores()) {
    // Who scrolls or types goes first.
    await new Promise<void>((resolve) => whenIdle(resolve))
    await Promise.all([menus.download(id), promotions.mealDealsAsMenuItems(id).catch(() => {})])
    menus.buildMenu(id)
  }
}

/** What depends on the customer's site. Its news come with the refresh behind the first screen. */
export function setUpBuilding({ loading, subscriptions, theme }: Uses): void {
  theme.changeCSSFile()
  void loading.firstScreen.then(() => subscriptions.fetchBuildingSubscriptions()).catch(() => {})
}

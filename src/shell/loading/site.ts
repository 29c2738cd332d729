import type { Services } from '../../foundation/services'
import { whenIdle } from '../../foundation/whenIdle'

type Uses = Pick<Services, 'loading' | 'subscriptions' | 'theme'>

/** So many stores at a time: what people ask for meanwhile isn't kept waiting, however large the site is. */
const AT_ONCE = 3

/** Everything that a person could order, of the stores that the site has. */
export async function downloadMenus(use: Pick<Services, 'menus' | 'promotions' | 'stores'>): Promise<void> {
  const { menus, promotions, stores } = use
  const left = stores.getStores().values()
  const downloadNext = async () => {
    for (const { id } of left) {
      // Who scrolls or types goes first.
      await new Promise<void>((resolve) => whenIdle(resolve))
      await Promise.all([menus.download(id), promotions.mealDealsAsMenuItems(id).catch(() => {})])
      menus.buildMenu(id)
    }
  }
  await Promise.all(Array.from({ length: AT_ONCE }, downloadNext))
}

/** What depends on the customer's site. Its news come with the refresh behind the first screen. */
export function setUpBuilding({ loading, subscriptions, theme }: Uses): void {
  theme.changeCSSFile()
  void loading.firstScreen.then(() => subscriptions.fetchBuildingSubscriptions()).catch(() => {})
}

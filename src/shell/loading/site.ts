import type { Services } from '../../foundation/services'

/** Everything that a person could order, of the stores that the site has. */
export async function downloadMenus({ menus, stores }: Pick<Services, 'menus' | 'stores'>): Promise<void> {
  await Promise.all(
    stores.getStores().map(async ({ id }) => {
      await menus.download(id)
      menus.buildMenu(id)
    }),
  )
}

/** What depends on the customer's site. */
export function setUpBuilding(use: Pick<Services, 'announcements' | 'subscriptions' | 'theme'>): void {
  use.theme.changeCSSFile()
  use.subscriptions.fetchBuildingSubscriptions().catch(() => {})
  use.announcements.fetchBuildingAnnouncements().catch(() => {})
}

import type { MenuItem } from '../../catalogue/records/menu'
import type { Services } from '../../foundation/services'
import type { ShelfOffer } from './checks'

/** Whether people may take a dish off the shelf now. An allergy counts for all its sizes. */
export function shelfOffer({ menus, offers, stores }: Services, item: MenuItem): ShelfOffer {
  const storeId = menus.getStoreIdOfMenuItem(item) ?? NaN
  if (offers.isOffered(item, stores.getStore(storeId) ?? null, 'scanAndGo')) return 'offered'
  return offers.taste(storeId).isHarmless(item) ? 'closed' : 'harmful'
}

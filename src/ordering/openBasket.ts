import type { GoParams } from '../foundation/navigation/routes'
import type { Services } from '../foundation/services'
import { lastTimeKey } from './cart/dropOffTimesService'

type Uses = Pick<Services, 'buildings' | 'dropOffTimes' | 'navigation' | 'storage'>

/**
 * Leads on with what is in the basket. The order gets a time of its own: none that was chosen before holds, for the
 * whole or for a line. Where the site pays, the checkout shows the basket too.
 */
export async function openBasket(use: Uses, params: GoParams<'app.store-basket'>): Promise<void> {
  const { buildings, dropOffTimes, navigation, storage } = use
  void storage.removeData(lastTimeKey(params.storeId))
  dropOffTimes.removeSelectedTimes()
  if (buildings.getCurrentBuilding().isFreeIssue) await navigation.go('app.store-checkout', params)
  else await navigation.go('app.store-basket', params)
}

import type { GoParams } from '../foundation/navigation/routes'
import type { Services } from '../foundation/services'
import { lastTimeKey } from './cart/DropOffTimesService'

/** Times chosen for another basket don't hold for this one, and neither do those of single lines. */
export function forgetTimes({ dropOffTimes, storage }: Services, storeId: number | string): void {
  void storage.removeData(lastTimeKey(storeId))
  dropOffTimes.removeSelectedTimes()
}

/** Opens the basket; where the site pays, the checkout, which shows the same lines. */
export async function openBasket(use: Services, params: GoParams<'app.store-basket'>): Promise<void> {
  const { buildings, navigation } = use
  forgetTimes(use, params.storeId)
  if (buildings.getCurrentBuilding().isFreeIssue) await navigation.go('app.store-checkout', params)
  else await navigation.go('app.store-basket', params)
}

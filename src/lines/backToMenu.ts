import type { HowToGo } from '../foundation/navigation/routes'
import type { Services } from '../foundation/services'
import { idFilterComparator } from '../foundation/values/lists'

/** Goes back to the menu from which the basket was filled, or opens it. */
export function backToMenu({ navigation }: Services, storeId: number, how?: HowToGo): void {
  const steps = navigation.trail
    .toReversed()
    .findIndex(({ name, params }) => name === 'app.store' && idFilterComparator(params.storeId, storeId))
  if (steps > 0) navigation.back(steps)
  else void navigation.go('app.store', { storeId }, how)
}

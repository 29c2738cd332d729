import { showComing } from '../../../foundation/screens/fetchLate'
import type { Lifetime } from '../../../foundation/screens/Lifetime'
import type { Services } from '../../../foundation/services'

/** Checks the customer in to another site. If the backend refuses, screen and basket stay as they are. */
export async function changeSite(use: Services, life: Lifetime, buildingId: number): Promise<void> {
  const { actions, buildings, cart, navigation, notices } = use
  try {
    await showComing(buildings.set(buildingId))
  } catch (refusal) {
    if (!life.ended) notices.tellFailure('CHECK_IN_UNSUCCESSFUL', refusal)
    return
  }
  actions.record('building check-in', { buildingId })
  cart.clearCart()
  await navigation.go('app.loading', {}, { reload: true })
}

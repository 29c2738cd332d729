import type { Services } from '../foundation/services'
import { DOWNLOAD_STATE } from '../foundation/settings/catalogue'

type Uses = Pick<Services, 'http' | 'menus' | 'modifiers' | 'promotions' | 'savedBaskets'>

/**
 * What the phone keeps of a store: its menu, its deals and the basket there. It takes some milliseconds, after which a
 * screen of the store shows its content at once instead of filling up while the rest of the app arrives.
 */
export async function storeFromPhone(
  { http, menus, modifiers, promotions, savedBaskets }: Uses,
  storeId: unknown,
): Promise<void> {
  const id = Number(storeId)
  if (!id) return
  const menu = http.fromPhone(() => [
    menus.refresh(id),
    modifiers
      .retrieveModifierClasses(id)
      .then(() => menus.setModifierDataLoadedForStore(id, DOWNLOAD_STATE.DOWNLOADED)),
    promotions.mealDealsAsMenuItems(id),
  ])
  await Promise.allSettled([savedBaskets.populateIncompleteCarts(), ...menu])
}

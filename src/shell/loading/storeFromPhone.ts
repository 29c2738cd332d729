import type { Services } from '../../foundation/services'

type Uses = Pick<Services, 'http' | 'menus' | 'modifiers' | 'savedBaskets'>

/**
 * What the phone keeps of a store: its menu and the basket there. It takes some milliseconds, after which a screen of the
 * store shows its content at once instead of filling up while the rest of the app arrives.
 */
export async function storeFromPhone(
  { http, menus, modifiers, savedBaskets }: Uses,
  storeId: unknown,
): Promise<void> {
  const id = Number(storeId)
  if (!id) return
  const menu = http.fromPhone(() => [menus.refresh(id), modifiers.retrieveModifierClasses(id)])
  await Promise.allSettled([savedBaskets.populateIncompleteCarts(), ...menu])
}

import type { Services } from '../foundation/services'

/**
 * The token of a guest's session. A phone gets the same guest account each time. Null: it failed, which a toast has
 * said, or it is no longer wanted.
 */
export async function guestToken(
  { notices, register, storage, texts }: Services,
  isWanted = () => true,
): Promise<string | null> {
  const known = await storage.getCustomData<string>('guest_username').catch(() => null)
  const reply = await register.createGuestUser(known ?? '').catch(() => null)
  if (!isWanted()) return null
  if (!reply?.access_token) {
    notices.toast(texts.t('ERROR_WITH_GUEST_LOGIN'))
    return null
  }
  await storage.setCustomData('guest_username', reply.username)
  return reply.access_token
}

import type { Services } from '../../foundation/services'

/** Lets the backend place this customer's queued orders, and nothing else. */
export interface Credential {
  credential: string
  /** Milliseconds since the epoch. */
  validUntil: number
}

const KEY = 'offlineCredential'

/** The credential for an order that is queued now; null: none holds any more. */
export async function heldCredential({ storage }: Services): Promise<Credential | null> {
  const kept = await storage.getCustomData<Credential>(KEY).catch(() => null)
  return kept && kept.validUntil > Date.now() ? kept : null
}

/** Fetches a new credential. Null: there is none, but the last may still hold. */
export async function renewCredential({
  accountBackend,
  session,
  storage,
}: Services): Promise<Credential | null> {
  const sameAccount = session.watch()
  const credential = await accountBackend.get<Credential>('/trade/offlineCredential').catch(() => null)
  if (!credential?.credential || !sameAccount()) return null
  await storage.setCustomData(KEY, credential)
  return credential
}

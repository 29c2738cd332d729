/** A device on which the account is signed in. */
export interface AccountSession {
  id: number
  /** Kind of device; 4: a phone. */
  type: number
  /** Last activity, in milliseconds since the epoch. */
  updated: number
}

export interface MobileSessionList {
  tokens?: AccountSession[] | null
}

const PHONE = 4
const RECENT = 300_000

export function mobileSessions(list: MobileSessionList | null): AccountSession[] {
  return (list?.tokens ?? []).filter(({ type }) => type === PHONE).toSorted((a, b) => a.id - b.id)
}

export function recentSessions(sessions: readonly AccountSession[], now: number): AccountSession[] {
  return sessions.filter(({ updated }) => updated >= now - RECENT)
}

/** Whether other phones have come or gone lately. */
export function recentSessionsDiffer(
  before: readonly AccountSession[],
  after: readonly AccountSession[],
  now: number,
): boolean {
  const ids = (sessions: readonly AccountSession[]) => recentSessions(sessions, now).map(({ id }) => id)
  return ids(before).join() !== ids(after).join()
}

import type { BuildingFindResult } from '../../buildings/building'

export interface FoundSite {
  /** "-1": no site has this code. */
  buildingId: string
  verificationNeeded: boolean
  guestOnly: boolean
}

export const NOT_FOUND = '-1'

/** Older backends answer with the bare id. */
export function normaliseFindResult(result: BuildingFindResult | null): FoundSite {
  const record = typeof result === 'object' ? result : { buildingId: result }
  return {
    buildingId: String(record?.buildingId || NOT_FOUND),
    verificationNeeded: record?.verificationNeeded === true,
    guestOnly: record?.guestOnly === true,
  }
}

export interface CheckInContext {
  /** The locked site whose code was asked for; null when any site will do. */
  lockedId: number | null
  /** Sites in which the person is already. */
  joinedIds: readonly number[]
}

export type CheckInDecision = 'otherSite' | 'alreadyJoined' | 'unknownCode' | 'verify' | 'checkIn'

export function decideCheckIn(
  { buildingId, verificationNeeded }: FoundSite,
  { lockedId, joinedIds }: CheckInContext,
): CheckInDecision {
  if (lockedId !== null && buildingId !== String(lockedId)) return 'otherSite'
  if (joinedIds.some((id) => String(id) === buildingId)) return 'alreadyJoined'
  if (buildingId === NOT_FOUND) return 'unknownCode'
  return verificationNeeded ? 'verify' : 'checkIn'
}

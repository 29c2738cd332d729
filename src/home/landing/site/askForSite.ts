import { findClosestBuilding, getDistanceInMeters } from '../../../buildings/distances'
import type { Building } from '../../../buildings/building'
import { placeOfPhone } from '../../../buildings/findPlace'
import type { Lifetime } from '../../../foundation/screens/Lifetime'
import type { Services } from '../../../foundation/services'
import type { Position } from '../../../platform/platform'
import { changeSite } from './changeSite'

/** Metres. People this far `AWAY` from their own site and this `NEAR` to another are probably there. */
const AWAY = 1_000
const NEAR = 500

/** The site where people seem to be, if it isn't their own. Null: there is none. */
export function siteInstead(
  own: Partial<Building>,
  joined: readonly Building[],
  { latitude, longitude }: Position,
): { id: number; name: string } | null {
  if (!own.id || getDistanceInMeters(own, latitude, longitude) < AWAY) return null
  const { buildingId, buildingName, distanceInMeters } = findClosestBuilding(joined, latitude, longitude)
  if (buildingId === null || buildingId === own.id || distanceInMeters > NEAR) return null
  return { id: buildingId, name: buildingName }
}

/** Offers to change to the site where the phone is. People who decline aren't asked again until their next check-in. */
export async function askForSite(use: Services, life: Lifetime): Promise<boolean> {
  const { buildings, platform, texts } = use
  if (buildings.confirmedStayInThisBuilding()) return false
  const place = await placeOfPhone(use)
  if (!place || life.ended) return false
  const found = siteInstead(buildings.getCurrentBuilding(), await buildings.list(), place)
  if (!found || life.ended) return false
  const goes = await platform.dialogs.alert({
    title: texts.t('LOCATION_MISMATCH'),
    message: texts.t('YOU_SEEM_TO_BE_AT__BUILDING__WOULD_YOU_LIKE_TO_CHECK_IN_TO__BUILDING__INSTEAD', {
      building: found.name,
    }),
    buttons: [
      { text: texts.t('CANCEL'), answer: false, role: 'cancel' },
      { text: texts.t('YES'), answer: true },
    ],
  })
  if (life.ended) return true
  if (goes) await changeSite(use, life, found.id)
  else buildings.toggleStayInThisBuilding()
  return true
}

import { placeOfPhone } from '../../../buildings/findPlace'
import { NoAnswer } from '../../../foundation/http/reply'
import type { Lifetime } from '../../../foundation/screens/Lifetime'
import type { Services } from '../../../foundation/services'
import { isUnwelcome } from '../isUnwelcome'
import { changeSite } from './changeSite'

const GUEST_PAUSE = 1_000

/** Checks people without a site in to the last one, or to the one nearby. Guests without either choose one. */
export async function findSite(use: Services, life: Lifetime): Promise<void> {
  const { buildings, navigation, session } = use
  const choose = () => void navigation.go('app.building-check-in-guest')
  if (isUnwelcome(use)) {
    buildings.unset(buildings.getBuildingId()!).catch(() => {})
    life.after(GUEST_PAUSE, choose)
    return
  }
  let found: number | undefined
  try {
    found = (await buildings.getMostRecent()).id
  } catch (refusal) {
    // Without an answer, nobody knows whether they have one.
    if (refusal instanceof NoAnswer || refusal === false) return
  }
  found ??= await siteNearby(use)
  if (life.ended || buildings.getBuildingId()) return
  if (found) await changeSite(use, life, found)
  else if (session.state.anonymousLogin) life.after(GUEST_PAUSE, choose)
}

/** The site near the phone. The default place doesn't count. */
async function siteNearby(use: Services): Promise<number | undefined> {
  const place = await placeOfPhone(use)
  if (!place) return undefined
  const nearby = await use.buildingSearch.getNearby(place.latitude, place.longitude).catch(() => null)
  return nearby?.id
}

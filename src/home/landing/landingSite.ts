import type { Services } from '../../foundation/services'
import { convertToReadableTimeString } from '../../foundation/values/time'
import { layoutBottomTabs, type TabSite } from './bottomTabs'
import { storeKindsOf } from './storeKindsOf'

type Uses = Pick<
  Services,
  'build' | 'buildings' | 'images' | 'landingAnswers' | 'reservations' | 'savedCards' | 'stores'
>

/** What the landing screen shows of the customer's site, and the loading screen as soon as it is known. */
export function landingSite(use: Uses) {
  const { buildings, images } = use
  const { name, imgUrl } = buildings.getCurrentBuilding()
  return {
    site: name,
    picture: imgUrl ? `${images.imgUrl}/buildings/${imgUrl}` : undefined,
    tabs: layoutBottomTabs(tabSite(use)),
  }
}

/** What decides about the ways into a site. */
export function tabSite({
  build,
  buildings,
  landingAnswers,
  reservations,
  savedCards,
  stores,
}: Uses): TabSite {
  const all = stores.getStores()
  const { hour, minute = 0 } = reservations.state.latestSlot ?? {}
  return {
    building: buildings.getCurrentBuilding(),
    kinds: storeKindsOf(all),
    reserves: all.some(({ reserveSlots }) => reserveSlots),
    reservedFor: hour ? convertToReadableTimeString(hour, minute, build.state.timeFormat) : '',
    paysByCampusCode: !!landingAnswers.state.paysByCampusCode && savedCards.state.FREEDOMPAY.length > 0,
    externalCateringName: build.settings.EXTERNAL_CATERING_NAME,
  }
}

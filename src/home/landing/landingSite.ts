import type { Services } from '../../foundation/services'
import {
  FRENCH_BUILDING_PICTURE,
  FRENCH_PICTURE_BUILDINGS,
} from '../../foundation/settings/clients/buildings'
import { convertToReadableTimeString } from '../../foundation/values/time'
import { layoutBottomTabs, type TabSite } from './bottomTabs'
import { storeKindsOf } from './storeKindsOf'

/** What the landing screen shows of the customer's site, and the loading screen as soon as it is known. */
export function landingSite(use: Services) {
  const { buildings, images, texts } = use
  const { id = 0, imgUrl, logoImage, name } = buildings.getCurrentBuilding()
  const isFrench = texts.state.language === 'fr' && FRENCH_PICTURE_BUILDINGS.includes(id)
  const french = isFrench ? `logos/${FRENCH_BUILDING_PICTURE}` : undefined
  const fileAt = (path?: string) => (path ? `${images.imgUrl}/buildings/${path}` : undefined)
  return {
    site: name,
    picture: fileAt(french ?? imgUrl ?? undefined),
    logo: fileAt(french ?? (logoImage ? `logos/${logoImage}` : undefined)),
    /** A getter, since the tabs take longer to work out than the rest, and not every reader needs them. */
    get tabs() {
      return layoutBottomTabs(tabSite(use))
    },
  }
}

/** The facts by which the tabs of a site are chosen. */
export function tabSite({
  build,
  buildings,
  landingAnswers,
  reservations,
  savedCards,
  stores,
}: Services): TabSite {
  const all = stores.getStores()
  const { latestSlot: slot } = reservations.state
  return {
    building: buildings.getCurrentBuilding(),
    kinds: storeKindsOf(all),
    reserves: all.some(({ reserveSlots }) => reserveSlots),
    reservedFor: slot ? convertToReadableTimeString(slot.hour, slot.minute, build.state.timeFormat) : '',
    paysByCampusCode: !!landingAnswers.state.paysByCampusCode && savedCards.state.FREEDOMPAY.length > 0,
    externalCateringName: build.settings.EXTERNAL_CATERING_NAME,
  }
}

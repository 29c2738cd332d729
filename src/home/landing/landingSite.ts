import type { Services } from '../../foundation/services'
import { layoutBottomTabs } from './bottomTabs'

type Uses = Pick<Services, 'build' | 'buildings' | 'images' | 'stores'>

/** What the landing screen shows of the customer's site, and the loading screen as soon as it is known. */
export function landingSite({ build, buildings, images, stores }: Uses) {
  const building = buildings.getCurrentBuilding()
  const { name, imgUrl, homeMessage } = building
  return {
    site: name,
    picture: imgUrl ? `${images.imgUrl}/buildings/${imgUrl}` : undefined,
    message: homeMessage,
    tabs: layoutBottomTabs(building, stores.getStores(), build.settings.EXTERNAL_CATERING_NAME),
  }
}

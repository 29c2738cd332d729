/*
 * Builds picture addresses, sizes and stacking orders for the three kinds of marker that
 * `OrderMapCtrl` puts on its map. The courier's picture depends on whether the partner of this
 * build is listed as delivering by people.
 */
import type { Store } from '../../catalogue/records/store'
import type { Services } from '../../foundation/services'
import { deliveredByPeoplePartners } from '../../foundation/settings/clients/partners'
import type { MarkerLook } from '../../platform/platform'

/** The partner's own pictures for the places on a map. */
export function markerLooks({ build, images, partner }: Services): {
  store: (store: Partial<Store> | undefined) => MarkerLook
  goal: MarkerLook
  courier: MarkerLook
} {
  const folder = `${images.imgUrl}/markers/v2`
  const byPeople = deliveredByPeoplePartners.includes(build.settings.partnerId)
  return {
    // A function, because the picture depends on the order's store. A store without a picture of
    // its own, or no store at all, gets the partner's marker, which is looked up at each call.
    store: (store) => ({
      picture: store?.markerFilename
        ? `${folder}/stores/${store.markerFilename}`
        : `${folder}/open/${partner.load()?.markerFilename}`,
      width: 40,
      height: 64,
      order: 1,
    }),
    goal: { picture: `${folder}/Delivery/current-location.png`, width: 24, height: 24, order: 2 },
    courier: {
      picture: `${folder}/Delivery/${byPeople ? 'deliverymarker' : 'Kiwi_Robot_1'}.png`,
      width: 44,
      height: 53,
      order: 1,
    },
  }
}

import { watchEffect } from 'vue'
import type { Services } from '../../foundation/services'

/** Shows everything as the customer's site wants it, from the moment its record is there. */
export function watchSite({ build, buildings, display, session, stores }: Services): void {
  const { partnerId } = build.settings
  watchEffect(() => {
    const { anonymousLogin } = session.state
    display.apply(buildings.getCurrentBuilding(), stores.getStores(), { partnerId, anonymousLogin })
  })
}

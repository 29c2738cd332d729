import type { Services } from '../foundation/services'

/** Whether people may order. Guests may only look around, unless their site lets them. */
export const isOrderingAllowed = ({ buildings, session }: Services): boolean =>
  !session.state.anonymousLogin || !!buildings.getCurrentBuilding().allowMobileGuestOrder

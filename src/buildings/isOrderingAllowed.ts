import type { Services } from '../foundation/services'

/** Whether people may order. Guests may only look around, unless their site lets them. */
export const isOrderingAllowed = ({ buildings, session }: Pick<Services, 'buildings' | 'session'>): boolean =>
  !session.state.anonymousLogin || !!buildings.getCurrentBuilding().allowMobileGuestOrder

import type { Services } from '../foundation/services'

/** Guests may only look around, unless their site lets them order. */
export const isOrderingAllowed = ({ buildings, session }: Pick<Services, 'buildings' | 'session'>): boolean =>
  !session.state.anonymousLogin || !!buildings.getCurrentBuilding().allowMobileGuestOrder

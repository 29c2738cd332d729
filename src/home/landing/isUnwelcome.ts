import type { Services } from '../../foundation/services'

/** Whether a guest is at a site that no longer admits any. */
export const isUnwelcome = ({ buildings, session }: Services): boolean =>
  session.state.anonymousLogin && buildings.getCurrentBuilding().hideGuestLogin === true

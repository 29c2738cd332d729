import { ORDER_TYPE } from '../../catalogue/records/orderTypes'
import type { LinkedScreen } from '../../foundation/navigation/linkedScreen'
import type { PendingDeepLink } from '../../foundation/navigation/PendingLinkService'
import type { RouteName } from '../../foundation/navigation/routes'
import type { Services } from '../../foundation/services'

export interface StartFacts {
  /** The first store of the building stands in for a kiosk that names none (-1). */
  kiosk: { storeId: number } | null
  storeIds: readonly number[]
  link: Pick<PendingDeepLink, 'storeId' | 'defaultOrderType' | 'slug' | 'deepLinkRedirectObject'>
  /** True: a guest left a screen to sign in. */
  guestReturns: boolean
  firstLogin: boolean
  anonymousLogin: boolean
  hasBuilding: boolean
}

export type FirstScreen =
  | { kind: 'kioskWithoutStore' }
  | { kind: 'kiosk'; storeId: number }
  | { kind: 'store'; screen: 'app.store' | 'app.scan'; storeId: number; orderType: number }
  | ({ kind: 'link'; screen: RouteName } & Omit<LinkedScreen, 'link'>)
  | { kind: 'guestReturns' }
  | { kind: 'guestCheckIn' }
  | { kind: 'home' }

export function startFacts({ customer, pendingLink, session, stores }: Services): StartFacts {
  const { isKioskTablet, kioskStoreId, guest, firstLogin, anonymousLogin } = session.state
  return {
    kiosk: isKioskTablet ? { storeId: kioskStoreId } : null,
    storeIds: stores.getStores().map(({ id }) => id),
    link: pendingLink.state,
    guestReturns: guest.guestToLoginFlow,
    firstLogin,
    anonymousLogin,
    hasBuilding: !!customer.load()?.building,
  }
}

/** Where a person lands once everything is there. */
export function chooseFirstScreen(facts: StartFacts): FirstScreen {
  const { kiosk, storeIds, link } = facts
  if (kiosk) {
    const wanted = kiosk.storeId === -1 ? storeIds[0] : kiosk.storeId
    const storeId = storeIds.find((id) => String(id) === String(wanted))
    return storeId === undefined ? { kind: 'kioskWithoutStore' } : { kind: 'kiosk', storeId }
  }
  if (link.storeId) {
    const orderType = linkedOrderType(link.defaultOrderType, link.slug)
    const screen = orderType === ORDER_TYPE.scanAndGo ? 'app.scan' : 'app.store'
    return { kind: 'store', screen, storeId: link.storeId, orderType }
  }
  if (link.deepLinkRedirectObject) {
    const { link: screen, ...more } = link.deepLinkRedirectObject
    return { kind: 'link', screen, ...more }
  }
  if (facts.guestReturns) return { kind: 'guestReturns' }
  if (facts.firstLogin && facts.anonymousLogin && !facts.hasBuilding) return { kind: 'guestCheckIn' }
  return { kind: 'home' }
}

/** A link without an order type opens scan and go, unless it names a place in the store. */
function linkedOrderType(orderType: number | null, slug: string): number {
  if (orderType === ORDER_TYPE.scanAndGo || orderType === ORDER_TYPE.hospitality) return orderType
  return orderType === null && !slug ? ORDER_TYPE.scanAndGo : ORDER_TYPE.orderAhead
}

import {
  cardOutline,
  chatbubblesOutline,
  documentTextOutline,
  informationCircleOutline,
  locationOutline,
  megaphoneOutline,
  pulseOutline,
  ribbonOutline,
  starOutline,
  timeOutline,
  trophyOutline,
} from 'ionicons/icons'
import type { Building } from '../../buildings/building'
import type { Store } from '../../catalogue/records/store'
import { idFilterComparator } from '../../foundation/values/lists'
import type { TextKey } from '../../foundation/texts/keys'
import type { PlainScreen } from './frameScreens'

export interface SideMenuItem {
  title: TextKey
  state: PlainScreen
  /** Stands before the title for guests and on kiosks. */
  icon: string
  /** Stands before the title for everybody else. */
  emoji: string
  /** True: guests see the item too. */
  anonymous: boolean
}

interface SiteStore extends Pick<
  Store,
  'buildingIdList' | 'amazonJwo' | 'aifiId' | 'aifiEnabled' | 'distributionPostcode'
> {
  /** Counts only if it is `true`: the backend may send a text by mistake. */
  reserveSlots: unknown
}

/** What a site offers, as far as the menu depends on it. */
function offersOf(building: Partial<Building> | null, stores: readonly SiteStore[], subscriptions: boolean) {
  const id = building?.id
  const site = id ? building : null
  const own = stores.filter(({ buildingIdList }) =>
    buildingIdList?.some((one) => idFilterComparator(one, id)),
  )
  return {
    always: true,
    site: !!site,
    slots: !!site && own.some((store) => store.reserveSlots === true),
    prices: !!site && !site.pricesHidden,
    loyalty: !!site && !site.pricesHidden && !site.loyaltyHidden,
    aifi: !!site?.aifiEnabled && own.some((store) => store.aifiId && store.aifiEnabled),
    walkOut: !!site && own.some((store) => store.amazonJwo),
    scan: !!site?.hasScanAndGo || !!site?.eposAvailable,
    subscriptions,
    addresses: stores.some((store) => store.distributionPostcode),
    referral: !!site?.customerReferralLive,
    sections: !!building && !building.useLegacyHomePage,
  }
}

type Offer = keyof ReturnType<typeof offersOf>
type Row = [Offer, TextKey, PlainScreen, icon: string, emoji: string, guests?: 'guests']

const rows: Row[] = [
  ['slots', 'RESERVATION_SLOTS', 'app.reservation-slots', documentTextOutline, '🚶'],
  ['prices', 'PAYMENT_METHODS', 'app.select-payment', cardOutline, '💳'],
  ['site', 'LATEST_ORDER', 'app.latest-order', timeOutline, '🛒'],
  ['aifi', 'AIFI_ORDERS', 'app.aifi-orders', timeOutline, '📲'],
  ['walkOut', 'JWO_ORDERS', 'app.jwo-orders', timeOutline, '📲'],
  ['scan', 'OFFLINE_ORDERS', 'app.offline-orders', timeOutline, '🪫'],
  ['site', 'ANNOUNCEMENTS', 'app.announcements', megaphoneOutline, '📣', 'guests'],
  ['subscriptions', 'SUBSCRIPTIONS', 'app.subscriptions', starOutline, '🎖️'],
  ['loyalty', 'LOYALTY', 'app.loyalty', ribbonOutline, '🏅'],
  ['prices', 'REDEEM', 'app.redeem', trophyOutline, '🎁'],
  ['addresses', 'SAVED_ADDRESSES', 'app.address', locationOutline, '🏡'],
  ['referral', 'GET_FREEBIES', 'app.share', starOutline, '🎁'],
  ['site', 'RECEIPTS', 'app.receipts', documentTextOutline, '🧾'],
  ['site', 'DIETARY_TRACKING', 'app.nutrition', pulseOutline, '📊', 'guests'],
  ['sections', 'REORDER_CUSTOMER_HOME_PAGE', 'app.before-home-reorder', pulseOutline, '🔁', 'guests'],
  ['always', 'SUPPORT', 'app.support', chatbubblesOutline, '👩‍💻', 'guests'],
  ['always', 'ABOUT', 'app.about', informationCircleOutline, '⚙️', 'guests'],
]

/** The entries of the side menu at a site, in their order. */
export function sideMenuItems(...site: Parameters<typeof offersOf>): SideMenuItem[] {
  const offers = offersOf(...site)
  return rows
    .filter(([offer]) => offers[offer])
    .map(([, title, state, icon, emoji, guests]) => ({ title, state, icon, emoji, anonymous: !!guests }))
}

/** The entries on a tablet at a counter. */
export const kioskItems = (prints: boolean): Pick<SideMenuItem, 'title' | 'state' | 'icon'>[] => [
  ...(prints
    ? [{ title: 'PRINTER_SETTINGS', state: 'app.printer-settings', icon: documentTextOutline } as const]
    : []),
  { title: 'SUPPORT', state: 'app.support', icon: chatbubblesOutline },
  { title: 'ABOUT', state: 'app.about', icon: informationCircleOutline },
]

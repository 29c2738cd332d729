import { reactive } from 'vue'
import type { LinkedScreen } from './linkedScreen'
import type { Services } from '../services'
import { idFilterComparator } from '../values/lists'
import { isSameDay } from '../values/time'

/** What a link asked for that can only be done once the customer's data is there. */
export interface PendingDeepLink {
  /** The store to open after loading. */
  storeId: number | null
  /** The order type to open it with. */
  defaultOrderType: number | null
  /** The store's name, when a link to a place in it opened the app. */
  slug: string
  /** The place: an id, or "default" for the store's own collection point. */
  tableIdFinal: string
  tableIdType: 'collectionPoint' | 'table' | ''
  /** The store to which the place belongs. */
  placeStoreId: number | null
  /** When its code was scanned: milliseconds since the epoch. */
  placeTime: number
  /** Items to put in the basket on arrival. */
  menuItemLevelQrCodes: string[]
  /** Subcategories to open on arrival. */
  subcategoryCodeQrCodes: string[]
  /** A till's basket to load on arrival. */
  eposCartCode: string
  /** The screen to open after loading. */
  deepLinkRedirectObject: LinkedScreen | null
}

export type ScannedPlace = Pick<PendingDeepLink, 'tableIdFinal' | 'tableIdType'>

const nothing = (): PendingDeepLink => ({
  storeId: null,
  defaultOrderType: null,
  slug: '',
  tableIdFinal: '',
  tableIdType: '',
  placeStoreId: null,
  placeTime: 0,
  menuItemLevelQrCodes: [],
  subcategoryCodeQrCodes: [],
  eposCartCode: '',
  deepLinkRedirectObject: null,
})

/** Keeps a link until the screens that can follow it have taken their part. */
export class PendingLinkService {
  readonly state = reactive(nothing())
  /** The latest link, until it has been followed: on a weak signal, the site's answer takes its time. */
  following: Promise<unknown> = Promise.resolve()
  /** The latest sign-in by a link, until it has ended. Whoever begins to sign in by hand meanwhile does so in vain. */
  signIn: Promise<unknown> = Promise.resolve()
  /** The link to a site, a store or a place in it that came before anybody was signed in; else empty. */
  tooEarly = ''

  constructor(use: Services) {
    // The next order may come to another place.
    use.events.on('orderLeft', () =>
      this.set({ slug: '', tableIdFinal: '', tableIdType: '', placeStoreId: null, placeTime: 0 }),
    )
  }

  /** The place of this store whose code the customer has scanned today. Tomorrow they may sit elsewhere. */
  placeAt(storeId: number): ScannedPlace {
    const { placeStoreId, placeTime, tableIdFinal, tableIdType } = this.state
    const isHere = idFilterComparator(placeStoreId, storeId) && isSameDay(new Date(placeTime), new Date())
    return isHere ? { tableIdFinal, tableIdType } : { tableIdFinal: '', tableIdType: '' }
  }

  set(part: Partial<PendingDeepLink>): void {
    Object.assign(this.state, part)
  }
}

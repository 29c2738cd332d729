import { reactive } from 'vue'
import type { LinkedScreen } from './linkedScreen'
import type { Services } from '../services'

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
  /** Items to put in the basket on arrival. */
  menuItemLevelQrCodes: string[]
  /** Subcategories to open on arrival. */
  subcategoryCodeQrCodes: string[]
  /** A till's basket to load on arrival. */
  eposCartCode: string
  /** The screen to open after loading. */
  deepLinkRedirectObject: LinkedScreen | null
}

const nothing = (): PendingDeepLink => ({
  storeId: null,
  defaultOrderType: null,
  slug: '',
  tableIdFinal: '',
  tableIdType: '',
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

  constructor(use: Pick<Services, 'events'>) {
    // The next order may come to another place.
    use.events.on('orderLeft', () => this.set({ slug: '', tableIdFinal: '', tableIdType: '' }))
  }

  set(part: Partial<PendingDeepLink>): void {
    Object.assign(this.state, part)
  }
}

declare module '../services' {
  interface Services {
    readonly pendingLink: PendingLinkService
  }
}

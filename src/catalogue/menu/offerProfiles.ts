import { ORDER_TYPE } from '../records/orderTypes'

/** What a dish must pass to be on offer in one place of the app. Whom it is meant for counts everywhere. */
export interface OfferProfile {
  /** The store takes orders for the day. */
  readonly orderDays: boolean
  /** Its part of the menu is served in that week, on that weekday. */
  readonly served: readonly ('week' | 'dayOfWeek')[]
  /** Who can let it be had outside its own hours. */
  readonly hoursWaivedBy: readonly ('store' | 'item')[]
  /** The order types that not every dish allows. */
  readonly orderTypes: readonly number[]
  /** It isn't sold by weight, unless there is a scale. */
  readonly unweighed: boolean
  /** What must be chosen of it can be. */
  readonly choices: boolean
  /** It is sold outside deals too. */
  readonly alone: boolean
  /** It has nothing that the customer is allergic to and doesn't want to see. */
  readonly harmless: boolean
  /** It passes filters and search. */
  readonly filters: boolean
  /** Dishes of this tax category are always on offer. */
  readonly alwaysOffers: number | null
}

const onMenu: OfferProfile = {
  orderDays: true,
  served: ['week', 'dayOfWeek'],
  hoursWaivedBy: ['store', 'item'],
  orderTypes: [ORDER_TYPE.hospitality, ORDER_TYPE.orderAhead],
  unweighed: true,
  choices: true,
  alone: true,
  harmless: true,
  filters: true,
  alwaysOffers: null,
}

const inDeal: OfferProfile = { ...onMenu, served: ['week'], choices: false, alone: false }

const inFavourites: OfferProfile = {
  ...onMenu,
  orderTypes: [ORDER_TYPE.orderAhead],
  alone: false,
  harmless: false,
  filters: false,
}

const inSuggestions: OfferProfile = {
  ...onMenu,
  orderDays: false,
  hoursWaivedBy: ['item'],
  orderTypes: [],
  harmless: false,
  filters: false,
}

const scanned: OfferProfile = {
  ...inFavourites,
  orderDays: false,
  served: [],
  hoursWaivedBy: [],
  orderTypes: [],
  unweighed: false,
  choices: false,
  harmless: true,
  alwaysOffers: 1,
}

export const offerProfiles = {
  menu: onMenu,
  deal: inDeal,
  /** Of a store that lists each deal like a part of its menu. */
  listedDeal: { ...inDeal, choices: true },
  favourites: inFavourites,
  scanAndGo: scanned,
  suggestions: inSuggestions,
} satisfies Record<string, OfferProfile>

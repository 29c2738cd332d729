import { ORDER_TYPE } from '../records/orderTypes'

/** Conditions for a dish to be on offer in one place of the app. The customer groups of a dish count everywhere. */
export interface OfferProfile {
  /** True: the store must take orders for the day. */
  readonly orderDays: boolean
  /** The dish's part of the menu must be served in that week, or on that weekday. */
  readonly served: readonly ('week' | 'dayOfWeek')[]
  /** Records that can let a dish be had outside its own hours. */
  readonly hoursWaivedBy: readonly ('store' | 'item')[]
  /** Order types that a dish may refuse. */
  readonly orderTypes: readonly number[]
  /** True: the dish must not be sold by weight, unless there is a scale. */
  readonly unweighed: boolean
  /** True: all required choices of the dish must be possible. */
  readonly choices: boolean
  /** True: the dish must be sold outside deals too. */
  readonly alone: boolean
  /** True: the dish must have nothing that the customer is allergic to and doesn't want to see. */
  readonly harmless: boolean
  /** True: the dish must pass filters and search. */
  readonly filters: boolean
  /** Tax category whose dishes are always on offer; null: none. */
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
  /** The deals of a store that lists each of them like a part of its menu. */
  listedDeal: { ...inDeal, choices: true },
  favourites: inFavourites,
  scanAndGo: scanned,
  suggestions: inSuggestions,
} satisfies Record<string, OfferProfile>

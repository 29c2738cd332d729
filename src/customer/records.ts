/** The backend's usual answer to a change. */
export interface SuccessReply {
  success?: boolean
  /** Words for the person. */
  message?: string
}

/** The account as the session check names it. */
export interface CustomerUser {
  userId: number
  /** The sign-in name. */
  username: string
}

export type CustomerRole = 'EPOS_CUSTOMER' | 'EPOS_MERCHANT' | 'DASHBOARD' | 'GUEST'

export interface CustomerRoles {
  roles?: (CustomerRole | (string & {}))[] | null
  /** The kiosk's or till's store. */
  storeId?: number | null
  kioskConfiguration?: Record<string, unknown> | null
}

/** The customer's saved menu filters. The maps go from an id to true where it is chosen. */
export interface CustomerFilters {
  allergens?: Record<string, boolean>
  dietary?: Record<string, boolean>
  cuisines?: Record<string, boolean>
  calorieThreshold?: number
  nutrientThreshold?: { protein: number; carbohydrates: number; fat: number; fibre: number }
  carbonFootprintThreshold?: number
}

export interface RecentNotification {
  id: number
  title: string
  message: string
  /** Milliseconds since the epoch. */
  time: number
  /** True: the message was read. */
  converted: boolean
}

/** A saved delivery address. */
export interface CustomerAddress {
  /** Above 0 for a saved address; missing on a new one. */
  id?: number
  name: string
  description: string
  addressLineOne: string
  addressLineTwo: string
  postcode: string
  deliveryInstructions?: string
  latitude: number
  longitude: number
  /** The address in one line, made by the backend. */
  fullAddress?: string
  defaultSelected?: boolean
}

/** The address last picked on the map. */
export type SearchedAddress = Pick<
  CustomerAddress,
  'description' | 'addressLineOne' | 'addressLineTwo' | 'postcode'
>

export interface PickedLocation {
  lat: number
  lng: number
}

export interface ReservedSlot {
  id: number
  storeId: number
  hour: number
  minute: number
  /** Milliseconds since the epoch. */
  reservationDate: number
  tableId?: number | string | null
  cancelled?: boolean
}

/** Automatic top-up of the app credit or of one badge-pay tender. */
export interface CreditRenewal {
  active: boolean
  amount: number
  threshold: number
  /** Token of a saved card. */
  token: string
  paymentProviderId?: number
}

/** What a host tells of the event that an order is for. Times are milliseconds since the epoch; a missing field is open. */
export interface EventDetails {
  name?: string
  hostName?: string
  cleanUpService?: boolean
  guestCount?: number
  startTime?: number
  endTime?: number
  bookingReferenceNumber?: string
  companyCode?: string
  /** Of the general ledger. */
  glCode?: string
  /** When the order is to be there. */
  orderDeliveryTime?: number
  cleanUpTime?: number
  tableLayout?: string
  billingAddress?: string
  costCode?: string
}

/** What is told of an event: a blank counts, for whoever has to fill a field that doesn't apply. */
export function filledDetails(event: EventDetails): EventDetails {
  const filled = Object.entries(event).filter(([, value]) => value)
  return Object.fromEntries(
    filled.map(([field, value]) => [field, typeof value === 'string' ? value.trim() : value]),
  )
}

declare module '../../foundation/navigation/routes' {
  interface RouteRecords {
    EventDetails: EventDetails
  }
}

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
  /** A code of the general ledger. */
  glCode?: string
  /** When the order is to be there. */
  orderDeliveryTime?: number
  cleanUpTime?: number
  tableLayout?: string
  billingAddress?: string
  costCode?: string
}

declare module '../../foundation/navigation/routes' {
  interface RouteRecords {
    EventDetails: EventDetails
  }
}

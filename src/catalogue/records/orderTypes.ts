/** Ways in which an order reaches the customer. */
export const ORDER_TYPE = {
  collection: 0,
  eatIn: 1,
  delivery: 2,
  scanAndGo: 3,
  hospitality: 4,
  officeCollection: 5,
  scheduledHospitality: 6,
  orderAhead: 7,
  /** Another way to scan and go, followed like the first one. */
  scanAndGoToo: 8,
  prepareOnArrival: 9,
} as const

/** Ways in which people have what they order at a store. */
export const ORDER_STYLE = { eatIn: 0, takeaway: 1, delivery: 2 } as const

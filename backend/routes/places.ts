import { signedIn, type Family } from '../family'

/** Where a customer wants to be served: addresses and reserved places. */
const places: Family = (app) => {
  app.get('/customer/getCustomerAddresses', (c) => {
    signedIn(c)
    return c.json([])
  })
  app.get('/customer/getLatestReservationSlot', (c) => c.json({}))
  app.get('/customer/getAllReservationSlots', (c) => c.json([]))
}

export default places

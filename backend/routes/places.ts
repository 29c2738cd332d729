/*
 * Reads and changes the addresses and reservations on the signed-in customer's account. Saving an
 * address replaces the whole list and has complete rebuild its full text. Reservations are only
 * added or marked as cancelled, and both their numbering and the search for the latest one rest on
 * that.
 */
import type { CustomerAddress } from '../../src/customer/records'
import { body, refuse, signedIn, type Family } from '../family'

/** Addresses and reserved places of a customer. */
const places: Family = (app) => {
  app.get('/customer/getCustomerAddresses', (c) => c.json(signedIn(c).addresses))
  app.post('/customer/updateDefaultAddress', async (c) => {
    const { addressId } = await body<{ addressId: number }>(c)
    const { addresses } = signedIn(c)
    // Checked before the loop, since an unknown id would otherwise leave no address as the
    // default.
    if (!addresses.some(({ id }) => id === addressId)) refuse(404, 'No such address')
    for (const address of addresses) address.defaultSelected = address.id === addressId
    return c.json({ success: true })
  })
  /** Adds an address without an id, changes one with an id, or deletes it. */
  app.post('/customer/updateCustomerAddress', async (c) => {
    const { addressObject, deleteAddress = false } = await body<{
      addressObject: CustomerAddress
      deleteAddress: boolean
    }>(c)
    const account = signedIn(c)
    if (!addressObject) return refuse(400, 'An address is needed')
    const before = account.addresses.find(({ id }) => id === addressObject.id)
    if (addressObject.id && !before) refuse(404, 'No such address')
    const others = account.addresses.filter((one) => one !== before)
    // A changed address keeps its id; a new one gets one more than the highest, so 2 and 5 lead to
    // 6. The 0 makes the first id 1 when there are no others.
    const id = before?.id ?? Math.max(0, ...others.map((one) => one.id ?? 0)) + 1
    // Fields that were sent win over the old ones, and those left out stay as they were. The id
    // comes last so that a new address gets its number. A changed address moves to the end of the
    // list.
    account.addresses = deleteAddress ? others : [...others, complete({ ...before, ...addressObject, id })]
    return c.json({ success: true })
  })

  // The latest is the one made last, whatever hour it is for.
  app.get('/customer/getLatestReservationSlot', (c) =>
    c.json(signedIn(c).reservations.findLast(({ cancelled }) => !cancelled) ?? {}),
  )
  app.get('/customer/getAllReservationSlots', (c) => c.json(signedIn(c).reservations))
  /** Reserves a place. The answer is the reservation's id. */
  app.post('/customer/reserveSlot', async (c) => {
    const { storeId, hour, minute, tableId } = await body<{
      storeId: number
      hour: number
      minute: number
      tableId: number
    }>(c)
    // Compared with undefined because 0 is a proper hour and minute.
    if (storeId === undefined || hour === undefined || minute === undefined)
      return refuse(400, 'An outlet and a time are needed')
    const { reservations } = signedIn(c)
    // Cancelled entries stay in the list, so the length gives an unused number: after three
    // reservations, one of them cancelled, the next is 4.
    const id = reservations.length + 1
    reservations.push({ id, storeId, hour, minute, tableId, reservationDate: Date.now(), cancelled: false })
    return c.json(id)
  })
  app.post('/customer/deleteReservedSlot', async (c) => {
    const { reserveSlotId } = await body<{ reserveSlotId: number }>(c)
    const slot = signedIn(c).reservations.find(({ id }) => id === reserveSlotId)
    if (!slot) return refuse(404, 'No such reservation')
    slot.cancelled = true
    return c.json({ success: true })
  })
}

/**
 * Empty parts are dropped before joining, so an address without a second line gets no doubled
 * comma.
 */
const complete = (address: CustomerAddress): CustomerAddress => ({
  ...address,
  fullAddress: [address.description, address.addressLineOne, address.addressLineTwo, address.postcode]
    .filter(Boolean)
    .join(', '),
})

export default places

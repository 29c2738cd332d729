import { reactive } from 'vue'
import type { Services } from '../foundation/services'
import { aNumber, aText, each, listOrNothing, recordOf } from '../foundation/values/reader'
import type { Position } from '../platform/platform'
import type { CustomerAddress, PickedLocation, SearchedAddress } from './records'

export const addressReader = recordOf<CustomerAddress>({
  'id?': aNumber,
  ...each(aText, 'name', 'description', 'addressLineOne', 'addressLineTwo', 'postcode'),
  ...each(aText, 'deliveryInstructions?', 'fullAddress?'),
  ...each(aNumber, 'latitude', 'longitude'),
})

const nothingChosen = () => ({
  /** The saved address that is being edited; null while a new one is made. */
  lastAddress: null as CustomerAddress | null,
  /** The spot where the customer has put the map. */
  locationSetByUser: null as PickedLocation | null,
  addressSearchedByUser: null as SearchedAddress | null,
})

/** Saved delivery addresses, and what the address screens hand to one another. */
export class AddressService {
  readonly state = reactive(nothingChosen())

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => this.beginNew())
  }

  /** Forgets whatever was being edited or picked before. */
  beginNew(): void {
    Object.assign(this.state, nothingChosen())
  }

  edit(address: CustomerAddress): void {
    Object.assign(this.state, nothingChosen(), { lastAddress: address })
  }

  /** Takes the address that was found, by name or under the map. */
  pick(address: SearchedAddress): void {
    this.state.addressSearchedByUser = address
  }

  /** Sets the spot to which couriers go. */
  setLocation({ latitude: lat, longitude: lng }: Position): void {
    this.state.locationSetByUser = { lat, lng }
  }

  /** The saved addresses. Rejects when neither the backend nor the phone's stored copy has them. */
  async getCustomerAddresses(): Promise<CustomerAddress[]> {
    const path = '/customer/getCustomerAddresses'
    const list = await this.use.accountBackend.cached(path, listOrNothing(addressReader))
    return list ?? Promise.reject('error')
  }

  async updateDefaultAddress(addressId: number): Promise<unknown> {
    const reply = await this.use.accountBackend.post('/customer/updateDefaultAddress', { addressId })
    return reply || Promise.reject('error')
  }

  /** Saves an address; one without an id is new. */
  updateCustomerAddress(address: CustomerAddress): Promise<unknown> {
    const addressObject = { ...address }
    return this.use.accountBackend.post('/customer/updateCustomerAddress', { addressObject })
  }

  deleteCustomerAddress(address: CustomerAddress): Promise<unknown> {
    const addressObject = { ...address }
    return this.use.accountBackend.post('/customer/updateCustomerAddress', {
      deleteAddress: true,
      addressObject,
    })
  }
}

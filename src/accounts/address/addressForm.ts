/*
 * Turns the state of the address records into the flat form that ConfirmAddressCtrl edits, and
 * checks that form before it is saved. A saved address takes precedence over one found on the map,
 * and absent texts become empty strings, so every field has a value to edit. The functions keep no
 * state and change none of their input.
 */
import type { CustomerAddress, PickedLocation, SearchedAddress } from '../../customer/records'
import { handleInput } from '../../foundation/http/handleInput'
import type { TextKey } from '../../foundation/texts/keys'

interface Handed {
  /** The saved address that is being edited. */
  lastAddress: CustomerAddress | null
  addressSearchedByUser: SearchedAddress | null
  locationSetByUser: PickedLocation | null
}

export interface AddressForm {
  name: string
  description: string
  addressLineOne: string
  addressLineTwo: string
  postcode: string
  deliveryInstructions: string
  lat: number
  lng: number
}

/**
 * Null and a record without an id both count as id 0, so they are treated as new.
 */
export const isSaved = (address: CustomerAddress | null): address is CustomerAddress => (address?.id ?? 0) > 0

/** The form as it opens: the saved address, or what was found on the map. */
export function addressForm({ lastAddress, addressSearchedByUser, locationSetByUser }: Handed): AddressForm {
  // Partial, because an address from the map has no name or delivery instructions, and there may
  // be no address at all.
  const source: Partial<CustomerAddress> = (isSaved(lastAddress) ? lastAddress : addressSearchedByUser) ?? {}
  return {
    name: source.name ?? '',
    description: source.description ?? '',
    addressLineOne: source.addressLineOne ?? '',
    addressLineTwo: source.addressLineTwo ?? '',
    postcode: source.postcode ?? '',
    deliveryInstructions: source.deliveryInstructions ?? '',
    lat: lastAddress?.latitude || locationSetByUser?.lat || 0,
    lng: lastAddress?.longitude || locationSetByUser?.lng || 0,
  }
}

/**
 * The order decides which field is reported when several are empty. Delivery instructions are left
 * out, so they may stay empty.
 */
const required = [
  ['name', 'NAME_CANNOT_BE_EMPTY'],
  ['description', 'DESCRIPTION_CANNOT_BE_EMPTY'],
  ['addressLineOne', 'ADDRESS_CANNOT_BE_EMPTY'],
  ['addressLineTwo', 'ADDRESS_CANNOT_BE_EMPTY'],
  ['postcode', 'POSTCODE_CANNOT_BE_EMPTY'],
] satisfies [keyof AddressForm, TextKey][]

/** The first empty field, and the words for people. Null: the address can be saved. */
export function whatIsMissing(form: AddressForm): { field: keyof AddressForm; message: TextKey } | null {
  const missing = required.find(([field]) => !handleInput(form[field]).trim())
  return missing ? { field: missing[0], message: missing[1] } : null
}

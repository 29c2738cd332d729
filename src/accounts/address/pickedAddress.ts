import type { SearchedAddress } from '../../customer/records'
import type { FoundAddress } from '../../platform/platform'

/** The lines of the form, from the one line of the map service. Parts after the third are too far away to matter. */
export function pickedAddress({ formattedAddress, postcode }: FoundAddress): SearchedAddress {
  const [description = '', addressLineOne = '', addressLineTwo = ''] = formattedAddress
    .split(',')
    .map((part) => part.trim())
  return { description, addressLineOne, addressLineTwo, postcode }
}

import type { SearchedAddress } from '../../customer/records'
import type { FoundAddress } from '../../platform/platform'

/** Splits the map service's one line into the lines of the form. Later parts, such as the country, aren't needed. */
export function pickedAddress({ formattedAddress, postcode }: FoundAddress): SearchedAddress {
  const [description = '', addressLineOne = '', addressLineTwo = ''] = formattedAddress
    .split(',')
    .map((part) => part.trim())
  return { description, addressLineOne, addressLineTwo, postcode }
}

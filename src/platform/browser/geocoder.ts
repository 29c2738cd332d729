import type { Geocoder } from '../platform'

/** For builds without a map service. */
export const noGeocoder = (): Geocoder => ({
  find: () => Promise.reject('REQUEST_DENIED'),
})

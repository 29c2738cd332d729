import type { PhoneAccounts } from '../platform'

/** The identity platforms' sign-in sheets belong to the phone: a browser page has its own pages for them. */
export const noPhoneAccounts = (): PhoneAccounts => ({
  apple: async () => 'unavailable',
  google: async () => 'unavailable',
  microsoft: async () => 'unavailable',
})

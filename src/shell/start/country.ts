import type { Services } from '../../foundation/services'

/** Hours ahead of UTC below which a phone counts as American until its owner has chosen a site. */
const AMERICA = -3

/** The customer's country decides which backend is asked. It is known before the first request. */
export async function findCountry({ build, storage }: Services, now: Date): Promise<void> {
  if (-now.getTimezoneOffset() / 60 < AMERICA) build.setCustomerCountryCode('US')
  const stored = await storage.getCustomData<string>('customerCountryCode').catch(() => null)
  if (stored) build.setCustomerCountryCode(stored)
}

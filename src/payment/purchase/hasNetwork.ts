import type { Services } from '../../foundation/services'

/** Whether somebody can pay now. Otherwise they are told, before any page or sheet opens. */
export function hasNetwork({ notices, platform }: Pick<Services, 'notices' | 'platform'>): boolean {
  const isOnline = platform.network.isOnline()
  if (!isOnline) void notices.tellNoNetwork()
  return isOnline
}

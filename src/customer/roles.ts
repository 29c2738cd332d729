import type { CustomerRoles } from './records'

/** Rights of the account on this device. */
export interface Roles {
  /** True on a kiosk where people order for themselves. */
  isSelfServiceKioskRole: boolean
  /** True on a till that staff use. */
  isEposRole: boolean
  isKioskTablet: boolean
  /** -1: none. */
  kioskStoreId: number
  kioskConfiguration: Record<string, unknown>
  isDashboardRole: boolean
  /** True for a guest's session. */
  anonymousLogin: boolean
}

export function rolesOf(reply: CustomerRoles | null): Roles {
  const has = (role: string) => reply?.roles?.includes(role) ?? false
  const isSelfServiceKioskRole = has('EPOS_CUSTOMER')
  const isEposRole = !isSelfServiceKioskRole && has('EPOS_MERCHANT')
  const isKioskTablet = isSelfServiceKioskRole || isEposRole
  return {
    isSelfServiceKioskRole,
    isEposRole,
    isKioskTablet,
    kioskStoreId: (isKioskTablet && reply?.storeId) || -1,
    kioskConfiguration: (isKioskTablet && reply?.kioskConfiguration) || {},
    isDashboardRole: has('DASHBOARD'),
    anonymousLogin: has('GUEST'),
  }
}

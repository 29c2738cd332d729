import type { CustomerRoles } from './records'

/** What the account may do on this device. */
export interface Roles {
  /** A kiosk where people order for themselves. */
  isSelfServiceKioskRole: boolean
  /** A till that staff use. */
  isEposRole: boolean
  isKioskTablet: boolean
  /** -1: none. */
  kioskStoreId: number
  kioskConfiguration: Record<string, unknown>
  isDashboardRole: boolean
  /** The session belongs to a guest account. */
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

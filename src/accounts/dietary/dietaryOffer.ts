import type { Building } from '../../buildings/building'
import type { Customer } from '../../customer/customer'
import { partnersWithoutDietaryOnboarding } from '../../foundation/settings/clients/dietary'

interface Site {
  partnerId: number
  building: Partial<Building>
  customer: Customer | null
}

/** Whether to ask for allergies: only customers with a site who have never named any are asked. */
export function offersDietaryOnboarding({ partnerId, building, customer }: Site): boolean {
  if (!customer?.building || !building.id || building.allergenPopupHidden) return false
  return !customer.allergies.length && !partnersWithoutDietaryOnboarding.includes(partnerId)
}

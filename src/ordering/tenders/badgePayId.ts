import type { Store } from '../../catalogue/records/store'
import type { Customer } from '../../customer/customer'
import { idFilterComparator } from '../../foundation/values/lists'
import type { BadgePayWallet } from './purses'

const BY_OUR_ID = 2

/** The id by which tills know the customer whose badge pays. `tenders`: those of the outlets where it may. */
export function badgePayIdOf(
  { entryMode, storePaymentTenderId }: Pick<BadgePayWallet, 'entryMode' | 'storePaymentTenderId'>,
  tenders: Store['linkedStorePaymentTenders'],
  customer: Pick<Customer, 'employeeIdentifier' | 'id'> | null,
): string {
  const tender = tenders.find(({ id }) => idFilterComparator(id, storePaymentTenderId))
  // 0 says nothing.
  const isOurId = (entryMode || tender?.entryMode) === BY_OUR_ID
  return String((isOurId ? customer?.id : customer?.employeeIdentifier) ?? '')
}

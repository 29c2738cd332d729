import type { Services } from '../../foundation/services'
import type { Store } from '../records/store'

/** The price beside a dish. Empty where people aren't to see any, and for what the site gives them. */
export function shownPrice(
  { buildings, currency }: Pick<Services, 'buildings' | 'currency'>,
  store: Partial<Pick<Store, 'currency' | 'pricesHidden'>> | undefined,
  amount: number,
  code = store?.currency ?? '',
): string {
  const isGiven = amount === 0 && !!buildings.getCurrentBuilding().isFreeIssue
  return store?.pricesHidden || isGiven ? '' : currency.format(amount, code)
}

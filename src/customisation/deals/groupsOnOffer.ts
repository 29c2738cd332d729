import type { MealDeal } from '../../catalogue/records/promotions'
import type { Services } from '../../foundation/services'
import type { ItemHost } from '../itemHost'
import { offeredGroups, type OfferedGroup } from './dealDishes'

/** The groups of a deal with what can be had of them now. */
export function groupsOnOffer(
  { menus }: Pick<Services, 'menus'>,
  { deal, host }: { deal: MealDeal; host: ItemHost },
): OfferedGroup[] {
  return offeredGroups(deal, (id) => (host.offerInDeal?.(id) === 'offered' ? menus.getMenuItem(id) : null))
}

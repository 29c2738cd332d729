import type { EligibleMealDeal } from '../../catalogue/items/eligibleMealDeals'
import type { MenuItemData } from '../../catalogue/items/menuItemData'
import type { MealDeal, MealDealEligibilityGroup } from '../../catalogue/records/promotions'
import type { Services } from '../../foundation/services'
import type { OpenWindow } from '../../platform/platform'
import type { ItemScreen } from '../itemScreen'
import type { ItemPolicy } from '../itemPolicy'
import ItemWindow from './ItemWindow.vue'

export interface ItemQuestion {
  data: MenuItemData
  policy: ItemPolicy
  screen: ItemScreen
  /** True: people only read here, and choose nothing. */
  detailsOnly?: boolean
  /** True: the dish opens with the choices of the customer's last order. */
  isAsLastTime?: boolean
  /** The dish is for this group of a deal, and doesn't go into the basket by itself. */
  deal?: { deal: MealDeal; group: MealDealEligibilityGroup }
}

export interface ItemAnswer {
  data: MenuItemData
  /** The dish isn't in the basket yet: it is to become part of one of these deals. */
  deals?: readonly EligibleMealDeal[]
}

export function openItemWindow({ platform }: Services, question: ItemQuestion): OpenWindow<ItemAnswer> {
  return platform.windows.open(ItemWindow, { question }, { full: true })
}

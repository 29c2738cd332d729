import type { ItemTimes } from './itemTimes'

/** Kinds of price for a meal deal: a price of its own, an amount off, a fraction off, or the sum of its items. */
export const MEAL_DEAL_DISCOUNT = { dealPrice: 0, fixed: 1, percentage: 2, none: 3 } as const

/** Kind of price of a deal. Those that name none have a price of their own. */
export const discountTypeOf = ({ discountType }: Pick<MealDeal, 'discountType'>): number =>
  discountType ?? MEAL_DEAL_DISCOUNT.dealPrice

/** A bundle of a store's items at a price of its own. */
export interface MealDeal extends ItemTimes {
  id: number
  name: string
  description?: string | null
  /** Picture below `<imgUrl>/meal-deals/`; a name with "default." in it counts as none. */
  photoFilename?: string | null
  price: number
  discountType?: number
  fixedDiscount?: number
  /** Discount as a fraction: 0.2 takes a fifth off. */
  percentageDiscount?: number
  /** True: the discount covers the prices of the chosen modifiers too. */
  includesModifiers?: boolean
  /** True: the deal's price holds even when the chosen items cost less. */
  allowOvercharge?: boolean
  /** True: one meal-plan voucher of a campus-card customer pays the deal. */
  hasMealPlanTender: boolean
  /** True: its items are chosen on the menu instead of in the deal's window. */
  subsubcategories: boolean
  /** True: its items aren't offered on their own. */
  hideItemsFromMenu: boolean
  /** True: the deal's window shows one group after the other. */
  multistep?: boolean
  menuItemModifierGroups: MealDealEligibilityGroup[]
  /** Ids of all items that any of its groups offers. */
  mealDealItemIdSet: ReadonlySet<number>
  /** True: something of it isn't served now, so it shows, but can't be had. */
  hidden?: boolean
}

/** One choice of a meal deal. */
export interface MealDealEligibilityGroup {
  eligibilityGroupId: number
  name: string
  ordinality?: number
  minSelection?: number
  /** The most items that can be chosen. */
  maxSelection?: number
  optional?: boolean
  menuItemData: MealDealEligibleItem[]
}

export interface MealDealEligibleItem {
  menuItemId: number
  menuItemLevelId: number
  /** Surcharge on the deal's price for this item. */
  premiumCharge: number
}

/** An offer on one menu item. */
export interface MenuItemPromotion {
  type: string
  name: string
  fixedDiscount?: number
  percentageDiscount?: number
}

/** Offers by the menu item's id. */
export type MenuItemPromotions = Readonly<Record<string, MenuItemPromotion>>

/** An offer or a survey for this customer. Types without a rule of their own are shown as plain offers. */
export interface CustomerPromotion {
  id: number
  name: string
  type?: 'BasketDiscountPromotion' | 'surveyPromotion' | (string & {})
  storeId?: number | null
  /** Name of the screen that it opens; missing: the store. */
  link?: string | null
  /** Parameters of that screen as JSON. */
  parameters?: string | null
  /** Picture below `<imgUrl>/promotions/`. */
  imageFilename?: string | null
  /** True: a basket discount holds for every item of the store; else for `validItems`. */
  allItems?: boolean
  validItems?: number[]
  fixedDiscount?: number
  /** Discount as a fraction; counts without a fixed one. */
  percentageDiscount?: number
  questions?: SurveyQuestion[]
}

export interface SurveyQuestion {
  question_id: number
  question_number: number
  question_text: string
  /** Kind of answer; 0: in own words, 1: one of the given answers, 2: several of them. */
  answer_type: number
  preDefinedAnswers?: GivenAnswer[]
}

export interface GivenAnswer {
  answer_id: number
  answer_text: string
}

export interface SurveyAnswer {
  question_id: number
  question_number: number
  /** The person's own words, or those of the one answer that was chosen. */
  answer_text?: string
  answer_id?: number
  /** Chosen answers, where several can be chosen. */
  answer_list?: { answer_id: string }[]
}

export interface FirstOrderDiscount {
  menuItemIds: number[]
  menuItemLevelIds: number[]
}

/** The basket as the backend prices it. Money is in the lowest unit of the store's currency. */
export interface BackendCart {
  /** One entry for each line that was sent, in the same order. */
  items: BackendCartItem[]
  /** Items given for rewards. Their prices count as discounts. */
  freeItems: CartFee[]
  mealDeals: BackendCartMealDeal[]
  cutleryFees: CartFee[]
  serviceFees: CartFee[]
  deliveryFees: CartFee[]
  discounts: CartDiscount[]
  /** The most that each purse of the campus card may pay, by its database id. One without an entry may not pay. */
  possibleTesselDatabaseIdsMapMultiple: Readonly<Record<string, number>>
  /** The most that all these purses may pay together. */
  possibleTesselTotalAmount: number
  calories: number
  /** Grams. */
  carbonFootprint: number
  recycleDeposit: number
  cateringDeposit: number
  canSkipBusyCheck: boolean
  /** True: the order is paid when it is scanned at the store, so it is always for the earliest time. */
  canUsePayAfterScan: boolean
  loyaltyToBeEarned: number
  tax: number
  preparationTimeInSeconds: number
  /** What is to be paid. */
  cartPrice: number
  merchantDiscountAmount: number
  /** False: the store takes no more at the requested time. */
  passCartLimit: boolean
  /** What a redeemed gift card of the store's brand takes off. */
  vanteeDiscountAmount?: number
  /** The most that such a gift card may be charged. */
  maxVanteeGiftCardDebitAmount?: number
}

export interface BackendCartItem {
  menuItemLevelId: number
  quantity: number
  /** The price of the whole line. */
  price: number
  tax: number
  /** The part of the price that the choices cost. */
  modifiersPrice?: number
  modifiersTax?: number
  calories?: number
  carbonFootprint?: number
  /** Quantity, name, choices, instructions and recipient in one text; `splitDescription` takes it apart. */
  description?: string
}

export interface BackendCartMealDeal {
  id: number
  name: string
  price: number
  /** What the items cost without the deal. */
  originalPrice: number
  /** True: the deal's price holds even when its items cost less. */
  allowOvercharge?: boolean
  photoFilename?: string | null
  /** How many deals this entry stands for. */
  quantity: number
  menuItemLevelIds: number[]
  /** What the deal takes from the lines. */
  mealDealItemsList: BackendDealItem[]
  /** True: the meal plan of a campus card may pay the deal. */
  hasMealPlanTender?: boolean
}

export interface BackendDealItem {
  menuItemLevelId: number
  quantity: number
  /** What the line is cheaper by for each unit; 0: its share of the line's price. */
  unitPrice: number
}

export interface CartFee {
  description: string
  price: number
}

export interface CartDiscount extends CartFee {
  type: string
}

/** A company allowance that the customer may spend on an order. Amounts are in the lowest unit. */
export interface Allowance {
  allowanceId: number
  allowanceName: string
  type: AllowanceType
  /** Period for which the amount is given, such as "Unlimited". */
  frequency?: string
  amountLimit: number
  amountSpent: number
  /** 0: pays up to what is left of its limit; above 0: pays this part of what it covers. */
  percentageDiscount: number
  /** Amount that the customer pays before the allowance does. */
  customerPaysFirst: number
  /** True: may be combined with other chosen allowances. */
  canBeClubbed: boolean
  /** Rank: the highest applies first. */
  ordinality: number
  /** Order types that the allowance applies to; empty: all. */
  tradeTypes: number[]
  allItems: boolean
  validItems: number[]
  validMenuItemLevels: number[]
  /** Levels that are never covered, even when the item is; `allItems` overrides both lists of levels. */
  invalidMenuItemLevels: number[]
  validItemsWithoutModifiers?: number[]
  validMealDeals: number[]
  includeDelivery: boolean
  includeService: boolean
  validTimePeriods: AllowancePeriod[]
  /** Opening time of each day. All four fields are there, or none. */
  openHour?: number
  openMinute?: number
  closeHour?: number
  closeMinute?: number
}

/** Whether nothing is left of an allowance. One that pays a part of each order is never used up. */
export const isSpent = ({ amountLimit, amountSpent, percentageDiscount }: Allowance): boolean =>
  !percentageDiscount && amountLimit <= amountSpent

export enum AllowanceType {
  UseOrLose = 0,
  Cumulative = 1,
  FirstOrder = 2,
  Subscription = 3,
  SalaryDeduction = 4,
}

/** Limit on the units that an allowance covers in a period. It counts only where `perItem` is true. */
export interface AllowancePeriod {
  perItem: boolean
  redemptionsPerPeriod: number
  countAlreadyRedeemed?: number
  redemptionLimitPeriod: number
}

/** A company allowance that the customer may spend on an order. Amounts are in the lowest unit. */
export interface Allowance {
  allowanceId: number
  allowanceName: string
  type: AllowanceType
  /** The period it is given for, such as "Unlimited". */
  frequency?: string
  amountLimit: number
  amountSpent: number
  /** 0: pays up to what is left of its limit; above 0: pays this part of what it covers. */
  percentageDiscount: number
  /** The customer pays this much before the allowance does. */
  customerPaysFirst: number
  /** May be combined with other chosen allowances. */
  canBeClubbed: boolean
  /** The highest applies first. */
  ordinality: number
  /** The order types it applies to; empty: all. */
  tradeTypes: number[]
  allItems: boolean
  validItems: number[]
  validMenuItemLevels: number[]
  /** Never covered, even when the item is; `allItems` overrides both lists of levels. */
  invalidMenuItemLevels: number[]
  validItemsWithoutModifiers?: number[]
  validMealDeals: number[]
  includeDelivery: boolean
  includeService: boolean
  validTimePeriods: AllowancePeriod[]
  /** Of each day. All four are there, or none. */
  openHour?: number
  openMinute?: number
  closeHour?: number
  closeMinute?: number
}

/** Nothing is left of it. One that pays a part of each order never ends. */
export const isSpent = ({ amountLimit, amountSpent, percentageDiscount }: Allowance): boolean =>
  !percentageDiscount && amountLimit <= amountSpent

export enum AllowanceType {
  UseOrLose = 0,
  Cumulative = 1,
  FirstOrder = 2,
  Subscription = 3,
  SalaryDeduction = 4,
}

/** Caps the number of covered units, where `perItem` is true. */
export interface AllowancePeriod {
  perItem: boolean
  redemptionsPerPeriod: number
  countAlreadyRedeemed?: number
  redemptionLimitPeriod: number
}

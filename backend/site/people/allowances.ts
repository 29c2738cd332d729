import { AllowanceType, type Allowance } from '../../../src/customer/allowance'

/** An allowance for everything at every time, unless told otherwise. */
export const allowance = (id: number, name: string, more: Partial<Allowance>): Allowance => ({
  allowanceId: id,
  allowanceName: name,
  type: AllowanceType.UseOrLose,
  amountLimit: 0,
  amountSpent: 0,
  percentageDiscount: 0,
  customerPaysFirst: 0,
  canBeClubbed: true,
  ordinality: id,
  tradeTypes: [],
  allItems: true,
  validItems: [],
  validMenuItemLevels: [],
  invalidMenuItemLevels: [],
  validMealDeals: [],
  includeDelivery: false,
  includeService: false,
  validTimePeriods: [],
  ...more,
})

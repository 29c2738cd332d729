import { reactive } from 'vue'
import { unlessRefused } from '../foundation/http/reply'
import type { Services } from '../foundation/services'
import {
  anId,
  aNumber,
  aText,
  each,
  listOf,
  listOrNothing,
  recordOf,
  type Reader,
} from '../foundation/values/reader'
import { fillGaps } from '../foundation/values/applyDefaults'
import type { Allowance, AllowancePeriod } from './allowance'

/** The order that allowances are asked for. */
export interface AllowanceQuestion {
  /** Milliseconds since the epoch; missing: now. */
  requestedCompletionTime?: number | null
  buildingId: number
  storeId: number
  /** The order type. */
  tradeType?: number
  couponCode?: string
}

const numbers = listOf(aNumber)

const allowancesReader = listOrNothing(
  recordOf<Partial<Allowance> & { allowanceId: number }>({
    allowanceId: anId,
    ...each(aText, 'allowanceName?', 'frequency?'),
    ...each(aNumber, 'type?', 'amountLimit?', 'amountSpent?', 'percentageDiscount?', 'customerPaysFirst?'),
    ...each(aNumber, 'ordinality?', 'openHour?', 'openMinute?', 'closeHour?', 'closeMinute?'),
    ...each(numbers, 'tradeTypes?', 'validItems?', 'validMenuItemLevels?', 'invalidMenuItemLevels?'),
    ...each(numbers, 'validItemsWithoutModifiers?', 'validMealDeals?'),
    'validTimePeriods?': listOf(
      recordOf<AllowancePeriod>(each(aNumber, 'redemptionsPerPeriod', 'redemptionLimitPeriod')),
    ),
  }),
) as Reader<Allowance[]>

const nothingCovered = () => ({
  ordinality: 0,
  amountLimit: 0,
  amountSpent: 0,
  percentageDiscount: 0,
  customerPaysFirst: 0,
  tradeTypes: [],
  validItems: [],
  validMenuItemLevels: [],
  invalidMenuItemLevels: [],
  validMealDeals: [],
  validTimePeriods: [],
})

const completeAllowance = (sent: Allowance): Allowance => fillGaps({ ...sent, ...nothingCovered() }, sent)

/** Allowances that the customer's company gives towards meals. */
export class AllowanceService {
  readonly state: { byBuilding: Record<number, Allowance[]> } = reactive({ byBuilding: {} })

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => (this.state.byBuilding = {}))
  }

  /** The allowances that the customer may spend on this order. */
  getCreditAllowance(order: AllowanceQuestion): Promise<Allowance[]> {
    return this.ask('/customer/employeeAllowance', {
      requestedCompletionTime: order.requestedCompletionTime || Date.now(),
      buildingId: order.buildingId,
      storeId: order.storeId,
      // The order type 0 counts as none here.
      tradeType: order.tradeType || -1,
      couponCode: order.couponCode ?? '',
    })
  }

  async listAllowances(buildingId: number): Promise<Allowance[]> {
    const allowances = await this.ask('/customer/listAllowances', { buildingId })
    if (allowances.length) this.state.byBuilding[buildingId] = allowances
    return allowances
  }

  getBuildingAllowances(buildingId: number): Allowance[] {
    return this.state.byBuilding[buildingId] ?? []
  }

  subscribeToMealPlan(mealPlanId: number | string, active: boolean): Promise<unknown> {
    const body = { mealPlanId: Number(mealPlanId), active }
    return unlessRefused(this.use.accountBackend.post('/mealPlan/editSubscription', body))
  }

  private async ask(path: string, question: object): Promise<Allowance[]> {
    const allowances = await this.use.accountBackend.ask(path, question, allowancesReader)
    return allowances.map(completeAllowance)
  }
}

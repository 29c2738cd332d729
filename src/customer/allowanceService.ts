/*
 * Fetches what a company pays towards meals and remembers the lists by building. Both requests for
 * allowances pass their reply through `completeAllowance` before the caller gets it. Only
 * `listAllowances` fills the shared state, so `getBuildingAllowances` has something to give once
 * that call has finished, until `userLogOut` empties it.
 */
import { reactive } from 'vue'
import { listOf } from '../foundation/http/reply'
import type { Services } from '../foundation/services'
import { fillGaps } from '../foundation/values/applyDefaults'
import type { Allowance } from './allowance'

type Uses = Pick<Services, 'accountBackend' | 'events'>

/** The order that allowances are asked for. */
export interface AllowanceQuestion {
  /** Milliseconds since the epoch; now without one. */
  requestedCompletionTime?: number | null
  buildingId: number
  storeId: number
  /** The order type. */
  tradeType?: number
  couponCode?: string
}

/**
 * A function, so that each call makes new lists and no two allowances share one.
 */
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

/**
 * The later spread wins: the first argument is `sent` with the zeros and empty lists laid over it,
 * while the second still holds what the backend sent.
 */
const completeAllowance = (sent: Allowance): Allowance => fillGaps({ ...sent, ...nothingCovered() }, sent)

/** What the customer's company pays towards meals. */
export class AllowanceService {
  readonly state: { byBuilding: Record<number, Allowance[]> } = reactive({ byBuilding: {} })

  constructor(private readonly use: Uses) {
    use.events.on('userLogOut', () => (this.state.byBuilding = {}))
  }

  /** The allowances that the customer may spend on this order. */
  async getCreditAllowance(order: AllowanceQuestion): Promise<Allowance[]> {
    const reply = await this.use.accountBackend.post<Allowance[]>('/customer/employeeAllowance', {
      requestedCompletionTime: order.requestedCompletionTime || Date.now(),
      buildingId: order.buildingId,
      storeId: order.storeId,
      // The order type 0 counts as none here.
      tradeType: order.tradeType || -1,
      couponCode: order.couponCode ?? '',
    })
    return listOf(reply).map(completeAllowance)
  }

  async listAllowances(buildingId: number): Promise<Allowance[]> {
    const allowances = listOf(
      await this.use.accountBackend.post<Allowance[]>('/customer/listAllowances', { buildingId }),
    ).map(completeAllowance)
    // An empty answer goes back to the caller but leaves an earlier list for this building in
    // place.
    if (allowances.length) this.state.byBuilding[buildingId] = allowances
    return allowances
  }

  /**
   * Sends no request: a building without a stored list gives an empty one.
   */
  getBuildingAllowances(buildingId: number): Allowance[] {
    return this.state.byBuilding[buildingId] ?? []
  }

  subscribeToMealPlan(mealPlanId: number | string, active: boolean): Promise<unknown> {
    // The id may come as text: '12' goes out as 12.
    return this.use.accountBackend.post('/mealPlan/editSubscription', {
      mealPlanId: Number(mealPlanId),
      active,
    })
  }
}

declare module '../foundation/services' {
  interface Services {
    readonly allowances: AllowanceService
  }
}

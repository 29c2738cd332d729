import { shallowReactive } from 'vue'
import type { Services } from '../foundation/services'
import { anId, aNumber, aText, each, listOf, recordOf } from '../foundation/values/reader'

type Uses = Pick<Services, 'accountBackend' | 'buildings'>

/** A scheme that the customer joins with a saved card. */
export interface Subscription {
  id: number
  name: string
  description: string
  /** HTML: how it works. */
  longDescription: string
  /** Below `<imgUrl>/subscriptions/`. */
  imageFilename: string
  /** Lower-case code of the plans' prices. */
  currency: string
  subscriptionPlans: SubscriptionPlan[]
}

export interface SubscriptionPlan {
  id: number
  /** In the lowest unit. */
  costPerPayment: number
  frequencyName: string
  /** In percent. */
  savings?: number
}

const offersReader = listOf(
  recordOf<Subscription>({
    id: anId,
    ...each(aText, 'name', 'description', 'longDescription', 'imageFilename', 'currency'),
    subscriptionPlans: listOf(
      recordOf<SubscriptionPlan>({
        id: anId,
        costPerPayment: aNumber,
        frequencyName: aText,
        'savings?': aNumber,
      }),
    ),
  }),
)

/** What the buildings offer to join. */
export class SubscriptionsService {
  readonly state = shallowReactive<{ byBuilding: Readonly<Record<number, readonly Subscription[]>> }>({
    byBuilding: {},
  })

  constructor(private readonly use: Uses) {}

  /** Rejects without a value when the customer is in no building, or the backend has no list. */
  async fetchBuildingSubscriptions(): Promise<readonly Subscription[]> {
    const buildingId = this.use.buildings.getBuildingId()
    if (!buildingId) return Promise.reject()
    const reply = await this.use.accountBackend.post('/subscriptions/list', { buildingId }, offersReader)
    if (!reply) return Promise.reject()
    this.state.byBuilding = { ...this.state.byBuilding, [buildingId]: reply }
    return reply
  }

  /** As far as is known without asking. */
  buildingHasSubscriptions(): boolean {
    const buildingId = this.use.buildings.getBuildingId()
    return buildingId !== null && Boolean(this.state.byBuilding[buildingId]?.length)
  }
}

declare module '../foundation/services' {
  interface Services {
    readonly subscriptions: SubscriptionsService
  }
}

declare module '../foundation/navigation/routes' {
  interface RouteRecords {
    SelectedSubscription: Subscription
    PlanSelection: Partial<SubscriptionPlan>
  }
}

import { shallowReactive } from 'vue'
import { unlessRefused } from '../foundation/http/reply'
import type { Services } from '../foundation/services'
import type { PaymentProviderId } from '../foundation/settings/payment'
import { Busy } from '../foundation/screens/Busy'
import {
  aFlag,
  anId,
  aNumber,
  aText,
  each,
  listOf,
  listOrNothing,
  recordOf,
} from '../foundation/values/reader'
import { JoinedPlans } from './subscriptions/JoinedPlans'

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
  /** Price in the lowest unit. */
  costPerPayment: number
  frequencyName: string
  /** Percentage. */
  savings?: number
}

const offersReader = listOrNothing(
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

export interface SubscriptionSignUpReply {
  success: boolean
  /** Why the sign-up failed. */
  message?: string
  /** True: the card's bank asks the customer first, through Stripe's client or in the provider's frame. */
  requires_action?: boolean
  payment_intent_client_secret?: string
  requiresAction?: boolean
}

const signUpReader = recordOf<SubscriptionSignUpReply>({
  success: aFlag,
  ...each(aText, 'message?', 'payment_intent_client_secret?'),
  ...each(aFlag, 'requires_action?', 'requiresAction?'),
})

/** What the provider's frame has answered for a plan. */
interface SubscriptionSignUp3ds {
  configData: object
  sessionKey: string
  paymentKey: string | undefined
  storeId: number | undefined
  cardId: string
  subscriptionId: number
  subscriptionPlanId: number
}

/** What the buildings offer to join, and what the customer has joined. */
export class SubscriptionsService {
  readonly state = shallowReactive<{ byBuilding: Readonly<Record<number, readonly Subscription[]>> }>({
    byBuilding: {},
  })
  readonly joined: JoinedPlans
  /** One sign-up or cancellation at a time, whatever screen shows. */
  readonly changing = new Busy()

  constructor(private readonly use: Services) {
    this.joined = new JoinedPlans(use)
  }

  /** Rejects without a value when the customer is in no building, or the backend has no list. */
  async fetchBuildingSubscriptions(): Promise<readonly Subscription[]> {
    const buildingId = this.use.buildings.getBuildingId()
    if (!buildingId) return Promise.reject()
    const reply = await this.use.accountBackend.post('/subscriptions/list', { buildingId }, offersReader)
    this.state.byBuilding = { ...this.state.byBuilding, [buildingId]: reply }
    return reply
  }

  /** The subscriptions that are known without a request. */
  getBuildingSubscriptions(): readonly Subscription[] {
    return this.state.byBuilding[this.use.buildings.getBuildingId() ?? 0] ?? []
  }

  /** Whether any are known without a request. */
  buildingHasSubscriptions(): boolean {
    return this.getBuildingSubscriptions().length > 0
  }

  /**
   * `token`: the id of a saved card. Rejects when it isn't known how the sign-up ended, and so does
   * `signUpToSubscriptionWith3DS`.
   */
  signUpToSubscription(
    subscriptionId: number,
    subscriptionPlanId: number,
    token: string,
    paymentProvider: PaymentProviderId,
  ): Promise<SubscriptionSignUpReply> {
    return this.signUp('signUp', { subscriptionId, subscriptionPlanId, token, paymentProvider })
  }

  signUpToSubscriptionWith3DS(body: SubscriptionSignUp3ds): Promise<SubscriptionSignUpReply> {
    return this.signUp('signUpWith3DS', body)
  }

  async cancelSubscription(subscriptionId: number): Promise<void> {
    const path = '/subscriptions/cancelSubscription'
    const reply = await unlessRefused(this.use.accountBackend.post(path, { subscriptionId }))
    if (reply === null) await Promise.reject()
  }

  private signUp(path: string, body: object): Promise<SubscriptionSignUpReply> {
    return this.use.accountBackend.post(`/subscriptions/${path}`, body, signUpReader)
  }
}

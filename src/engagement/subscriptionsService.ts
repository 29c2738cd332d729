import { shallowReactive } from 'vue'
import type { Services } from '../foundation/services'
import type { PaymentProviderId } from '../foundation/settings/payment'
import { idFilterComparator } from '../foundation/values/lists'
import type { CustomerSubscription } from '../customer/customer'
import { Busy } from '../foundation/screens/busy'
import { aFlag, anId, aNumber, aText, each, listOf, recordOf } from '../foundation/values/reader'

type Uses = Pick<Services, 'accountBackend' | 'buildings' | 'customer'>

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

export interface SubscriptionSignUpReply {
  success: boolean
  /** Why not. */
  message?: string
  /** The card's bank has a question first: to Stripe's client, or in the provider's frame. */
  requires_action?: boolean
  payment_intent_client_secret?: string
  requiresAction?: boolean
}

const signUpReader = recordOf<SubscriptionSignUpReply>({
  success: aFlag,
  ...each(aText, 'message?', 'payment_intent_client_secret?'),
  ...each(aFlag, 'requires_action?', 'requiresAction?'),
})

/** What the provider's frame has brought for a plan. */
export interface SubscriptionSignUp3ds {
  configData: object
  sessionKey: string
  paymentKey: string | undefined
  storeId: number | undefined
  cardId: string
  subscriptionId: number
  subscriptionPlanId: number
}

interface State {
  byBuilding: Readonly<Record<number, readonly Subscription[]>>
  /** The backend itself has told what the customer has joined. Before that nobody pays: it may be for the second time. */
  isSure: boolean
}

/** What the buildings offer to join, and what the customer has joined. */
export class SubscriptionsService {
  readonly state = shallowReactive<State>({ byBuilding: {}, isSure: false })
  /** One sign-up or cancellation at a time, whatever screen shows. */
  readonly changing = new Busy()
  private turn = Promise.resolve()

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

  /** Without asking. */
  getBuildingSubscriptions(): readonly Subscription[] {
    return this.state.byBuilding[this.use.buildings.getBuildingId() ?? 0] ?? []
  }

  /** As far as is known without asking. */
  buildingHasSubscriptions(): boolean {
    return this.getBuildingSubscriptions().length > 0
  }

  /** Undefined: the customer hasn't joined it, as far as is known. */
  joined(subscriptionId: number): CustomerSubscription | undefined {
    return this.use.customer
      .load()
      ?.customerSubscriptions.find((one) => idFilterComparator(one.subscriptionId, subscriptionId))
  }

  /** Rejects when the backend doesn't tell. One look after the other: the latest answer counts. */
  lookAgain(): Promise<void> {
    const look = async () => {
      this.state.isSure = false
      await this.use.customer.retrieve(true)
      this.state.isSure = true
    }
    this.state.isSure = false
    const looked = this.turn.then(look)
    this.turn = looked.catch(() => {})
    return looked
  }

  /** `token`: the id of a saved card. */
  signUpToSubscription(
    subscriptionId: number,
    subscriptionPlanId: number,
    token: string,
    paymentProvider: PaymentProviderId,
  ): Promise<SubscriptionSignUpReply | null> {
    const body = { subscriptionId, subscriptionPlanId, token, paymentProvider }
    return this.use.accountBackend.post('/subscriptions/signUp', body, signUpReader)
  }

  signUpToSubscriptionWith3DS(body: SubscriptionSignUp3ds): Promise<SubscriptionSignUpReply | null> {
    return this.use.accountBackend.post('/subscriptions/signUpWith3DS', body, signUpReader)
  }

  async cancelSubscription(subscriptionId: number): Promise<void> {
    const reply = await this.use.accountBackend.post('/subscriptions/cancelSubscription', { subscriptionId })
    if (reply === null) await Promise.reject()
  }
}

declare module '../foundation/services' {
  interface Services {
    readonly subscriptions: SubscriptionsService
  }
}

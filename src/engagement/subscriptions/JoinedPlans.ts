import { shallowReactive } from 'vue'
import type { CustomerSubscription } from '../../customer/customer'
import type { Services } from '../../foundation/services'
import { idFilterComparator } from '../../foundation/values/lists'

const isOf = (id: number) => (one: CustomerSubscription) => idFilterComparator(one.subscriptionId, id)

/** What the customer has joined. */
export class JoinedPlans {
  private readonly state = shallowReactive({
    isSure: false,
    /** Plans joined in this run that the customer's record doesn't have yet. */
    paid: [] as readonly CustomerSubscription[],
  })
  private turn = Promise.resolve()

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => (this.state.paid = []))
  }

  /** Whether the backend itself has named the plans. Until then, nobody can join: they might pay twice. */
  get isSure(): boolean {
    return this.state.isSure
  }

  /** The plan that the customer has joined, as far as is known. */
  find(subscriptionId: number): CustomerSubscription | undefined {
    const known = this.use.customer.load()?.customerSubscriptions ?? []
    return [...known, ...this.state.paid].find(isOf(subscriptionId))
  }

  /** Adds a plan that was just paid. */
  add(joined: CustomerSubscription): void {
    if (!this.find(joined.subscriptionId)) this.state.paid = [...this.state.paid, joined]
  }

  async remove(subscriptionId: number): Promise<void> {
    const { customer } = this.use
    const without = (all: readonly CustomerSubscription[]) => all.filter((one) => !isOf(subscriptionId)(one))
    this.state.paid = without(this.state.paid)
    const left = without(customer.load()?.customerSubscriptions ?? [])
    // Even if the phone can't store it, the screen shows it.
    await customer.change({ customerSubscriptions: left }).catch(() => {})
  }

  /** Asks the backend what the customer has joined, one request after the other. Rejects without an answer. */
  lookAgain(): Promise<void> {
    const look = async () => {
      this.state.isSure = false
      const customer = await this.use.customer.retrieve(true)
      const isMissing = (one: CustomerSubscription) =>
        !customer?.customerSubscriptions.some(isOf(one.subscriptionId))
      Object.assign(this.state, { isSure: true, paid: this.state.paid.filter(isMissing) })
    }
    this.state.isSure = false
    const looked = this.turn.then(look)
    this.turn = looked.catch(() => {})
    return looked
  }
}

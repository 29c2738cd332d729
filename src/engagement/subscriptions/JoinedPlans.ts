import { shallowReactive } from 'vue'
import type { CustomerSubscription } from '../../customer/customer'
import type { Services } from '../../foundation/services'
import { idFilterComparator } from '../../foundation/values/lists'

type Uses = Pick<Services, 'customer' | 'events'>

const isOf = (id: number) => (one: CustomerSubscription) => idFilterComparator(one.subscriptionId, id)

/** What the customer has joined. */
export class JoinedPlans {
  private readonly state = shallowReactive({
    isSure: false,
    /** Joined in this run, and missing in the record: it may follow later. */
    paid: [] as readonly CustomerSubscription[],
  })
  private turn = Promise.resolve()

  constructor(private readonly use: Uses) {
    use.events.on('userLogOut', () => (this.state.paid = []))
  }

  /** Whether the backend itself has named the plans. Before that nobody pays: it may be for the second time. */
  get isSure(): boolean {
    return this.state.isSure
  }

  /** The plan that the customer has joined, as far as is known. */
  find(subscriptionId: number): CustomerSubscription | undefined {
    const known = this.use.customer.load()?.customerSubscriptions ?? []
    return [...known, ...this.state.paid].find(isOf(subscriptionId))
  }

  /** Takes in a plan that is paid. */
  add(joined: CustomerSubscription): void {
    if (!this.find(joined.subscriptionId)) this.state.paid = [...this.state.paid, joined]
  }

  async remove(subscriptionId: number): Promise<void> {
    const { customer } = this.use
    const without = (all: readonly CustomerSubscription[]) => all.filter((one) => !isOf(subscriptionId)(one))
    this.state.paid = without(this.state.paid)
    const left = without(customer.load()?.customerSubscriptions ?? [])
    // A phone that can't keep it shows it all the same.
    await customer.change({ customerSubscriptions: left }).catch(() => {})
  }

  /** Rejects when the backend doesn't tell. One look after the other, so that the latest answer counts. */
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

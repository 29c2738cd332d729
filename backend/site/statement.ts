import type { Account } from './accounts'

/** A sum that a card, a phone's wallet or a gift card has paid. */
interface Payment {
  id: string
  customerId: number
  /** Such as `visa 4242`. */
  by: string
  /** In the lowest unit; below 0 it went back. */
  amount: number
  currency: string
  /** What was bought. */
  what: string
}

/** What banks tell their customers: whoever was charged twice sees it here. */
export class Statement {
  /** The newest first. */
  readonly payments: Payment[] = []

  add({ customer }: Pick<Account, 'customer'>, payment: Omit<Payment, 'customerId'>): void {
    this.payments.unshift({ customerId: customer.id, ...payment })
  }

  giveBack(id: string | undefined, amount: number): void {
    const payment = this.payments.find((one) => one.id === id)
    if (payment && amount > 0) this.payments.unshift({ ...payment, amount: -amount })
  }
}

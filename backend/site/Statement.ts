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
  /** Who pays, by the names of payments that an order may still take. */
  private readonly reserved = new Map<string, string>()

  add({ customer }: Pick<Account, 'customer'>, payment: Omit<Payment, 'customerId'>): void {
    this.payments.unshift({ customerId: customer.id, ...payment })
  }

  /** For something that isn't bought yet. Gives the payment's name. */
  reserve(by: string): string {
    const id = `res_${crypto.randomUUID()}`
    this.reserved.set(id, by)
    return id
  }

  /** It is bought now, and costs this much. */
  take(account: Account, id: string, payment: Pick<Payment, 'amount' | 'currency' | 'what'>): void {
    const by = this.reserved.get(id)
    this.reserved.delete(id)
    if (by) this.add(account, { id, by, ...payment })
  }

  giveBack(id: string | undefined, amount: number): void {
    const payment = this.payments.find((one) => one.id === id)
    if (payment && amount > 0) this.payments.unshift({ ...payment, amount: -amount })
  }
}

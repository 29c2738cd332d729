import type { Account } from './accounts'

/** A sum that a card, a phone's wallet or a gift card has paid. */
interface Payment {
  id: string
  customerId: number
  /** Name of the card or wallet, such as `visa 4242`. */
  by: string
  /** Amount in the lowest unit; below 0 it went back. */
  amount: number
  currency: string
  /** Name of what was bought. */
  what: string
}

/** The statements of banks, which show whether somebody was charged twice. */
export class Statement {
  /** Payments, the newest first. */
  readonly payments: Payment[] = []
  /** Names of cards, by the reservations that an order may still take. */
  private readonly reserved = new Map<string, string>()

  add({ customer }: Pick<Account, 'customer'>, payment: Omit<Payment, 'customerId'>): void {
    this.payments.unshift({ customerId: customer.id, ...payment })
  }

  /** Reserves money for something that isn't bought yet. The result is the reservation's id. */
  reserve(by: string): string {
    const id = `res_${crypto.randomUUID()}`
    this.reserved.set(id, by)
    return id
  }

  /** Takes reserved money: the purchase is made now, and costs this much. */
  take(account: Account, id: string, payment: Pick<Payment, 'amount' | 'currency' | 'what'>): void {
    const by = this.reserved.get(id)
    this.reserved.delete(id)
    if (by) this.add(account, { id, by, ...payment })
  }

  giveBack(id: string | undefined, amount: number): void {
    // Razorpay's payments have names of their own.
    const payment = this.payments.find((one) => one.id === id?.replace(/^pay-/, ''))
    if (payment && amount > 0) this.payments.unshift({ ...payment, amount: -amount })
  }
}

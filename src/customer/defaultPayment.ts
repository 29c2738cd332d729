import { reactive } from 'vue'
import type { Services } from '../foundation/services'
import { AccountChanged } from './accountBackend'

type Uses = Pick<Services, 'accountBackend' | 'events'>

/** How the customer usually pays: a saved card's id, `applePay`, `googlePay` or `paypal`; empty for none. */
export class DefaultPaymentService {
  readonly state = reactive({ defaultPayment: '' })

  constructor(private readonly use: Uses) {
    use.events.on('userLogOut', () => (this.state.defaultPayment = ''))
  }

  getDefaultPaymentStored(): string {
    return this.state.defaultPayment
  }

  /** Rejects when there is none, too. */
  async getDefaultPaymentFromApi(): Promise<string> {
    try {
      const reply = await this.use.accountBackend.cached<string | number | object>(
        '/customer/getDefaultPaymentMethod',
      )
      // An empty body arrives as a record.
      if (!reply || typeof reply === 'object') return await Promise.reject('error')
      this.state.defaultPayment = String(reply)
      return this.state.defaultPayment
    } catch (error) {
      this.putBack('', error)
      throw error
    }
  }

  /** Shows the choice at once. What the backend doesn't take is put back. */
  async updateDefaultPayment(paymentMethodId: string | number): Promise<unknown> {
    if (!paymentMethodId) return Promise.reject('error')
    const before = this.state.defaultPayment
    this.state.defaultPayment = String(paymentMethodId)
    try {
      const body = { paymentMethodId }
      const reply = await this.use.accountBackend.post('/customer/updateDefaultPaymentMethod', body)
      return reply || (await Promise.reject('error'))
    } catch (error) {
      this.putBack(before, error)
      throw error
    }
  }

  private putBack(defaultPayment: string, error: unknown): void {
    // The next customer's choice is none of this one's business.
    if (!(error instanceof AccountChanged)) this.state.defaultPayment = defaultPayment
  }
}

declare module '../foundation/services' {
  interface Services {
    readonly defaultPayment: DefaultPaymentService
  }
}

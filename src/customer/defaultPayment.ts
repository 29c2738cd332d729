import { reactive } from 'vue'
import type { Services } from '../foundation/services'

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

  async getDefaultPaymentFromApi(): Promise<string> {
    const answer = this.use.accountBackend.cached<string | number>('/customer/getDefaultPaymentMethod')
    const reply = await answer.catch((error: unknown) => {
      this.state.defaultPayment = ''
      throw error
    })
    // Without a reply text there is none: an empty body arrives as a record.
    this.state.defaultPayment = reply && typeof reply !== 'object' ? String(reply) : ''
    return this.state.defaultPayment || Promise.reject('error')
  }

  /** Shows the choice at once. What the backend doesn't take is put back. */
  async updateDefaultPayment(paymentMethodId: string | number): Promise<unknown> {
    if (!paymentMethodId) return Promise.reject('error')
    const before = this.state.defaultPayment
    const chosen = String(paymentMethodId)
    this.state.defaultPayment = chosen
    try {
      const reply = await this.use.accountBackend.post('/customer/updateDefaultPaymentMethod', {
        paymentMethodId,
      })
      return reply || (await Promise.reject('error'))
    } catch (error) {
      if (this.state.defaultPayment === chosen) this.state.defaultPayment = before
      throw error
    }
  }
}

declare module '../foundation/services' {
  interface Services {
    readonly defaultPayment: DefaultPaymentService
  }
}

import { reactive } from 'vue'
import { ifRefused } from '../foundation/http/AccountChanged'
import { unlessRefused } from '../foundation/http/reply'
import type { Services } from '../foundation/services'
import { aWord, orNothing } from '../foundation/values/reader'

/** The customer's usual way to pay: a saved card's id, `applePay`, `googlePay` or `paypal`; empty for none. */
export class DefaultPaymentService {
  readonly state = reactive({ defaultPayment: '' })
  /** The choice that the backend has saved. */
  private saved = ''
  private lastChoice = ''
  /** The choice that was sent last. The next one waits for it: if two crossed, the backend would keep the wrong one. */
  private sent: Promise<unknown> = Promise.resolve()

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => {
      this.keep('')
      this.lastChoice = ''
    })
  }

  getDefaultPaymentStored(): string {
    return this.state.defaultPayment
  }

  /** Asks for the choice. Rejects also when there is none. */
  async getDefaultPaymentFromApi(): Promise<string> {
    this.keep(await ifRefused(this.ask(), () => this.keep('')))
    return this.saved
  }

  /** Shows the choice at once. One that the backend refuses is taken back, unless something else was chosen since. */
  async updateDefaultPayment(paymentMethodId: string | number): Promise<unknown> {
    if (!paymentMethodId) return Promise.reject('error')
    const choice = String(paymentMethodId)
    this.state.defaultPayment = this.lastChoice = choice
    const path = '/customer/updateDefaultPaymentMethod'
    const send = () => unlessRefused(this.use.accountBackend.post(path, { paymentMethodId }))
    const answer = this.sent.then(send, send)
    this.sent = answer
    try {
      const reply = await answer
      if (!reply) return await Promise.reject('error')
      this.saved = choice
      return reply
    } finally {
      if (this.lastChoice === choice) this.state.defaultPayment = this.saved
    }
  }

  private async ask(): Promise<string> {
    const path = '/customer/getDefaultPaymentMethod'
    return (await this.use.accountBackend.cached(path, orNothing(aWord))) || Promise.reject('error')
  }

  private keep(defaultPayment: string): void {
    this.state.defaultPayment = this.saved = defaultPayment
  }
}

import type { AdyenKit, AdyenMethods, PaymentKits, RazorpayKit, WorldlineKit } from '../platform'

/** The plugins of a phone whose person a test decides. */
export class ScriptedKits implements PaymentKits {
  /** What the customer can pay with; null: the kit can't tell. */
  methods: AdyenMethods | null = { paymentMethods: [] }
  /** What each was opened with. */
  readonly opened: Record<string, unknown>[] = []
  readonly returned: string[] = []
  /** False: the build has none. */
  available = true
  private tell: (answer: never) => void = () => {}

  get adyen(): AdyenKit | null {
    return this.installed({
      getPaymentMethods: () => (this.methods ? Promise.resolve(this.methods) : Promise.reject(new Error())),
      startPayment: (setUp) => this.open(setUp),
      handleReturn: (address) => void this.returned.push(address),
    })
  }

  get worldline(): WorldlineKit | null {
    return this.installed({ open: (request) => this.open(request) })
  }

  get razorpay(): RazorpayKit | null {
    return this.installed({ open: (options) => this.open(options) })
  }

  /** The plugin that was opened last says how it went. */
  answer(answer: unknown): void {
    this.tell(answer as never)
  }

  private installed<Kit>(kit: Kit): Kit | null {
    return this.available ? kit : null
  }

  private open<Answer>(setUp: object): Promise<Answer> {
    this.opened.push({ ...setUp })
    return new Promise<Answer>((resolve) => (this.tell = resolve))
  }
}

import type { Services } from '../../foundation/services'
import type { PaymentProviderId } from '../../foundation/settings/payment'
import { KeptList } from '../../foundation/storage/KeptList'
import { aText } from '../../foundation/values/reader'
import type { PaymentKeys } from '../hosted/PaymentWait'
import type { Purchase } from '../purchase/purchase'

/** Money that somebody was asked for before the app sent the order. */
interface OrderPayment {
  storeId: number
  /** Customer who pays: others who use the phone get nothing of it. */
  ownerId?: number
  provider: PaymentProviderId
  /** Amount in the lowest unit. */
  amount: number
  time: number
  /** True for a gift card, which pays a part of the order. Its basket knows what it has paid. */
  isGiftCard?: boolean
  /** Keys by which its end can be found. Without them, nobody can tell. */
  keys?: PaymentKeys
}

const DAY = 86_400_000

const isPayment = (entry: Partial<OrderPayment> | null): entry is OrderPayment =>
  [entry?.storeId, entry?.amount, entry?.time].every((value) => typeof value === 'number') &&
  (!entry?.keys || aText.read(entry.keys.reference) !== undefined)

/**
 * Remembers payments whose order wasn't sent, also when the app is killed: nobody pays twice for one lunch. Only the
 * last payment of each outlet counts.
 */
export class OrderPaymentsService {
  private readonly kept: KeptList<OrderPayment>

  constructor(private readonly use: Services) {
    this.kept = new KeptList(use, 'orderPayments', (stored) =>
      Array.isArray(stored) ? stored.filter(isPayment) : [],
    )
  }

  /** Notes a payment. On a phone that can't keep it, people still pay. */
  async note(
    { amount, isGiftCard, store }: Pick<Purchase, 'amount' | 'store'> & Pick<OrderPayment, 'isGiftCard'>,
    keys?: PaymentKeys,
  ): Promise<void> {
    if (!store) return
    const payment = {
      storeId: store.id,
      ownerId: this.owner,
      provider: this.provider,
      amount,
      time: Date.now(),
      isGiftCard,
      keys,
    }
    await this.kept.change((all) => [...all.filter(this.isOther(store.id)), payment]).catch(() => {})
  }

  /** Forgets a payment that has ended, or whose order remembers it from now on. */
  async forget(storeId: number | undefined): Promise<void> {
    const isOther = this.isOther(storeId)
    await this.kept.change((all) => (all.every(isOther) ? all : all.filter(isOther))).catch(() => {})
  }

  /** The payment that is left at an outlet. `now`: by the phone's clock. */
  async left(storeId: number | undefined, now: number): Promise<OrderPayment | undefined> {
    await this.kept.read()
    const isOther = this.isOther(storeId)
    return this.kept.entries.find(
      (payment) => !isOther(payment) && payment.provider === this.provider && now - payment.time < DAY,
    )
  }

  private get owner(): number | undefined {
    return this.use.customer.load()?.id
  }

  private get provider(): PaymentProviderId {
    return this.use.paymentProvider.state.selectedPaymentProvider
  }

  private isOther(storeId: number | undefined): (payment: OrderPayment) => boolean {
    const { owner } = this
    return (payment) => payment.storeId !== storeId || payment.ownerId !== owner
  }
}

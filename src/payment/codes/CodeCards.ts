import { shallowReactive } from 'vue'
import { openLate } from '../../foundation/screens/fetchWindow'
import type { Lifetime } from '../../foundation/screens/lifetime'
import type { Services } from '../../foundation/services'
import { paymentProviders } from '../../foundation/settings/payment'
import { idFilterComparator } from '../../foundation/values/lists'
import type { SavedCard } from '../cards/savedCard'
import { cardProviderOf } from '../cards/savedCardsService'
import { cardMethod } from '../methods/paymentMethods'

type Uses = Pick<
  Services,
  | 'actions'
  | 'customer'
  | 'defaultPayment'
  | 'notices'
  | 'paymentProvider'
  | 'platform'
  | 'savedCards'
  | 'texts'
>

/** The saved card with which a till charges whoever shows their code there, unless they pay in the app. */
export class CodeCards {
  private readonly state = shallowReactive({ chosen: '' })

  constructor(private readonly use: Uses) {}

  get all(): readonly SavedCard[] {
    const { paymentProvider, savedCards } = this.use
    return savedCards.state[cardProviderOf(paymentProviders[paymentProvider.state.selectedPaymentProvider])]
  }

  get paysInApp(): boolean {
    return this.use.customer.load()?.payWithAppOnDevice ?? false
  }

  /** The one that was chosen here, else the customer's default, else the first. */
  get card(): SavedCard | undefined {
    const wanted = [this.state.chosen, this.use.defaultPayment.getDefaultPaymentStored()]
    const named = wanted.map((id) => this.all.find((card) => idFilterComparator(card.id, id)))
    return named.find(Boolean) ?? this.all[0]
  }

  payInApp(payWithAppOnDevice: boolean): void {
    const { actions, customer } = this.use
    actions.record('customer pay with app on device change', { payWithAppOnDevice })
    customer.updateSecondaryAttribute({ payWithAppOnDevice }).catch(() => {})
  }

  async choose(life: Lifetime): Promise<void> {
    const { defaultPayment, texts } = this.use
    const window = {
      title: texts.t('SELECT_PAYMENT_METHOD'),
      methods: this.all.map((card) => cardMethod(texts, card)),
      chosen: String(this.card?.id),
    }
    const chosen = await openLate(this.use, life, () => import('../methods/MethodSheet.vue'), window)
    if (!chosen) return
    this.state.chosen = chosen
    defaultPayment.updateDefaultPayment(chosen).catch(() => {})
  }
}

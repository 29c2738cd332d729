/*
 * Settles which saved card goes with the code that a customer shows at a till, and whether they
 * pay in the app instead. The cards and the default are read from the shared services at each
 * access, while a choice made here is held in reactive state and comes before the default.
 * Choosing also updates the stored default, so other screens can follow it.
 */
import { shallowReactive } from 'vue'
import { openLate } from '../../foundation/screens/fetchLate'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { idFilterComparator } from '../../foundation/values/lists'
import type { SavedCard } from '../cards/savedCard'
import { cardsToPay, usualCard } from '../cards/usualCard'
import { cardMethod } from '../methods/paymentMethods'

/** The saved card with which a till charges whoever shows their code there, unless they pay in the app. */
export class CodeCards {
  private readonly state = shallowReactive({ chosen: '' })

  constructor(private readonly use: Services) {}

  get all(): readonly SavedCard[] {
    return cardsToPay(this.use)
  }

  get paysInApp(): boolean {
    return this.use.customer.load()?.payWithAppOnDevice ?? false
  }

  /** The card that was chosen here, else the customer's default, else the first. */
  get card(): SavedCard | null {
    // A chosen card that has since left the list is no longer found, and the usual card takes its
    // place.
    return this.all.find(({ id }) => idFilterComparator(id, this.state.chosen)) ?? usualCard(this.use)
  }

  payInApp(payWithAppOnDevice: boolean): void {
    const { actions, customer } = this.use
    actions.record('customer pay with app on device change', { payWithAppOnDevice })
    // A failure is dropped silently; the caller doesn't learn of it.
    customer.updateSecondaryAttribute({ payWithAppOnDevice }).catch(() => {})
  }

  async choose(life: Lifetime): Promise<void> {
    const { defaultPayment, texts } = this.use
    const props = {
      title: texts.t('SELECT_PAYMENT_METHOD'),
      methods: this.all.map((card) => cardMethod(texts, card)),
      chosen: String(this.card?.id),
    }
    // Ids may be numbers, so the sheet is given the current one as text. Closing it without a
    // choice changes nothing.
    const chosen = await openLate(this.use, life, () => import('../methods/MethodSheet.vue'), props)
    if (!chosen) return
    // Set before the default is sent off, so the choice holds here even if that update fails.
    this.state.chosen = chosen
    defaultPayment.updateDefaultPayment(chosen).catch(() => {})
  }
}

import { shallowReactive } from 'vue'
import { Busy } from '../../foundation/screens/Busy'
import { openLate } from '../../foundation/screens/fetchLate'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import type { CheckedReferences, ReferenceField } from '../../customer/orderReferences'
import type { VoucherScreen } from './voucherScreen'
import { referenceRows } from './referenceRows'

/** Names the account of an institution that pays the order. */
export class ReferencesCtrl {
  readonly state
  private readonly checking = new Busy()

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly screen: VoucherScreen,
  ) {
    this.state = shallowReactive({
      entered: screen.order.references,
      /** What the backend says of the references; null: it wasn't asked since their last change. */
      checked: null as CheckedReferences | null,
    })
  }

  /** Whether the store still wants references. Whoever changes an order has named them before. */
  get areMissing(): boolean {
    const { order, store } = this.screen
    const isEdited = this.use.cart.state.editOrderDetails !== null
    return !!store.showSpecialReferencesCheckout && !isEdited && !order.references.operatingUnit
  }

  /** The references that the order carries, as people read them. */
  get text(): string {
    const { texts } = this.use
    const { references } = this.screen.order
    const filled = referenceRows.filter(({ field }) => references[field])
    return filled.map(({ field, label }) => `${texts.t(label)}: ${references[field]}`).join(', ')
  }

  get isBusy(): boolean {
    return this.checking.now
  }

  get areValid(): boolean {
    return this.state.checked?.allFieldsMatched ?? false
  }

  async open(): Promise<void> {
    Object.assign(this.state, { entered: this.screen.order.references, checked: null })
    await openLate(this.use, this.life, () => import('./ReferencesSheet.vue'), { references: this })
  }

  enter(field: ReferenceField, text: string): void {
    Object.assign(this.state, { entered: { ...this.state.entered, [field]: text }, checked: null })
  }

  async check(): Promise<void> {
    const { notices, rewards, texts } = this.use
    const { entered } = this.state
    const missing = referenceRows.find(({ field, isRequired }) => isRequired && !entered[field])
    if (missing) {
      const request = texts.t('PLEASE_ENTER_THE__FIELD_', {
        field: texts.title(missing.label),
      })
      await notices.alert(request, request)
      return
    }
    try {
      const checked = await this.checking.run(() => rewards.validateOrderReferences(entered))
      if (checked && entered === this.state.entered) this.state.checked = checked
    } catch {
      await notices.alert(texts.t('THERE_WAS_AN_ERROR_PLEASE_TRY_AGAIN'), texts.t('ERROR'))
    }
  }

  /** The order carries what was checked, and the account pays. */
  save(): void {
    const { checked, entered } = this.state
    const { order, tenders } = this.screen
    order.references = entered
    const [account] = checked?.validatedAllowances ?? []
    if (account) tenders.payBy(account.allowanceId)
  }
}

import { PlannedOrder } from '../payment/orders/PlannedOrder'
import type { Services } from '../foundation/services'
import { validateGenericPhone } from '../foundation/values/validation'
import { isOrderingAllowed } from '../buildings/isOrderingAllowed'
import { missingStep } from '../ordering/checks/missingStep'
import { needsPhone } from '../ordering/request/orderKind'
import type { NextStep } from '../payment/orders/orderScreen'
import type { ExpressCtrl } from './ExpressCtrl'

/** What is special about paying for an order that people know. */
export class ExpressOrder extends PlannedOrder {
  readonly kind = 'express checkout'
  private readonly cartId

  constructor(
    use: Services,
    private readonly express: ExpressCtrl,
  ) {
    super(use, express)
    this.cartId = use.cart.state.cartId
  }

  /** Whatever is missing is chosen at the checkout. */
  get step(): NextStep | null {
    const { express, use } = this
    const { methods, place, prices, time } = express
    const { session, texts } = use
    // Some sites let guests look, but not order.
    if (!isOrderingAllowed(use))
      return { text: texts.t('LOGIN_TO_CONTINUE'), run: () => session.continueToLogin() }
    const missing = missingStep(use, {
      place,
      time,
      isOverLimit: prices.state.isOverLimit,
      lacks: {
        phone: !this.isPhoneKnown,
        references: !!this.store.showSpecialReferencesCheckout,
        guest: session.state.isKioskTablet,
        method: methods.isOpen && !methods.chosen,
      },
    })
    return missing && { text: missing.text, run: () => express.goOn() }
  }

  /** Also blocked once the cart holds another order: the payment may outlast its sheet. */
  override get blocked(): object | null {
    return this.use.cart.state.cartId === this.cartId ? super.blocked : { isOtherCart: true }
  }

  override dropSoldOut(): boolean {
    const isChanged = super.dropSoldOut()
    this.leaveIfEmpty()
    return isChanged
  }

  override async mayOrder(): Promise<boolean> {
    const mayOrder = await super.mayOrder()
    // People may have declined every dish because of an allergy.
    this.leaveIfEmpty()
    return mayOrder
  }

  override reprice(): void {
    if (!this.express.sheet.ended) super.reprice()
  }

  protected hasPhone(): Promise<boolean> {
    return Promise.resolve(this.isPhoneKnown)
  }

  private leaveIfEmpty(): void {
    if (!this.use.cart.state.lines.length) this.express.leave()
  }

  private get isPhoneKnown(): boolean {
    const phone = this.use.customer.load()?.phone ?? ''
    return !needsPhone(this.store, this.order) || validateGenericPhone(phone)
  }
}

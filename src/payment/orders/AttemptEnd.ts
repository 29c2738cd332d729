import type { Services } from '../../foundation/services'
import { wordsIn } from '../../foundation/http/reply'
import { capitalizeFirstLetter } from '../../foundation/values/text'
import { endLabel } from './attemptLabels'
import { finishOrder } from './finishOrder'
import type { FrozenOrder } from './freezeOrder'
import type { PlacedOrder } from './orderScreen'
import type { Refusal } from './outcome'
import type { Payer } from './Payer'

/** The end of a press of pay, as people and their basket notice it. */
export class AttemptEnd {
  constructor(
    private readonly use: Services,
    private readonly payer: Payer,
    private readonly order: FrozenOrder,
    /** Lets people press again. */
    private readonly release: () => void,
  ) {}

  complete(placed: PlacedOrder): void {
    const { order, payer, use } = this
    this.log('successful')
    use.healthData.storeAppleHealthCalorieData(order.cart.calories)
    void use.orderPayments.forget(payer.store.id)
    finishOrder(use, order, placed)
    if (!payer.life.ended) payer.screen.showOrder(placed)
    else if (placed && typeof placed === 'object') this.tellCreated(placed)
  }

  /** Tells a refusal in the backend's own words. `uuid`: the name under which the order was refused. */
  refuse({ isAsked, refusal, title }: Refusal, uuid: string): void {
    const { order, use } = this
    this.log('unsuccessful', { message: isAsked ? 'requires_action' : refusal }, !isAsked)
    use.sentOrder.forget(uuid)
    use.cart.refuse(order.cartId, uuid)
    void this.refreshOffer(this.giveUp(refusal, title))
  }

  /**
   * Tells that nobody knows of the order, which is still remembered: should it come after all, the next press finds it.
   */
  fail(reason: unknown): void {
    const { texts } = this.use
    const words = wordsIn(reason)
    this.log('error', { error: words ?? '' })
    if (words)
      void this.giveUp(texts.t('THERE_WAS_AN_ERROR_PROCESSING_YOUR_ORDER') + texts.t('FULL_STOP') + words)
    else void this.giveUp(texts.t('NOBODY_HAS_ANSWERED___'), texts.t('NO_ANSWER_YET'))
  }

  tellCreated(trade?: { id: number | string }): void {
    const { notices, texts } = this.use
    const message = texts.t('THANK_YOU_FOR_ORDERING_YOUR_ORDER_ID_IS__ID_', { id: trade?.id })
    void notices.alert(message, texts.t('ORDER_CREATED'))
  }

  log(end: string, data: object = {}, isError = end !== 'successful'): void {
    this.use.actions.record(endLabel(this.payer, end), data, end !== 'successful', isError)
  }

  /** Leaves everything as it was, and priced afresh. Resolves once people have read why. */
  private giveUp(message: string, title = this.use.texts.t('ORDER_UNSUCCESSFUL')): Promise<void> {
    const { notices, texts } = this.use
    const isRead = notices.alert(
      message || texts.t('THERE_WAS_AN_ERROR_PROCESSING_YOUR_ORDER'),
      capitalizeFirstLetter(title),
    )
    this.release()
    if (!this.payer.life.ended) this.payer.reprice()
    return isRead
  }

  /**
   * Asks again for dishes, cards and credit: they may have gone while the screen was open. What has sold out leaves the
   * basket as soon as the refusal was read, and the next press isn't refused for it again.
   */
  private async refreshOffer(isRead: Promise<void>): Promise<void> {
    const { order, payer } = this
    const { cart, menus, modifiers, savedCards } = this.use
    const { id } = payer.store
    savedCards.refreshAll().catch(() => {})
    if (!payer.life.ended) void payer.screen.tenders.open()
    await Promise.allSettled([isRead, menus.refresh(id), modifiers.retrieveModifierClasses(id)])
    const isOpen = !payer.life.ended && !payer.paying && cart.state.cartId === order.cartId
    if (isOpen) payer.screen.dropSoldOut?.()
  }
}

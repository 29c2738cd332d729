import type { Services } from '../../foundation/services'
import type { Trade } from '../records/trade'
import { getStage } from './stage'

const notices = {
  cancelledByCourier: { title: 'ORDER_CANCELLED', message: 'THIS_ORDER_HAS_BEEN_CANCELLED' },
  onHold: { title: 'ORDER_ON_HOLD', message: 'DELIVERY_IS_CHANGING_DRIVERS___' },
  expired: { title: 'ORDER_EXPIRED', message: 'YOUR_DELIVERY_HAS_EXPIRED___' },
  cancelled: { title: 'ORDER_CANCELLED', message: 'YOUR_DELIVERY_HAS_BEEN_CANCELLED___' },
} as const

/** What a courier's job has to tell the customer. */
export type DeliveryNotice = keyof typeof notices

/** Tells the customer once, however many screens show the order, and however often it is read again. */
export class DeliveryNoticeService {
  private readonly told = new Map<number, DeliveryNotice | undefined>()

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => this.told.clear())
  }

  tell(trade: Trade): void {
    const { notice } = getStage(trade)
    if (notice && notice !== this.told.get(trade.id)) {
      const { texts } = this.use
      void this.use.notices.alert(texts.t(notices[notice].message), texts.t(notices[notice].title))
    }
    this.told.set(trade.id, notice)
  }
}

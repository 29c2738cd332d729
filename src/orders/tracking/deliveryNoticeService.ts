import type { Services } from '../../foundation/services'
import type { Trade } from '../records/trade'
import { getStage } from './stage'

/** In English for everybody. */
const notices = {
  cancelledByCourier: { title: 'Order Cancelled', message: 'This order has been cancelled.' },
  onHold: {
    title: 'Order On Hold',
    message: "This order's delivery is changing drivers. It should resume momentarily.",
  },
  expired: {
    title: 'Order Expired',
    message: 'Unfortunately, your delivery has expired. You will be refunded. Please try again later.',
  },
  cancelled: { title: 'Order Cancelled', message: 'Your delivery has been cancelled. Please try later.' },
} as const

/** What a courier's job has to tell the customer. */
export type DeliveryNotice = keyof typeof notices

/** Tells the customer once, however many screens show the order, and however often it is read again. */
export class DeliveryNoticeService {
  private readonly told = new Map<number, DeliveryNotice | undefined>()

  constructor(private readonly use: Pick<Services, 'events' | 'notices'>) {
    use.events.on('userLogOut', () => this.told.clear())
  }

  tell(trade: Trade): void {
    const { notice } = getStage(trade)
    if (notice && notice !== this.told.get(trade.id))
      void this.use.notices.alert(notices[notice].message, notices[notice].title)
    this.told.set(trade.id, notice)
  }
}

declare module '../../foundation/services' {
  interface Services {
    readonly deliveryNotices: DeliveryNoticeService
  }
}

import type { Services } from '../../foundation/services'
import type { EventOrder, OrderDetail, TradeRequest } from '../request/tradeRequest'
import { completeReply, type OrderReply, type ReceivedOrderReply } from '../../orders/tracking/orderReply'
import { sentRequest, type SentTradeRequest } from './sentRequest'
import type { TradeResponse, WaitingTrade } from './tradeResponse'

/** The one way out for orders. They don't queue up here: a second one is refused until the first has ended. */
export class OrderSendingService {
  private isSending = false

  constructor(private readonly use: Services) {}

  /**
   * Places an order, or queues it on the phone while there is no network; `totalPrice` is what it then shows. Resolves
   * also with a refusal. Rejects with what the backend said; with false when the phone can't promise to keep the order.
   */
  addOrder(request: TradeRequest, totalPrice: number): Promise<TradeResponse> {
    return this.alone(async () => {
      const { quantityChanges } = this.use
      const reported = [...quantityChanges.getQuantityChangeMap()]
      const order = { ...sentRequest(request), quantityChangeMap: reported }
      const reply = this.isOffline ? await this.queue(order, totalPrice) : await this.place(order)
      // The next basket may have been begun meanwhile.
      const isNew = (change: (typeof reported)[number]) => !reported.includes(change)
      if (reply.successful)
        quantityChanges.setQuantityChangeMap(quantityChanges.getQuantityChangeMap().filter(isNew))
      return reply
    })
  }

  /** Keeps an order that is paid after the event. */
  saveHospitalityOrder(request: EventOrder): Promise<{ success?: boolean } & OrderReply> {
    const orderJson = sentRequest(request)
    return this.alone(async () =>
      completeReply(
        await this.use.accountBackend.post<ReceivedOrderReply>('/hospitality/saveOrder', { orderJson }),
      ),
    )
  }

  /** Changes a saved event order; without a request, cancels it. */
  editHospitalitySavedOrder(
    orderId: number,
    request: EventOrder | null,
  ): Promise<{ success?: boolean; message?: string } | null> {
    const orderJson = request && sentRequest(request)
    const body = { orderId, deleteOrder: !request, orderJson }
    return this.use.accountBackend.post('/hospitality/editOrder', body)
  }

  /** Tells the backend of an order that it will place once the payment provider confirms. */
  saveOrderDetail(detail: OrderDetail): Promise<unknown> {
    return this.use.accountBackend.post('/trade/saveOrderDetail', sentRequest(detail))
  }

  private get isOffline(): boolean {
    const { connection, platform } = this.use
    return connection.isOffline || !platform.network.isOnline()
  }

  private async alone<Reply>(send: () => Promise<Reply>): Promise<Reply> {
    if (this.isSending) return Promise.reject('Another order is already being submitted')
    this.isSending = true
    try {
      return await send()
    } finally {
      this.isSending = false
    }
  }

  private async place(order: SentTradeRequest): Promise<OrderReply> {
    return completeReply(await this.use.accountBackend.post<ReceivedOrderReply>('/trade/add', order))
  }

  private async queue(order: SentTradeRequest, totalPrice: number): Promise<TradeResponse> {
    const { customer, offlineOrders } = this.use
    const { offlineOrderId: id } = await offlineOrders.queue(order, totalPrice)
    const { firstName = '', lastName = '' } = customer.load() ?? {}
    const { cart: tradeItems, storeId, requestedCompletionTime, meetingRoomId, type } = order
    const trade: WaitingTrade = {
      id,
      storeId,
      tradeItems,
      requestedCompletionTime,
      meetingRoomId,
      type,
      redspotLockerReservation: order.redspotLockerReservation ?? null,
      customerFirstName: firstName,
      customerLastName: lastName,
      requireCutlery: order.requireCutlery ?? false,
    }
    return { successful: true, isWaiting: true, trade }
  }
}

import type { Services } from '../../foundation/services'
import { completeReply, type OrderReply, type ReceivedOrderReply } from '../tracking/orderReply'

/** Questions and wishes about single orders. Each rejects with what the backend said. */
export class OrderRequestsService {
  constructor(private readonly use: Services) {}

  /** The order that a payment belongs to. */
  findByChargeId(chargeId: string): Promise<OrderReply> {
    return this.ask('/trade/findByChargeId', { chargeId })
  }

  cancelOrder(tradeId: number): Promise<OrderReply> {
    return this.ask('/trade/cancel', { tradeId })
  }

  /** The customer is there, and the kitchen can begin. */
  resumeOrder(tradeId: number): Promise<OrderReply> {
    return this.ask('/trade/resume', { tradeId })
  }

  /** Resolves only when the payment has gone through. */
  async getPaymentStatus(paymentId: string): Promise<{ success: true }> {
    const path = `/trade/getPaymentStatus?paymentId=${encodeURIComponent(paymentId)}`
    const reply = await this.use.accountBackend.get<{ success: true }>(path)
    return reply?.success ? reply : Promise.reject(reply)
  }

  private async ask(path: string, question: object): Promise<OrderReply> {
    return completeReply(await this.use.accountBackend.post<ReceivedOrderReply>(path, question))
  }
}

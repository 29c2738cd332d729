import type { Services } from '../../foundation/services'
import type { Trade } from '../records/trade'
import { completeTrade } from '../tracking/completeTrade'
import { tradeReader } from '../tracking/tradeReader'

type Uses = Pick<Services, 'accountBackend' | 'events' | 'knownOrders'>

/** Milliseconds after which an open lid closes by itself. */
const OPEN = 80_000

/** Robots that bring orders. Only the backend talks to them. */
export class KiwiService {
  /** Lids that are open, by order. They close also when nobody looks at the order any more. */
  private readonly lids = new Map<number, ReturnType<typeof setTimeout>>()

  constructor(private readonly use: Uses) {
    // Nobody else may close them.
    use.events.on('userLogOut', () => {
      for (const timer of this.lids.values()) clearTimeout(timer)
      this.lids.clear()
    })
  }

  /** Answers with the moment at which the lid closes, by the clock of the phone. */
  async openLid(tradeId: number): Promise<number> {
    await this.toggleLid(tradeId, 'open')
    clearTimeout(this.lids.get(tradeId))
    const close = () => void this.closeLid(tradeId).catch(() => {})
    this.lids.set(tradeId, setTimeout(close, OPEN))
    return Date.now() + OPEN
  }

  /** Lets the robot go. */
  async closeLid(tradeId: number): Promise<void> {
    clearTimeout(this.lids.get(tradeId))
    this.lids.delete(tradeId)
    await this.toggleLid(tradeId, 'close')
  }

  /** The order, with what its robot says at this moment. */
  async getDeliveryStatus(tradeId: number): Promise<Trade> {
    const { accountBackend, knownOrders } = this.use
    const order = await accountBackend.post('/kiwi/getDeliveryStatus', { tradeId }, tradeReader)
    return knownOrders.keep(completeTrade(order ?? (await Promise.reject(new Error('No robot'))))).trade
  }

  private async toggleLid(tradeId: number, action: 'open' | 'close'): Promise<void> {
    const reply = await this.use.accountBackend.post<{ success?: boolean }>('/kiwi/toggleLid', {
      tradeId,
      action,
    })
    if (reply?.success !== true) throw { message: 'Unable to open Kiwibot lid' }
  }
}

declare module '../../foundation/services' {
  interface Services {
    readonly kiwi: KiwiService
  }
}

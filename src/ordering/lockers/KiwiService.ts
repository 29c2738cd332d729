import { isAnswer, NoAnswer } from '../../foundation/http/reply'
import type { Services } from '../../foundation/services'
import type { Trade } from '../../orders/records/trade'
import { completeTrade } from '../../orders/tracking/completeTrade'
import { tradeReader } from '../../orders/tracking/tradeReader'

/** Milliseconds after which an open lid closes by itself. */
const OPEN = 80_000
/** Milliseconds until the robot is told again, where it may not have heard. */
const AGAIN = 20_000
const STORED = 'openLids'

interface Lid {
  closes: number
  timer: ReturnType<typeof setTimeout>
}

/** Robots that bring orders. Only the backend talks to them. */
export class KiwiService {
  /** Lids that may be open, by order. They close also when nobody looks at the order any more. */
  private readonly lids = new Map<number, Lid>()

  constructor(private readonly use: Services) {
    // Only the customer who has opened a lid may close it.
    use.events.on('userLogOut', () => {
      for (const { timer } of this.lids.values()) clearTimeout(timer)
      this.lids.clear()
    })
  }

  /** Answers with the moment at which the lid closes, by the clock of the phone. */
  async openLid(tradeId: number): Promise<number> {
    // The lid may open though no answer comes.
    this.closeLater(tradeId, Date.now() + OPEN)
    await this.toggleLid(tradeId, 'open')
    return this.closeLater(tradeId, Date.now() + OPEN).closes
  }

  /** Lets the robot go, however often it has to be told. */
  async closeLid(tradeId: number): Promise<void> {
    const next = this.closeLater(tradeId, Date.now() + AGAIN)
    const refusal = await this.toggleLid(tradeId, 'close').catch((error: unknown) => error)
    const isHeard = !(refusal instanceof NoAnswer) && isAnswer(refusal)
    // The lid may have been opened again meanwhile.
    if (!isHeard || this.lids.get(tradeId) !== next) return
    clearTimeout(next.timer)
    this.lids.delete(tradeId)
    this.store()
  }

  /** Closes the lids that were open when the app was closed. */
  async closeForgotten(): Promise<void> {
    const lids = (await this.use.storage.getCustomData<[id: number, closes: number][]>(STORED)) ?? []
    for (const [id, closes] of lids) if (!this.lids.has(id)) this.closeLater(id, closes)
  }

  /** The order, with what its robot says at this moment. */
  async getDeliveryStatus(tradeId: number): Promise<Trade> {
    const { accountBackend, knownOrders } = this.use
    const order = await accountBackend.post('/kiwi/getDeliveryStatus', { tradeId }, tradeReader)
    return knownOrders.keep(completeTrade(order)).trade
  }

  private closeLater(tradeId: number, closes: number): Lid {
    clearTimeout(this.lids.get(tradeId)?.timer)
    // Somebody may have set the clock back.
    const left = Math.min(OPEN, closes - Date.now())
    const timer = setTimeout(() => void this.closeLid(tradeId), left)
    const lid = { closes, timer }
    this.lids.set(tradeId, lid)
    this.store()
    return lid
  }

  private store(): void {
    const lids = [...this.lids].map(([id, { closes }]) => [id, closes])
    void this.use.storage.setCustomData(STORED, lids)
  }

  private async toggleLid(tradeId: number, action: 'open' | 'close'): Promise<void> {
    const reply = await this.use.accountBackend.post<{ success?: boolean }>('/kiwi/toggleLid', {
      tradeId,
      action,
    })
    if (reply?.success !== true) throw { message: 'UNABLE_TO_OPEN_KIWIBOT_LID' }
  }
}

import type { Services } from '../../foundation/services'
import type { OpenWindow } from '../../platform/platform'

/** What the till did with the customer's code: it placed an order, or it offers its basket to be paid in the app. */
interface EposCodeEvent {
  success?: boolean
  tradeId?: number | null
  qrCode?: string | null
}

const POLL_INTERVAL = 5_000
/** Gives the till's screen time to change first. */
const PAUSE = 1_000

/** The code that a customer shows at a till, and the till's answer to it. */
export class CustomerCodeService {
  private code = ''
  private stopListening: (() => void) | null = null
  private stopPolling: (() => void) | null = null
  private window: OpenWindow<unknown> | null = null

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => this.clear())
  }

  setCustomerUuid(code: string): void {
    this.code = code
  }

  /** Waits for the till's answer in the cloud, until `clear` or the next call. */
  listenForEposCode(): void {
    this.stopListening?.()
    this.stopListening = this.use.platform.cloud.watch(
      `customerEposCodes/${this.code}`,
      (answer) => answer && this.handle(answer),
      () => {},
    )
  }

  /** Keeps the window that shows the code, and asks the backend too for as long as it is open. */
  present(window: OpenWindow<unknown>): void {
    this.closeWindow()
    this.window = window
    const timer = setInterval(() => void this.poll().catch(() => {}), POLL_INTERVAL)
    const stop = () => clearInterval(timer)
    this.stopPolling = stop
    void window.answer.then(stop, stop)
  }

  closeWindow(): void {
    this.stopPolling?.()
    this.window?.close()
    this.stopPolling = this.window = null
  }

  clear(): void {
    this.closeWindow()
    this.stopListening?.()
    this.stopListening = null
    this.code = ''
  }

  private async poll(): Promise<void> {
    if (!this.code) return
    const answer = await this.use.accountBackend.get<EposCodeEvent>('/trade/getCustomerEposCode')
    if (answer?.success) this.handle(answer)
  }

  private handle({ tradeId, qrCode }: EposCodeEvent): void {
    const { accountBackend, actions, events, navigation, session } = this.use
    if (!tradeId && !qrCode) return
    // Emptied first, so that the other way of listening doesn't deliver it again.
    void accountBackend.post('/trade/setCustomerEposCode', { customerUuid: this.code }).catch(() => {})
    if (tradeId) {
      actions.record('processEposCode trade received', { tradeId })
      const sameCustomer = session.watch()
      setTimeout(() => {
        if (sameCustomer()) void navigation.go('app.latest-order', { orderId: tradeId })
      }, PAUSE)
    } else if (qrCode) {
      actions.record('processEposCode qrCode received', { qrCode })
      events.emit('tillBasket', { qrCode })
    }
  }
}

declare module '../../foundation/Events' {
  interface AppEvents {
    /** A till offers its basket to be paid in the app. */
    tillBasket: { qrCode: string }
  }
}

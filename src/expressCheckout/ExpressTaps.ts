import { shallowReactive } from 'vue'
import { fetchLate } from '../foundation/screens/fetchLate'
import { Lifetime } from '../foundation/screens/Lifetime'
import type { Services } from '../foundation/services'
import { withLaterTexts } from '../foundation/texts/laterTexts'
import { whenIdle } from '../foundation/whenIdle'
import type { CartService } from '../ordering/cart/CartService'
import type { PastOrder } from '../ordering/cart/pastCart'

const lateSheet = () => import('./openExpressCheckout')

/**
 * Opens the sheet of a known order at a tap. A second tap on the same order does nothing. A tap on another one replaces
 * the first while its sheet is still on its way.
 */
export class ExpressTaps<Button extends number | string> {
  private readonly state = shallowReactive({ button: null as Button | null, isOpen: false })
  private latest = new Lifetime()
  /** The cart before the first of several taps. */
  private before: { cart: CartService['state']; type: number } | null = null

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
  ) {
    // The sheet is fetched before anybody taps.
    void use.loading.reached('drawn').then(() =>
      whenIdle(() => {
        if (!life.ended) withLaterTexts(lateSheet).catch(() => {})
      }),
    )
  }

  /** The button whose sheet is on its way, for screens that mark it. */
  get button(): Button | null {
    return this.state.button
  }

  /** Whether a sheet has the cart, or is about to. */
  get areBusy(): boolean {
    return this.state.isOpen || this.state.button !== null
  }

  async order(order: PastOrder, button: Button): Promise<void> {
    const { life, state, use } = this
    if (state.isOpen || state.button === button) return
    this.latest.end()
    const sheet = (this.latest = new Lifetime())
    sheet.onEnd(life.onEnd(() => sheet.end()))
    state.button = button
    this.before ??= { cart: { ...use.cart.state }, type: use.orderType.getOrderType() }
    try {
      const module = await fetchLate(use, lateSheet)
      const ctrl = sheet.ended ? null : await module?.takeUpUsual(use, { life, sheet }, order)
      if (!ctrl) return
      Object.assign(state, { button: null, isOpen: true })
      await module?.showUsual(use, ctrl)
    } finally {
      if (sheet === this.latest) {
        this.putBack()
        Object.assign(state, { button: null, isOpen: false })
      }
      sheet.end()
    }
  }

  /** Brings back the basket from before the sheet, unless people keep that of the sheet. */
  private putBack(): void {
    const { before, life, use } = this
    const { cart, orderType } = use
    this.before = null
    if (!before || life.ended) return
    orderType.setOrderType(before.type, true)
    const { cartId, isKept, lines } = cart.state
    if (lines.length && !isKept && cartId !== before.cart.cartId) cart.begin(before.cart)
  }
}

import { shallowReactive } from 'vue'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import type { BadgePayWallet } from '../../ordering/tenders/purses'
import type { AutoTopUp } from './AutoTopUp'
import { topUpAmounts, usualAmount } from './topUpAmounts'
import type { WalletCtrl } from './WalletCtrl'
import { firstMethod } from './walletMethods'

export interface TopUpWindow {
  wallet: WalletCtrl
  buys: 'credit' | BadgePayWallet
  autoTopUp: AutoTopUp | null
}

/** The choice of how much is paid in, and by what. */
export class TopUpCtrl {
  readonly amounts
  readonly state

  constructor(
    private readonly use: Services,
    private readonly window: TopUpWindow,
    private readonly life: Lifetime,
  ) {
    const { wallet } = window
    const { amounts } = topUpAmounts(wallet.site)
    this.amounts = amounts
    const stored = use.defaultPayment.getDefaultPaymentStored()
    const method = firstMethod(stored, wallet.topUpMethods, wallet.features)
    this.state = shallowReactive({ amount: usualAmount({ amounts }), method, isOver: false })
  }

  /** The method that shows, unless its card is gone by now. */
  get method(): string {
    const { features, topUpMethods } = this.window.wallet
    const { method } = this.state
    return topUpMethods.some(({ id }) => id === method) ? method : firstMethod('', topUpMethods, features)
  }

  /**
   * Pays. Unless that is refused, the window closes, and the balance shows the result. Taps while it closes don't pay
   * again.
   */
  async charge(): Promise<void> {
    if (this.state.isOver) return
    const { autoTopUp, buys, wallet } = this.window
    const { store } = wallet
    // The charge goes on, whatever becomes of the settings.
    void autoTopUp?.save()
    const what = { amount: this.state.amount, method: this.method, store, buys, life: this.life }
    if ((await this.use.topUps.buy(what)) !== 'refused') this.state.isOver = true
  }
}

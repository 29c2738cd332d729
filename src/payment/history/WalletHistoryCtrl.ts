import { shallowReactive } from 'vue'
import type { CreditEvent } from '../../customer/CreditService'
import type { Screen } from '../../foundation/screens/screen'
import { reasonOf } from '../../foundation/screens/trouble'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'

type Uses = Pick<Services, 'actions' | 'credit' | 'currency' | 'navigation' | 'platform' | 'stores'>

/** The list of all changes of the app's credit. */
export class WalletHistoryCtrl {
  readonly state = shallowReactive({
    /** Changes, the newest first. Undefined until the backend has answered. */
    events: undefined as readonly CreditEvent[] | undefined,
    trouble: null as TextKey | null,
  })

  constructor(
    private readonly use: Uses,
    screen: Screen<'app.payment-wallet-history'>,
  ) {
    use.actions.record('access page', { page: 'Payment - Wallet History' })
    screen.onBack(() => this.back())
    screen.life.onEnd(
      use.platform.network.onChange((online) => online && this.state.trouble && void this.load()),
    )
    void this.load()
  }

  /** The balance as people read it; null until it is known. */
  get balance(): string | null {
    const { balance } = this.use.credit.state
    return balance === null ? null : this.money(balance)
  }

  readonly money = (amount: number): string => {
    const { currency, stores } = this.use
    return currency.format(amount, stores.siteCurrency)
  }

  back(): void {
    this.use.navigation.backOrHome()
  }

  async load(): Promise<void> {
    const { credit, platform } = this.use
    this.state.trouble = null
    credit.refreshBalance().catch(() => {})
    try {
      const history = await credit.getCreditHistory()
      if (!history) throw new Error('Neither the backend nor the phone knows')
      this.state.events = history.creditEvents.toSorted((a, b) => b.timestampOfEvent - a.timestampOfEvent)
    } catch (refusal) {
      this.state.trouble = reasonOf(refusal, platform)
    }
  }
}

/*
 * Loads the changes of credit through a Query that lives as long as the screen, and writes amounts
 * in the site's currency. The balance is read from the shared credit state on each access, apart
 * from the list.
 */
import type { CreditEvent } from '../../customer/CreditService'
import { Query } from '../../foundation/screens/Query'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'

/** The list of all changes of the app's credit. */
export class WalletHistoryCtrl {
  /** Changes, the newest first. */
  readonly events: Query<readonly CreditEvent[]>

  constructor(
    private readonly use: Services,
    screen: Screen<'app.payment-wallet-history'>,
  ) {
    use.actions.record('access page', { page: 'Payment - Wallet History' })
    screen.onBack(() => this.back())
    this.events = new Query(use, screen.life, () => this.load())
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

  private async load(): Promise<readonly CreditEvent[]> {
    const { credit } = this.use
    // Not awaited, and its failure is swallowed: the list loads even when the balance can't be
    // refreshed.
    credit.refreshBalance().catch(() => {})
    const history = await credit.getCreditHistory()
    // A missing history fails the load, so it can't pass for an empty list.
    if (!history) throw new Error('Neither the backend nor the phone knows')
    // `toSorted` copies, so the array that credit handed over keeps its order. Timestamp 200 comes
    // before 100.
    return history.creditEvents.toSorted((a, b) => b.timestampOfEvent - a.timestampOfEvent)
  }
}

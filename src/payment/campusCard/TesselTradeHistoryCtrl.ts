/*
 * Loads the payments of the purse that came as a screen parameter, and keeps them sorted for the
 * view. A load ends either with a new list or with `trouble`, and `loading` is cleared in both
 * cases. Without a purse the screen goes back and nothing is loaded.
 */
import { shallowReactive } from 'vue'
import type { TesselTrade } from '../../customer/CampusCardService'
import type { Screen } from '../../foundation/screens/screen'
import { reasonOf } from '../../foundation/screens/trouble'
import type { Services } from '../../foundation/services'
import type { TextKey } from '../../foundation/texts/keys'
import { capitalizeFirstLetter } from '../../foundation/values/text'

/** Payments of one purse of the campus card. */
export class TesselTradeHistoryCtrl {
  readonly state = shallowReactive({
    loading: true,
    /** Payments, the newest first. */
    tesselHistory: [] as readonly TesselTrade[],
    /** Reason why the payments can't be had. */
    trouble: null as TextKey | null,
  })

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.tessel-trade-history'>,
  ) {
    use.actions.record('access page', { page: 'Tessel - Trade - History' })
    screen.onBack(() => this.back())
    // Being online again repeats the load only after a failure; a list that has come is not
    // fetched twice.
    screen.life.onEnd(
      use.platform.network.onChange((online) => online && this.state.trouble && void this.load()),
    )
    // A reload forgets which purse it was.
    if (screen.params.tesselWallet) void this.load()
    else this.back()
  }

  get title(): string {
    return capitalizeFirstLetter(this.screen.params.tesselWallet?.name ?? '')
  }

  /** The amount of a payment, without what was paid back. */
  amountOf({ amount, refundAmount }: TesselTrade): string {
    // The currency is the site's; none is read from the payment.
    const { currency, stores } = this.use
    return currency.format(amount - refundAmount, stores.siteCurrency)
  }

  back(): void {
    this.use.navigation.backOrHome()
  }

  async load(): Promise<void> {
    // Needs a purse: the constructor loads only with one, and without a load `trouble` stays null,
    // so the network listener doesn't call this either.
    const { tenderId } = this.screen.params.tesselWallet!
    Object.assign(this.state, { loading: true, trouble: null })
    try {
      const trades = await this.use.campusCard.getTesselTrades(tenderId)
      // Thrown into the catch below, so a missing list becomes `trouble`. An empty list passes and
      // means no payments.
      if (!trades) throw new Error('Neither the backend nor the phone knows')
      const byTime = (a: TesselTrade, b: TesselTrade) => b.requestedCompletionTime - a.requestedCompletionTime
      // `toSorted` leaves the received list as it was. For times 100 and 200 the comparison gives
      // 200 - 100 = 100, so 200 comes first.
      this.state.tesselHistory = trades.toSorted(byTime)
    } catch (refusal) {
      this.state.trouble = reasonOf(refusal, this.use.platform)
    }
    this.state.loading = false
  }
}

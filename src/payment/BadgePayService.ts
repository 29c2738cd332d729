/*
 * Fetches a customer's badge balances from the account backend, fills their gaps and keeps the
 * general ones in reactive state. Both requests run through one private method, but asking for a
 * store's balances leaves the state alone. Changes replace the whole array, because
 * shallowReactive doesn't notice what happens inside it.
 */
import { shallowReactive } from 'vue'
import type { Services } from '../foundation/services'
import { fillGaps } from '../foundation/values/applyDefaults'
import { aFlag, aNumber, aText, each, listOf, recordOf } from '../foundation/values/reader'
import type { BadgePayWallet } from '../ordering/tenders/purses'

interface WalletsReply {
  success?: boolean
  wallet?: Partial<BadgePayWallet>[]
}

const walletsReader = recordOf<WalletsReply>({
  'success?': aFlag,
  'wallet?': listOf(
    recordOf<Partial<BadgePayWallet>>({
      'name?': aText,
      ...each(aNumber, 'paymentProviderId?', 'storePaymentTenderId?', 'paymentTypeId?', 'amount?'),
      'entryMode?': aNumber,
    }),
  ),
})

const empty: BadgePayWallet = {
  name: 'Badge Pay',
  paymentProviderId: 0,
  storePaymentTenderId: 0,
  paymentTypeId: 0,
  amount: 0,
}

/** The customer's balances at stores and employers that pay for their people. */
export class BadgePayService {
  /** Balances of the customer, one for each provider. */
  readonly state = shallowReactive({ badges: [] as readonly BadgePayWallet[] })

  constructor(private readonly use: Services) {
    // Balances must not outlast the session, or the next customer would see them until a refresh.
    use.events.on('userLogOut', () => (this.state.badges = []))
  }

  /** Balances that the store takes. */
  getBadgePayWallets(storeId: number): Promise<BadgePayWallet[]> {
    return this.ask(`/customer/getPaymentTenders?storeId=${storeId}`)
  }

  async refresh(): Promise<void> {
    const badges = await this.ask('/customer/getPaymentTendersGeneral')
    // The first balance of a provider stays: providers 4, 7, 4 keep places 0 and 1. Balances that
    // arrive without a provider get 0 and so count as one.
    this.state.badges = badges.filter(
      ({ paymentProviderId }, place) =>
        badges.findIndex((one) => one.paymentProviderId === paymentProviderId) === place,
    )
  }

  /** Adds what was just paid in, so that it shows at once. */
  raise({ storePaymentTenderId }: BadgePayWallet, amount: number): void {
    // Matches by tender, not by provider; without a match the amounts stay as they are.
    this.state.badges = this.state.badges.map((badge) =>
      badge.storePaymentTenderId === storePaymentTenderId
        ? { ...badge, amount: badge.amount + amount }
        : badge,
    )
  }

  private async ask(path: string): Promise<BadgePayWallet[]> {
    const reply = await this.use.accountBackend.get(path, walletsReader)
    // A reply without success counts as no balances, so a refresh then empties the state.
    const badges = (reply.success && reply.wallet) || []
    return badges.map((badge) => fillGaps(empty, badge))
  }
}

import { shallowReactive } from 'vue'
import type { Services } from '../foundation/services'
import { fillGaps } from '../foundation/values/applyDefaults'
import { aFlag, aNumber, aText, each, listOf, recordOf } from '../foundation/values/reader'
import type { BadgePayWallet } from '../ordering/tenders/wallets'

type Uses = Pick<Services, 'accountBackend' | 'events'>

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
  readonly state = shallowReactive({ wallets: [] as readonly BadgePayWallet[] })

  constructor(private readonly use: Uses) {
    use.events.on('userLogOut', () => (this.state.wallets = []))
  }

  /** Balances that the store takes. */
  getBadgePayWallets(storeId: number): Promise<BadgePayWallet[]> {
    return this.ask(`/customer/getPaymentTenders?storeId=${storeId}`)
  }

  async refresh(): Promise<void> {
    const wallets = await this.ask('/customer/getPaymentTendersGeneral')
    this.state.wallets = wallets.filter(
      ({ paymentProviderId }, place) =>
        wallets.findIndex((one) => one.paymentProviderId === paymentProviderId) === place,
    )
  }

  /** Adds what was just paid in, so that it shows at once. */
  raise({ storePaymentTenderId }: BadgePayWallet, amount: number): void {
    this.state.wallets = this.state.wallets.map((wallet) =>
      wallet.storePaymentTenderId === storePaymentTenderId
        ? { ...wallet, amount: wallet.amount + amount }
        : wallet,
    )
  }

  private async ask(path: string): Promise<BadgePayWallet[]> {
    const reply = await this.use.accountBackend.get(path, walletsReader)
    const wallets = (reply?.success && reply.wallet) || []
    return wallets.map((wallet) => fillGaps(empty, wallet))
  }
}

declare module '../foundation/services' {
  interface Services {
    readonly badgePay: BadgePayService
  }
}

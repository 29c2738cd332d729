/*
 * Reads Badge Pay wallets from the backend, for one store or in general, through one shared `ask`.
 * Callers get complete wallets, because missing fields are filled in from `empty`.
 */
import type { Services } from '../foundation/services'
import { fillGaps } from '../foundation/values/applyDefaults'
import { aFlag, aNumber, aText, each, listOf, recordOf } from '../foundation/values/reader'
import type { BadgePayWallet } from '../ordering/tenders/wallets'

type Uses = Pick<Services, 'accountBackend'>

interface WalletsReply {
  success?: boolean
  wallet?: Partial<BadgePayWallet>[]
}

/**
 * Fields are optional, so a wallet that lacks some is still read and completed afterwards.
 */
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

/**
 * A wallet that arrives with only an amount of 250 gets the name `Badge Pay` and zeros for its
 * ids.
 */
const empty: BadgePayWallet = {
  name: 'Badge Pay',
  paymentProviderId: 0,
  storePaymentTenderId: 0,
  paymentTypeId: 0,
  amount: 0,
}

/** What the customer has at the tenders of stores and employers. */
export class BadgePayService {
  constructor(private readonly use: Uses) {}

  /** Those that the store takes. */
  getBadgePayWallets(storeId: number): Promise<BadgePayWallet[]> {
    return this.ask(`/customer/getPaymentTenders?storeId=${storeId}`)
  }

  getBadgePayWalletsGeneral(): Promise<BadgePayWallet[]> {
    return this.ask('/customer/getPaymentTendersGeneral')
  }

  private async ask(path: string): Promise<BadgePayWallet[]> {
    const reply = await this.use.accountBackend.get(path, walletsReader)
    // No reply, no success and no list all give an empty array; a rejected request isn't caught
    // here.
    const wallets = (reply?.success && reply.wallet) || []
    return wallets.map((wallet) => fillGaps(empty, wallet))
  }
}

/**
 * Adds the service to the shared `Services` type, so that users of `Services` can name `badgePay`.
 */
declare module '../foundation/services' {
  interface Services {
    readonly badgePay: BadgePayService
  }
}

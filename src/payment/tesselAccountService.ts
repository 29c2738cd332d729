import { shallowReactive } from 'vue'
import { listOf } from '../foundation/http/reply'
import type { Services } from '../foundation/services'

type Uses = Pick<Services, 'accountBackend' | 'events'>

/** Who issues campus cards that the customer's building accepts, and how an account there is linked. */
export interface TesselIssuer {
  id: number
  name: string
  /** Takes the place of the name when the building has this issuer alone. */
  externalName?: string
  authType: 'url' | 'studentlink' | 'esso' | 'manual' | (string & {})
  authURL?: string
  authEmbedded?: boolean
  tesselEssoAssertionUrl?: string
  usernameText?: string
  /** Empty: the form needs no password. */
  passwordText?: string
}

/** One purse of the customer's campus card. Amounts in the lowest unit. */
export interface TesselWallet {
  name: string
  /** Units instead of money when `isTypeUnits`. */
  balance: number
  /** `N/A` shows as a tick. */
  balanceText: string
  /** `N/A` shows nothing. */
  balanceTextCheckout: string
  /** For the history of its payments. */
  tenderId: number
  /** The tender's id in the records of stores and priced baskets. */
  databaseId: number
  /** 1: without limit; 3: pays meal deals; others are spent down. */
  tenderType: number
  isTypeUnits?: boolean
  unitValue?: number
  /** In one order; 10 when missing. */
  maxUnits?: number
  mealTenderUnlimited?: boolean
  /** The store's limit for the day counts instead of the balance. */
  hasMaxLimit?: boolean
  /** Never pays together with another one. */
  isUlmoAccount?: boolean
}

interface WalletsReply {
  success?: boolean
  wallet?: TesselWallet[]
}

const nothing = () => ({
  issuers: [] as readonly TesselIssuer[],
  wallets: [] as readonly TesselWallet[],
})

/** The customer's campus card as a means of payment. */
export class TesselAccountService {
  readonly state = shallowReactive(nothing())

  constructor(private readonly use: Uses) {
    use.events.on('userLogOut', () => Object.assign(this.state, nothing()))
  }

  async tesselAllAccountDetails(): Promise<readonly TesselIssuer[]> {
    const reply = await this.use.accountBackend.cached<TesselIssuer[]>('/building/listRelevantTesselAccounts')
    if (reply) this.state.issuers = listOf(reply)
    return this.state.issuers
  }

  /** Without success, the wallets that are known stay. */
  async getTesselWalletsGeneral(): Promise<WalletsReply | null> {
    const reply = await this.use.accountBackend.get<WalletsReply>('/customer/getTesselWalletsGeneral')
    if (reply?.success && reply.wallet) this.state.wallets = reply.wallet
    return reply
  }
}

declare module '../foundation/services' {
  interface Services {
    readonly tesselAccounts: TesselAccountService
  }
}

declare module '../foundation/navigation/routes' {
  interface RouteRecords {
    TesselWallet: TesselWallet
  }
}

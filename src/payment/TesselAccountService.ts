import { shallowReactive } from 'vue'
import type { Services } from '../foundation/services'
import {
  aFlag,
  anAmount,
  anId,
  aNumber,
  aText,
  each,
  listOf,
  listOrNothing,
  recordOf,
} from '../foundation/values/reader'
import type { TesselWallet } from '../ordering/tenders/purses'

/** An issuer of campus cards that the customer's building accepts, and how an account there is linked. */
export interface TesselIssuer {
  id: number
  name: string
  /** Name that is shown instead when the building has this issuer alone. */
  externalName?: string
  authType: 'url' | 'studentlink' | 'esso' | 'manual' | (string & {})
  authURL?: string
  authEmbedded?: boolean
  tesselEssoAssertionUrl?: string
  usernameText?: string
  /** Label of the password; empty: the form needs none. */
  passwordText?: string
}

interface WalletsReply {
  success?: boolean
  wallet?: TesselWallet[]
}

const issuerReader = recordOf<TesselIssuer>({
  id: anId,
  ...each(aText, 'name', 'externalName?', 'authType', 'authURL?', 'tesselEssoAssertionUrl?'),
  ...each(aText, 'usernameText?', 'passwordText?'),
})

const walletsReader = recordOf<WalletsReply>({
  'success?': aFlag,
  'wallet?': listOf(
    recordOf<TesselWallet>({
      ...each(aText, 'name', 'externalName?', 'balanceText', 'balanceTextCheckout'),
      ...each(aNumber, 'databaseId', 'unitValue?', 'maxUnits?'),
      ...each(anAmount, 'balance', 'tenderId', 'tenderType'),
    }),
  ),
})

/** Proof that an account at an issuer is the customer's. Each issuer needs other parts of it. */
export interface TesselCredentials {
  issuer: number
  email?: string
  username?: string
  password?: string
  token?: string
  type?: string
  accountNumber?: string
}

export interface LinkReply {
  success?: boolean
  /** Reason for a refusal, in words for the customer. */
  errorTitle?: string
  errorMessage?: string
}

const nothing = () => ({
  issuers: [] as readonly TesselIssuer[],
  /** Issuer of the account that is about to be linked. */
  selectedIssuer: null as TesselIssuer | null,
  /** Purses that pay at a store, by its id. */
  pursesByStore: {} as Readonly<Record<number, readonly TesselWallet[]>>,
})

/** The customer's campus card as a means of payment. */
export class TesselAccountService {
  readonly state = shallowReactive(nothing())

  constructor(private readonly use: Services) {
    use.events.on('userLogOut', () => Object.assign(this.state, nothing()))
    use.events.on('siteLeft', () => (this.state.issuers = []))
  }

  async tesselAllAccountDetails(): Promise<readonly TesselIssuer[]> {
    const reply = await this.use.accountBackend.cached(
      '/building/listRelevantTesselAccounts',
      listOrNothing(issuerReader),
    )
    if (reply) this.state.issuers = reply
    return this.state.issuers
  }

  /** Asks for all purses, wherever they pay. */
  getTesselWalletsGeneral(): Promise<WalletsReply | null> {
    return this.use.accountBackend.get('/customer/getTesselWalletsGeneral', walletsReader)
  }

  /**
   * The purses that the store takes. Without success there are none, though the phone still knows those of the last
   * time.
   */
  async getTesselWallets(storeId: number): Promise<readonly TesselWallet[]> {
    const reply = await this.use.accountBackend.ask('/customer/getTesselWallets', { storeId }, walletsReader)
    if (!reply.success || !reply.wallet) return []
    this.state.pursesByStore = { ...this.state.pursesByStore, [storeId]: reply.wallet }
    return reply.wallet
  }

  selectIssuer(issuer: TesselIssuer): void {
    this.state.selectedIssuer = issuer
  }

  /** Links an account. Resolves also with a refusal. */
  tesselAuthenticateDetails(credentials: TesselCredentials): Promise<LinkReply | null> {
    const body = { token: '', type: '', accountNumber: '', ...credentials }
    return this.use.accountBackend.post('/customer/authenticateTesselAccount', body)
  }

  getTesselWalletCached(storeId: number): readonly TesselWallet[] {
    return this.state.pursesByStore[storeId] ?? []
  }
}

declare module '../foundation/navigation/routes' {
  interface RouteRecords {
    TesselWallet: TesselWallet
  }
}

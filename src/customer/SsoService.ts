import { parseReply, succeeded } from '../foundation/http/reply'
import type { Services } from '../foundation/services'
import type { OpenPage, PhoneAccount } from '../platform/platform'
import type { SuccessReply } from './records'

/** A company of the site that signs its people on. */
export interface BuildingSsoProvider {
  /** E-mail domain with its "@". */
  domain: string
  apiKey: string
  name: string
  /** True: the first screen has a button for the company. */
  isPrimary?: boolean
  /** File below `<imgUrl>/sso/`. */
  logoUrl?: string | null
}

/** A company's way to sign its people on. */
export interface SsoInformation {
  /** `oidc`: OpenID Connect; anything else: SAML. */
  ssoType?: string
  /** The authorisation address with its query. */
  oidcRequest?: string
  /** True: the page takes the place of the app instead of opening above it. */
  inAppSso?: boolean
  /** True: only managed phones may sign in, by the phone's Microsoft sign-in or in the Edge browser. */
  handleConditionalAccess?: boolean
  clientId?: string
  tenantId?: string
  idpUrl?: string
  /** End of the sign-in page's address, which follows `idpUrl` without a separator. */
  samlRequest?: string
  /** Id under which the backend leaves the session of a SAML sign-in. */
  requestIdentifier?: string
}

export interface SignInReply {
  success?: 'True' | (string & {})
  authToken?: string
}

/** A cloud document as the REST interface gives it: each field with its type. */
export interface CloudDocumentReply {
  fields?: Record<string, { stringValue?: string; [type: string]: unknown }>
}

/** Signs people in through their company, and knows whether they have accepted the terms. */
export class SsoService {
  private readonly providers = new Map<number, BuildingSsoProvider[]>()

  constructor(private readonly use: Services) {}

  getSsoInformation = (apiKey: string | null, name: string | null) =>
    this.use.accountBackend.post<SsoInformation>('/sso/getSsoInformation', { apiKey, name })
  /** Keeps the proof of an OpenID Connect sign-in, which the backend finishes. */
  persistPkce = (apiKey: string | null, codeVerifier: string, state: string) =>
    this.use.accountBackend.post<SuccessReply>('/sso/savePkceStateVerifier', { apiKey, codeVerifier, state })

  dispatchSignInWithApplePayload = (account: PhoneAccount & { appId: string }) =>
    this.use.accountBackend.post<SignInReply>('/sso/signInWithAppleAuth', account)
  dispatchSignInWithGooglePayload = (account: PhoneAccount & { appId: string; platform: string | null }) =>
    this.use.accountBackend.post<SignInReply>('/sso/signInWithGoogleAuth', account)
  signInWithMicrosoftOAuth = (account: PhoneAccount, ssoData: SsoInformation) =>
    this.use.accountBackend.post<SignInReply>('/sso/signInWithMicrosoftOAuthMobile', { account, ssoData })

  acceptTAC = (newsOptIn: boolean, promotionsOptIn: boolean, countryId: number) =>
    this.use.accountBackend.post<SuccessReply>('/sso/termsAndConditionsAccepted', {
      newsOptIn,
      promotionsOptIn,
      countryId,
    })
  /** The answer's `success` says that the customer still has to accept the terms. */
  hasNotAcceptedTAC = () => this.use.accountBackend.get<SuccessReply>('/sso/hasNotAcceptedTermsAndConditions')

  /** The companies of a site, kept for the life of the app. */
  async getBuildingSso(buildingId: number | null | undefined): Promise<readonly BuildingSsoProvider[]> {
    if (!buildingId || buildingId === -1) return []
    const known = this.providers.get(buildingId)
    if (known) return known
    const reply = await this.use.accountBackend.get<{ providers?: BuildingSsoProvider[] }>(
      `/sso/getBuildingSso?buildingId=${buildingId}`,
    )
    if (reply?.providers) this.providers.set(buildingId, reply.providers)
    return reply?.providers ?? []
  }

  /**
   * Signs in, from whatever screen is shown, once the backend hands over the session of the sign-in on `page`.
   * The result stops waiting for it.
   */
  authTokenListener(page: OpenPage | null, documentId: string): () => void {
    const stop = this.use.platform.cloud.watch(`ssoTokens/${documentId}`, (document) => {
      const token = document?.authToken
      if (typeof token !== 'string' || !token) return
      stop()
      page?.close()
      void this.use.session.completeSignIn(token, 'browser')
    })
    return stop
  }

  /** Reads one cloud document over the REST interface, which learns nothing of the customer's session. */
  async fetchFirestoreDocData(collection: string, id: string): Promise<CloudDocumentReply> {
    const { build, platform } = this.use
    const { firebaseConfig, signOn } = build.settings
    const project = firebaseConfig?.projectId ?? 'site'
    const url = `${signOn.FIREBASE_GET_URL}/${project}/databases/(default)/documents/${collection}/${id}`
    const reply = await platform.http.send({ method: 'GET', url })
    if (!succeeded(reply)) return Promise.reject(parseReply(reply))
    return parseReply(reply) as CloudDocumentReply
  }
}

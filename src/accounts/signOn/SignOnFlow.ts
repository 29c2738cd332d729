import type { SsoInformation } from '../../customer/SsoService'
import { Busy } from '../../foundation/screens/Busy'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import { SSO_TYPE_OIDC } from '../../foundation/settings/signOn'
import { edgeAddress, microsoftAccount, MicrosoftFailure } from './conditionalAccess'
import { openIdRequest } from './openIdConnect'
import type { SignOnProvider } from './providers'
import { shortcutTo, type Shortcut } from './shortcuts'
import { exchangeToken } from './tokenExchange'

/** What only the first screen knows. */
interface FirstScreen {
  /** Id of the site: some clients have a shortcut at one site only. */
  building(): number
  /** Time of the answer to the age question; null where the site doesn't ask it. */
  acceptedTime(): number | null
}

/**
 * Single sign-on of a company: opens its sign-in page and waits for the session that the backend hands over.
 * The waiting outlasts the screen unless the screen calls `stop`.
 */
export class SignOnFlow {
  readonly busy = new Busy()
  private stopListening = () => {}
  /** Whether the person still waits for the present attempt on this screen. */
  private wanted = () => false

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    private readonly firstScreen?: FirstScreen,
  ) {}

  /** Opens the company's sign-in. Null: no company has the typed domain, and the backend says what is wrong. */
  start(provider: SignOnProvider | null): Promise<void> {
    return this.busy.run(() => this.signOn(provider))
  }

  /** Forgets the sign-in page of an earlier attempt. */
  stop(): void {
    this.stopListening()
    this.stopListening = () => {}
  }

  private async signOn(provider: SignOnProvider | null): Promise<void> {
    this.stop()
    this.wanted = this.life.ask('single sign-on')
    try {
      const shortcut = this.shortcutTo(provider)
      if (shortcut) await this.takeShortcut(shortcut)
      else await this.askBackend(provider)
    } catch (error) {
      this.tellFailure()
      const title = 'SSO pop-up not open @ /sso/getSsoInformation'
      this.use.actions.record(title, { error: String(error) }, false, true)
    }
  }

  private shortcutTo(provider: SignOnProvider | null): Shortcut | null {
    if (!provider || !this.firstScreen) return null
    return shortcutTo(this.use.build.settings.signOn, provider.apiKey, this.firstScreen.building())
  }

  private async takeShortcut({ apiKey, authorisation, log }: Shortcut): Promise<void> {
    const { actions, notices } = this.use
    actions.record(log.start, { type: log.type })
    const { address, nonce, proof } = await openIdRequest(this.use, apiKey, authorisation)
    if (proof === 'kept') {
      this.open(address, nonce)
      return
    }
    notices.toast(this.use.texts.t('LOGIN_FAILED'))
    actions.record(log.failure, { error: log[proof] })
  }

  private async askBackend(provider: SignOnProvider | null): Promise<void> {
    const { actions, sso } = this.use
    const { apiKey = null, name = null } = provider ?? {}
    let information: SsoInformation
    try {
      information = (await sso.getSsoInformation(apiKey, name)) ?? {}
    } catch (refusal) {
      this.tellFailure(refusal)
      actions.record('SSO getSsoInformation Error', { error: JSON.stringify(refusal) }, false, true)
      return
    }
    if (this.wanted()) await this.follow(information, apiKey)
  }

  private async follow(information: SsoInformation, apiKey: string | null): Promise<void> {
    const { ssoType, handleConditionalAccess, idpUrl = '', samlRequest = '', requestIdentifier } = information
    if (ssoType === SSO_TYPE_OIDC) {
      await this.askOpenId(information, apiKey)
    } else if (handleConditionalAccess) {
      await this.askMicrosoft(information)
    } else {
      this.use.actions.record('Customer attempting to sign in with any browser', { type: 'SSO login' })
      this.open(idpUrl + samlRequest, requestIdentifier)
    }
  }

  private async askOpenId({ oidcRequest, inAppSso }: SsoInformation, apiKey: string | null): Promise<void> {
    if (!oidcRequest) {
      // The client's sign-on is set up wrongly: trying again would not help.
      void this.use.notices.tellProblem('LOGIN_UNSUCCESSFUL', 'PLEASE_CONTACT_QUORVO_SUPPORT')
      return
    }
    const { address, nonce, proof } = await openIdRequest(this.use, apiKey, oidcRequest)
    if (proof !== 'kept') this.tellFailure()
    else if (!inAppSso) this.open(address, nonce)
    else if (this.wanted()) this.use.platform.browser.open(address, 'ownView')
  }

  private async askMicrosoft(information: SsoInformation): Promise<void> {
    const { idpUrl = '', samlRequest = '', requestIdentifier } = information
    try {
      const account = await microsoftAccount(this.use, information)
      if (account === 'unavailable') {
        const address = await edgeAddress(this.use, idpUrl + samlRequest)
        if (address) this.open(address, requestIdentifier, 'system')
        return
      }
      const exchange = this.use.sso.signInWithMicrosoftOAuth(account, information)
      await exchangeToken(this.use, 'microsoft', exchange, this.firstScreen?.acceptedTime() ?? null)
    } catch (error) {
      if (!(error instanceof MicrosoftFailure)) throw error
      this.tellFailure()
      const { stage, reason } = error
      this.use.actions.record('Conditional Access SSO Failure', { stage, error: reason }, true, true)
    }
  }

  private open(address: string, documentId?: string, where: 'inApp' | 'system' = 'inApp'): void {
    if (!this.wanted()) return
    if (!address) throw new Error('The backend named no sign-in page')
    const page = this.use.platform.browser.open(address, where)
    if (documentId) this.stopListening = this.use.sso.authTokenListener(page, documentId)
  }

  private tellFailure(reply?: unknown): void {
    if (this.wanted()) this.use.notices.tellFailure('LOGIN_UNSUCCESSFUL', reply)
  }
}

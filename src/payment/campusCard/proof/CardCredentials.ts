import { reactive } from 'vue'
import { handleInput } from '../../../foundation/http/handleInput'
import { Busy } from '../../../foundation/screens/Busy'
import type { Lifetime } from '../../../foundation/screens/Lifetime'
import type { Services } from '../../../foundation/services'
import type { TesselIssuer } from '../../TesselAccountService'
import { linkAccount } from '../linkAccount'
import { pause } from '../../../platform/pause'

/** Milliseconds that the issuer's side needs until the customer's record is complete. */
const UNTIL_KNOWN = 5_000
const READING_TIME = 2_000

/** Credentials by which the issuer knows the customer: a name and a password, or the number of the card. */
export class CardCredentials {
  readonly state = reactive({ username: '', password: '' })
  private readonly busy = new Busy()
  /** True: the customer's own e-mail address names the account. */
  readonly isNameGiven: boolean
  /** E-mail domain of an institution that issues cards to its own people alone. */
  private readonly domain: string | null

  constructor(
    private readonly use: Services,
    private readonly life: Lifetime,
    readonly issuer: TesselIssuer,
    private readonly leave: () => void,
  ) {
    const { TESSEL_INSTITUTION_EMAIL_DOMAIN: domain, TESSEL_INSTITUTION_ISSUER_ID: institution } =
      use.build.settings.campusCard
    this.domain = issuer.id === institution ? domain : null
    this.isNameGiven = !!this.domain && this.isManual
    if (this.domain) this.state.username = this.ownAddress
    if (this.isOutsider) life.after(100, () => this.showInvalidEmailError())
  }

  /** True: the number of the card is enough. */
  private get isManual(): boolean {
    return this.issuer.authType === 'manual'
  }

  get asksName(): boolean {
    return this.isManual || !!this.issuer.usernameText
  }

  get asksPassword(): boolean {
    return !this.isManual && !!this.issuer.passwordText
  }

  get isBusy(): boolean {
    return this.busy.now
  }

  async next(): Promise<void> {
    const { notices } = this.use
    const username = handleInput(this.state.username).trim()
    if (this.asksPassword && !this.state.password)
      void notices.tellProblem('PASSWORD', 'PLEASE_ENTER_A_PASSWORD')
    else if (!username) void notices.tellProblem('FIRST_NAME', 'PLEASE_ENTER_YOUR_FIRST_NAME')
    else if (this.isOutsider) this.showInvalidEmailError()
    else await this.busy.run(() => this.send(username))
  }

  private get ownAddress(): string {
    return this.use.customer.load()?.email ?? ''
  }

  private get isOutsider(): boolean {
    return !!this.domain && !this.ownAddress.includes(`@${this.domain}`)
  }

  private showInvalidEmailError(): void {
    const { notices, texts } = this.use
    const message = texts.t('INVALID_FAIRHOLM_EMAIL', { domain: this.domain ?? '' })
    void notices.alert(message + texts.t('FULL_STOP'), texts.t('ERROR'))
  }

  private async send(username: string): Promise<void> {
    const { actions, customer, notices, texts } = this.use
    const { password } = this.state
    const accountNumber = this.isManual ? username : ''
    const reply = await linkAccount(this.use, { issuer: this.issuer.id, username, password, accountNumber })
    if (!reply) return
    if (!reply.success) {
      const { errorMessage: error, errorTitle } = reply
      actions.record('Customer authenticate Tessel account error', { error }, false, true)
      const words = error || texts.t('THERE_WAS_AN_ERROR_LINKING_YOUR_ACCOUNT')
      void notices.alert(words, errorTitle || texts.t('ERROR'))
      return
    }
    actions.record('Link Tessel Authenticate Details Attempt Success')
    // People may have gone on by then. They hear of the link all the same.
    await pause(UNTIL_KNOWN)
    await customer.retrieve().catch(() => {})
    void notices.alert(texts.t('YOUR_ACCOUNT_WAS_SUCCESSFULLY_LINKED'), texts.t('SUCCESS'))
    await this.life.pause(READING_TIME)
    this.leave()
  }
}

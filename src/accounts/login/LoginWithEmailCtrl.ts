/*
 * Drives a sign-in screen that works with an e-mail address instead of a password. Both send
 * methods go through `send`, which checks the address, holds `busy` and keeps the backend's words
 * in `state.sent`. `loginWithEmail` then hands the typed code's answer to `enterWith`. Requests
 * use the address as `handleInput` returns it, not the raw field.
 */
import { reactive } from 'vue'
import { handleInput } from '../../foundation/http/handleInput'
import { messageOf } from '../../foundation/http/reply'
import { Busy } from '../../foundation/screens/Busy'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import { stepBack } from '../stepBack'
import { enterWith } from './enterWith'
import type { Sent } from './LoginService'

/** Signs in without a password: by an e-mailed link, or by a login code that is typed here. */
export class LoginWithEmailCtrl {
  readonly state = reactive({
    loginData: { email: '', loginCode: '' },
    /** True: the code can be typed now. */
    hasLoginCode: false,
    /** Address of the last e-mail that was sent, and the backend's words about it. */
    sent: { email: '', message: '' },
  })
  readonly busy = new Busy()
  readonly isMagicView: boolean

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.email-login'>,
  ) {
    const { params } = screen
    this.isMagicView = params.isMagicView
    this.state.loginData.email = handleInput(params.email)
    screen.onBack(() => this.back())
  }

  /** Message that an e-mail is on its way, as long as its address stands in the field. */
  get sentMessage(): string {
    // The stored address has been through `handleInput`, so it is compared with the getter and not
    // with the raw field.
    const { email, message } = this.state.sent
    return email && email === this.email ? message : ''
  }

  sendMagicLink(): Promise<void> {
    return this.send((email) => this.use.login.generatePasswordlessMagicLink(email))
  }

  sendLoginCode(): Promise<void> {
    return this.send(
      (email) => this.use.login.generatePasswordlessKey(email),
      () => this.userHasLoginCode(),
    )
  }

  userHasLoginCode(): void {
    this.state.hasLoginCode = true
  }

  async loginWithEmail(): Promise<void> {
    const { email } = this
    const { loginCode } = this.state.loginData
    if (email && loginCode)
      await this.busy.run(() => {
        // Not awaited here: `enterWith` awaits it inside its own `try`, so a failed request
        // becomes a notice instead of a rejection of `busy.run`.
        const answer = this.use.login.passwordlessLogin(email, loginCode)
        return enterWith(this.use, this.screen.life, 'loginCode', answer)
      })
    else void this.use.notices.tellProblem('LOGIN_UNSUCCESSFUL', 'PLEASE_ENTER_YOUR_EMAIL_AND_LOGIN_CODE')
  }

  back(): void {
    stepBack(this.use)
  }

  private get email(): string {
    return handleInput(this.state.loginData.email)
  }

  private async send(ask: (email: string) => Promise<Sent | null>, sent?: () => void): Promise<void> {
    const { email } = this
    const { notices } = this.use
    if (!email) {
      void notices.tellProblem('LOGIN_UNSUCCESSFUL', 'PLEASE_ENTER_YOUR_EMAIL')
      return
    }
    await this.busy.run(async () => {
      try {
        const reply = await ask(email)
        // A reply without `success`, null included, takes the same path as a failed request, and
        // `tellFailure` receives the reply itself.
        if (!reply?.success) throw reply
        this.state.sent = {
          email,
          message:
            messageOf(reply) ?? this.use.texts.t('AN_EMAIL_SHOULD_BE_ON_ITS_WAY_TO__EMAIL_', { email }),
        }
        // Reached only after a success, so the code field doesn't open for a code that was
        // refused.
        sent?.()
      } catch (refusal) {
        if (!this.screen.life.ended) notices.tellFailure('LOGIN_UNSUCCESSFUL', refusal)
      }
    })
  }
}

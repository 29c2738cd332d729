import { reactive } from 'vue'
import { handleInput } from '../../foundation/http/handleInput'
import { messageOf } from '../../foundation/http/reply'
import { Busy } from '../../foundation/screens/busy'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import { stepBack } from '../stepBack'
import { enterWith } from './enterWith'
import type { Sent } from './loginService'

/** Signs in without a password: by an e-mailed link, or by a login code that is typed here. */
export class LoginWithEmailCtrl {
  readonly state = reactive({
    loginData: { email: '', loginCode: '' },
    /** The code can be typed now. */
    hasLoginCode: false,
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
    if (email) await this.busy.run(() => this.follow(ask(email), sent))
    else void this.use.notices.tellProblem('LOGIN_UNSUCCESSFUL', 'PLEASE_ENTER_YOUR_EMAIL')
  }

  private async follow(answer: Promise<Sent | null>, sent?: () => void): Promise<void> {
    const { life } = this.screen
    try {
      const reply = await answer
      if (life.ended || !reply?.success) return
      const message = messageOf(reply)
      if (message) this.use.notices.toast(message)
      sent?.()
    } catch (refusal) {
      if (!life.ended) this.use.notices.tellFailure('LOGIN_UNSUCCESSFUL', refusal)
    }
  }
}

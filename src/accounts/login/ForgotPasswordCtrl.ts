import { reactive } from 'vue'
import type { SuccessReply } from '../../customer/records'
import { getAuthenticateHttpConfig } from '../../foundation/http/ConfigService'
import { handleInput } from '../../foundation/http/handleInput'
import { messageOf, parseReply, refusalIn, succeeded } from '../../foundation/http/reply'
import { Busy } from '../../foundation/screens/Busy'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import { stepBack } from '../stepBack'

/** E-mails instructions for choosing a new password. */
export class ForgotPasswordCtrl {
  readonly state = reactive({ forgotPasswordData: { email: '' } })
  readonly busy = new Busy()

  constructor(
    private readonly use: Services,
    private readonly screen: Screen<'app.forgot-password'>,
  ) {
    const { params } = screen
    this.state.forgotPasswordData.email = handleInput(params.email)
    screen.onBack(() => this.back())
    use.config.getResetUrl().catch(() => {})
  }

  async activateRecaptcha(): Promise<void> {
    const { captcha } = this.use
    const email = handleInput(this.state.forgotPasswordData.email)
    if (!email) {
      void this.use.notices.tellProblem('ENTER_EMAIL', 'PLEASE_ENTER_YOUR_EMAIL_ADDRESS')
      return
    }
    await this.busy.run(async () => {
      const passed = await captcha.pass(captcha.verifyInServer, () => !this.screen.life.ended)
      // If there is no captcha, the request is sent all the same.
      if (passed) await this.resetPassword(email)
    })
  }

  back(): void {
    stepBack(this.use)
  }

  private async resetPassword(email: string): Promise<void> {
    const { navigation, notices, texts } = this.use
    const { life } = this.screen
    let reply: SuccessReply
    try {
      reply = await this.send({ email })
    } catch (refusal) {
      if (!life.ended) notices.tellFailure('ERROR', refusal)
      return
    }
    if (life.ended) return
    const title = 'AN_EMAIL_HAS_BEEN_SENT_TO__EMAIL__WITH_INSTRUCTIONS_ON_HOW_TO_RESET_YOUR_PASSWORD'
    void notices.alert(messageOf(reply) ?? '', texts.t(title, { email }))
    await navigation.go('app.login', { email, password: '' })
  }

  /** Sends the request, which carries neither session nor device. */
  private async send(body: object): Promise<SuccessReply> {
    const { config, platform } = this.use
    const url = await config.getResetUrl()
    const headers = getAuthenticateHttpConfig()
    const answer = await platform.http.send({ method: 'POST', url, headers, body: JSON.stringify(body) })
    const reply = succeeded(answer) ? (parseReply(answer) as SuccessReply) : null
    return reply?.success ? reply : Promise.reject(refusalIn(answer))
  }
}

import { reactive } from 'vue'
import { getAuthenticateHttpConfig } from '../../foundation/http/configService'
import { handleInput } from '../../foundation/http/handleInput'
import { messageOf, parseReply, succeeded } from '../../foundation/http/reply'
import { Busy } from '../../foundation/screens/busy'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'
import type { HttpReply } from '../../platform/platform'
import { stepBack } from '../stepBack'

/** Has instructions e-mailed with which a new password can be chosen. */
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
      // Without a captcha the request goes out all the same.
      if (passed) await this.resetPassword(email)
    })
  }

  back(): void {
    stepBack(this.use)
  }

  /** The request carries neither session nor device. Nothing is said when nobody answers. */
  private async resetPassword(email: string): Promise<void> {
    const { config, navigation, notices, platform, texts } = this.use
    const url = await config.getResetUrl().catch(() => null)
    if (!url) return
    const headers = getAuthenticateHttpConfig()
    const answer = await platform.http.send({ method: 'POST', url, headers, body: JSON.stringify({ email }) })
    const message = messageOf(parseReply(answer))
    if (this.screen.life.ended) return
    if (!isSent(answer)) {
      if (message) void notices.alert(message, texts.t('ERROR'))
      return
    }
    const title = 'AN_EMAIL_HAS_BEEN_SENT_TO__EMAIL__WITH_INSTRUCTIONS_ON_HOW_TO_RESET_YOUR_PASSWORD'
    void notices.alert(message ?? '', texts.t(title, { email }))
    await navigation.go('app.login', { email, password: '' })
  }
}

function isSent(answer: HttpReply): boolean {
  const reply = parseReply(answer)
  return succeeded(answer) && typeof reply === 'object' && !!reply && 'success' in reply && !!reply.success
}

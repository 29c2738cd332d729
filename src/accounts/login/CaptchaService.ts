import type { Services } from '../../foundation/services'

export interface CaptchaReply {
  success?: boolean
  message?: string
}

/** Has the backend verify that a person is there, not a program. */
export class CaptchaService {
  constructor(private readonly use: Services) {}

  verifyInServer = (captchaResponse: string) => this.post('/customer/captchaVerify', { captchaResponse })
  /** Verifies the response, and lifts the block that follows too many attempts. */
  verifyCaptchaAndResetInServer = (captchaResponse: string, username: string) =>
    this.post('/customer/captchaVerifyAndReset', { captchaResponse, username })
  /** Verifies the response, and e-mails a one-time passcode. */
  verifyInServerAndSendOtp = (captchaResponse: string, username: string) =>
    this.post('/customer/captchaVerifyAndSendOtp', { captchaResponse, username })

  /**
   * Shows the captcha, and verifies the response by one of the operations above. Null: it wasn't passed. An alert has
   * said so, unless the person closed the captcha or left the screen.
   */
  async pass(
    verify: (captchaResponse: string) => Promise<CaptchaReply | null>,
    isWanted: () => boolean,
  ): Promise<CaptchaReply | 'unavailable' | null> {
    const answer = await this.use.platform.captcha.challenge()
    if (!isWanted() || answer === 'closed') return null
    if (answer === 'unavailable') return answer
    const reply = await verify(answer.response).catch(() => 'failed' as const)
    if (!isWanted()) return null
    if (reply !== 'failed' && reply?.success) return reply
    const { notices, texts } = this.use
    const problem = reply === 'failed' ? 'SECURITY_CHALLENGE_NOT_VERIFIED' : 'SECURITY_CHALLENGE_FAILED'
    void notices.alert(texts.sentence(problem), texts.t('ERROR'))
    return null
  }

  private post(path: string, body: object): Promise<CaptchaReply | null> {
    return this.use.accountBackend.post<CaptchaReply>(path, body)
  }
}

import { reactive } from 'vue'
import { ifRefused } from '../../foundation/http/AccountChanged'
import type { Services } from '../../foundation/services'

const MOST_FAILURES = 3
const BLOCKED_FOR = 5_000

/** The result of a sign-in. If it failed, `message` says why. */
export interface SecureLoginResult {
  access_token?: string
  /** True: a link to sign in with was e-mailed. */
  magicLinkSent?: boolean
  /** True: a second factor is needed. */
  mfaEnabled?: boolean
  /** True: the second factor is a passcode that was e-mailed. Otherwise, an authenticator app shows it. */
  loginViaOtp?: boolean
  mfaToken?: string
  message?: string
}

export type SignInAnswer = Pick<SecureLoginResult, 'access_token' | 'message'>

export interface Sent {
  success?: boolean
  message?: string
}

/** Signs in with a password, a second factor, a login code or an e-mailed link. */
export class LoginService {
  /** Failed attempts. They are counted here because leaving the screen must not start the count anew. */
  readonly state = reactive({ failedLoginAttemptCount: 0, loginBlockedFlag: false })
  private unblock: ReturnType<typeof setTimeout> | undefined

  constructor(private readonly use: Services) {}

  /** Signs in with a password. After several failures in a row, the next attempt has to wait. */
  async secureLogin(username: string, password: string): Promise<SecureLoginResult | null> {
    const answer = this.post<SecureLoginResult>('/mfa/secureLogin', { username, password, platform: 2 })
    const reply = await ifRefused(answer, () => this.countFailure())
    Object.assign(this.state, { failedLoginAttemptCount: 0, loginBlockedFlag: false })
    return reply
  }

  secureVerify = (mfaToken: string, providedToken: string, username: string) =>
    this.post<SignInAnswer>('/mfa/secureVerify', { mfaToken, providedToken, username })

  /** E-mails a login code. */
  generatePasswordlessKey = (username: string) => this.post<Sent>('/passwordless/generateKey', { username })
  /** E-mails a link to sign in with. */
  generatePasswordlessMagicLink = (username: string) =>
    this.post<Sent>('/passwordless/generateMagicLink', { username })
  /** `magicLinkToken`: the login code, or the token of the link. */
  passwordlessLogin = (username: string, magicLinkToken: string) =>
    this.post<SignInAnswer>('/passwordless/login', { username, magicLinkToken })

  private countFailure(): void {
    const { state } = this
    state.failedLoginAttemptCount += 1
    if (state.failedLoginAttemptCount <= MOST_FAILURES) return
    state.loginBlockedFlag = true
    clearTimeout(this.unblock)
    this.unblock = setTimeout(() => (state.loginBlockedFlag = false), BLOCKED_FOR)
  }

  private post<Reply>(path: string, body: object): Promise<Reply | null> {
    return this.use.accountBackend.post<Reply>(path, body)
  }
}

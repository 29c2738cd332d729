import type { Lifetime } from '../../foundation/screens/Lifetime'
import { messageOf } from '../../foundation/http/reply'
import type { Services } from '../../foundation/services'
import type { SecureLoginResult } from './LoginService'

/**
 * Signs in with a password. Null: it failed, and an alert has said why. After too many attempts, a captcha comes, and
 * once it is passed, the same password is tried again.
 */
export async function signInWithPassword(
  use: Services,
  life: Lifetime,
  email: string,
  password: string,
  mayPassCaptcha = true,
): Promise<SecureLoginResult | null> {
  try {
    return (await use.login.secureLogin(email, password)) ?? {}
  } catch (refusal) {
    if (life.ended) return null
    const tooMany = messageOf(refusal)?.includes('Too many Attempts')
    if (tooMany && mayPassCaptcha) {
      const passed = passCaptcha(use, life, email)
      use.notices.tellFailure('LOGIN_UNSUCCESSFUL', refusal, whenTrue(passed))
      return (await passed) ? signInWithPassword(use, life, email, password, false) : null
    }
    use.notices.tellFailure('LOGIN_UNSUCCESSFUL', refusal)
    return null
  }
}

async function passCaptcha({ captcha }: Services, life: Lifetime, email: string): Promise<boolean> {
  const reply = await captcha.pass(
    (response) => captcha.verifyCaptchaAndResetInServer(response, email),
    () => !life.ended,
  )
  return reply !== 'unavailable' && reply !== null
}

const whenTrue = (answer: Promise<boolean>) =>
  new Promise<void>((resolve) => void answer.then((isTrue) => isTrue && resolve()))

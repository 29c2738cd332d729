import type { Captcha, CaptchaAnswer } from '../platform'

/** Gives the answers that a test has put here, then says that there is no challenge. */
export class ScriptedCaptcha implements Captcha {
  readonly answers: CaptchaAnswer[] = []

  challenge = async () => this.answers.shift() ?? 'unavailable'
}

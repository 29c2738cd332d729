import { messageOf } from '../../foundation/http/reply'
import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'

/** Sends a passcode by e-mail to somebody who has lost their authenticator, once a captcha is passed. */
export async function sendPasscode(use: Services, life: Lifetime, email: string): Promise<void> {
  const { captcha, notices, texts } = use
  const reply = await captcha.pass(
    (response) => captcha.verifyInServerAndSendOtp(response, email),
    () => !life.ended,
  )
  if (!reply) return
  if (reply === 'unavailable') {
    void notices.alert(texts.t('FEATURE_UNAVAILABLE'), texts.title('ERROR'))
    return
  }
  const sent = texts.t('A_PASSCODE_SHOULD_BE_ON_ITS_WAY_TO__EMAIL_', { email })
  void notices.alert(messageOf(reply) ?? sent, texts.title('SUCCESS'))
}

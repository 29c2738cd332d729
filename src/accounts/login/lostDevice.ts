import { messageOf } from '../../foundation/http/reply'
import { onItsWay } from './loginService'
import type { Lifetime } from '../../foundation/screens/lifetime'
import type { Services } from '../../foundation/services'
import { capitalizeFirstLetter } from '../../foundation/values/text'

type Uses = Pick<Services, 'captcha' | 'notices' | 'texts'>

/** Who has lost the authenticator passes a captcha and gets a passcode by e-mail instead. */
export async function sendPasscode(use: Uses, life: Lifetime, email: string): Promise<void> {
  const { captcha, notices, texts } = use
  const reply = await captcha.pass(
    (response) => captcha.verifyInServerAndSendOtp(response, email),
    () => !life.ended,
  )
  if (!reply) return
  if (reply === 'unavailable') {
    void notices.alert('feature unavailable', capitalizeFirstLetter(texts.t('ERROR')))
    return
  }
  const sent = `${onItsWay(email)} if this is a valid email address. Enter the OTP above to proceed.`
  void notices.alert(messageOf(reply) ?? sent, capitalizeFirstLetter(texts.t('SUCCESS')))
}

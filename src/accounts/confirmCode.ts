import type { Services } from '../foundation/services'

/** Asks for the code that was sent by e-mail. False: another one was typed, and an alert has said so. */
export async function confirmCode({ notices, platform, texts }: Services, code: string): Promise<boolean> {
  const typed = await platform.dialogs.prompt({
    title: texts.t('VERIFICATION_NEEDED'),
    message: texts.t('PLEASE_ENTER_THE_VERIFICATION_CODE_SENT_TO_YOUR_EMAIL'),
    kind: /^\d+$/.test(code) ? 'digits' : 'text',
    ok: texts.t('OK'),
    cancel: texts.t('CANCEL'),
  })
  if (typed === null) return false
  if (code && typed === code) return true
  const message = texts.sentence('THE_VERIFICATION_CODE_YOU_PROVIDED_IS_INVALID')
  void notices.alert(message + texts.t('PLEASE_TRY_AGAIN'), texts.t('VERIFICATION_FAILED'))
  return false
}

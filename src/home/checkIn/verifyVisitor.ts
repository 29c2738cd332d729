import type { Services } from '../../foundation/services'

type Uses = Pick<Services, 'build' | 'notices' | 'platform' | 'texts'>

/** Asks for the code that the site has sent by e-mail. A build without one lets nobody in. */
export async function verifyVisitor({ build, notices, platform, texts }: Uses): Promise<boolean> {
  const { CHECK_IN_VERIFICATION_CODE } = build.settings
  const typed = await platform.dialogs.prompt({
    title: texts.t('VERIFICATION_NEEDED'),
    message: texts.t('PLEASE_ENTER_THE_VERIFICATION_CODE_SENT_TO_YOUR_EMAIL'),
    ok: texts.t('OK'),
    cancel: texts.t('CANCEL'),
  })
  if (typed === null) return false
  if (CHECK_IN_VERIFICATION_CODE && typed === CHECK_IN_VERIFICATION_CODE) return true
  const message = texts.t('THE_VERIFICATION_CODE_YOU_PROVIDED_IS_INVALID') + texts.t('FULL_STOP')
  await notices.alert(message + texts.t('PLEASE_TRY_AGAIN'), texts.t('VERIFICATION_FAILED'))
  return false
}

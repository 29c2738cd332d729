import { confirmCode } from '../../accounts/confirmCode'
import type { Services } from '../../foundation/services'

/** Asks for the code that the site has sent by e-mail. A build without one lets nobody in. */
export function verifyVisitor(use: Services): Promise<boolean> {
  return confirmCode(use, use.build.settings.CHECK_IN_VERIFICATION_CODE)
}

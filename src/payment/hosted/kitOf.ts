/*
 * Finds the platform's plugin for a payment, and holds the text key that the charging falls back
 * on when an answer brings no words.
 */
import type { Services } from '../../foundation/services'
import type { PaymentKits } from '../../platform/platform'
import type { PaymentLog } from './paymentLog'

export const KIT_FAILED = 'SOMETHING_WENT_WRONG_WHILE_PROCESSING_PAYMENT'

/** A provider's plugin. Null: this build has none, and people know. */
export function kitOf<Name extends keyof PaymentKits>(
  { notices, platform, texts }: Services,
  name: Name,
  log: PaymentLog,
): PaymentKits[Name] {
  const kit = platform.paymentKits[name]
  if (kit) return kit
  log('plugin not found')
  // Not awaited, so the caller gets its null while the alert may still be open.
  void notices.alert(texts.t('YOU_CANT_PAY_HERE_IN_THIS_APP_YET___'), texts.t('ERROR'))
  return null
}

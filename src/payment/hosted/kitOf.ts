import type { Services } from '../../foundation/services'
import type { PaymentKits } from '../../platform/platform'

/** A provider's plugin. Null: this build has none, and people know. */
export function kitOf<Name extends keyof PaymentKits>(
  { notices, platform, texts }: Pick<Services, 'notices' | 'platform' | 'texts'>,
  name: Name,
): PaymentKits[Name] {
  const kit = platform.paymentKits[name]
  if (!kit) void notices.alert(texts.t('PLEASE_PAY_WITH_THE_APP_ON_YOUR_PHONE'), texts.t('ERROR'))
  return kit
}

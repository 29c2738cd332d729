/*
 * Picks one message for a scanned code that opened nothing, shows it as an alert and records the
 * failed scan with a reason.
 */
import type { Services } from '../../foundation/services'

/** Says why a code leads nowhere. */
export function tellUnread(
  { actions, buildings, notices, texts }: Services,
  { code, kind }: { code: string; kind: 'notToday' | 'webAddress' | 'unknown' },
): void {
  const instead = (what: string) =>
    `${what}${texts.t('COLON')} ${code}${texts.t('FULL_STOP')} ${texts.sentence('PLEASE_SCAN_THE_PRODUCT_BAR_CODE_OR_QR_CODE')}`
  const tell = (message: string, error = 'menuItemLevel not found') => {
    void notices.alert(message, texts.title('BARCODE_NOT_IN_SYSTEM'))
    actions.record('Scan & Go Scan unsuccessful', { error, qrCode: code }, true, true)
  }
  // The building lookup comes before the web address test, so a check-in code that is also a web
  // address is still told as a check-in code.
  if (kind === 'notToday') tell(texts.sentence('TARGET_IS_A_ROTATING_SUBCATEGORY_NOT_FOR_TODAY'))
  else if (buildings.getLocalBuildingByCode(code))
    tell(instead(texts.t('YOU_HAVE_SCANNED_A_SITE_CHECK_IN_CODE')), 'scanned a check-in code')
  else if (kind === 'webAddress') tell(instead(texts.t('YOU_HAVE_SCANNED_A_WEBSITE')), 'scanned a website')
  else tell(texts.t('BARCODE__CODE__NOT_IN_SYSTEM_ERROR_MESSAGE', { code }))
}

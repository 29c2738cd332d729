import type { Services } from '../../foundation/services'
import type { OpenPage } from '../../platform/platform'

/** Whether an address leads to another app, such as that of a bank. Others are the page's own, or run something. */
export const isForOtherApp = (address: string): boolean =>
  /^[a-z][a-z\d+.-]*:/i.test(address) &&
  !/^(?:https?|about|blob|content|data|file|javascript):/i.test(address)

/** Opens a provider's own page above the app. Null: it can't be opened, and people have been told. */
export function openPaymentPage({ notices, platform, texts }: Services, address: string): OpenPage | null {
  try {
    const page = platform.browser.open(address, platform.name === 'android' ? 'private' : 'tab')
    page.follow({
      address(next) {
        if (isForOtherApp(next)) platform.browser.open(next, 'system')
      },
    })
    return page
  } catch (reason) {
    const title = texts.title('THERE_WAS_AN_ERROR_OPENING_THE_PAYMENT_PAGE')
    void notices.alert(reason instanceof Error ? reason.message : String(reason), title)
    return null
  }
}

import type { Services } from '../../foundation/services'
import { capitalizeFirstLetter } from '../../foundation/values/text'
import type { OpenPage } from '../../platform/platform'
import { amountText } from '../purchase/amounts'
import { currencyOf, isOrder, type Purchase } from '../purchase/purchase'

/** Milliseconds before a payment is asked for, and before its page opens. */
export const PAUSE = 1_000

/**
 * Address of a page with the button of Apple's or Google's wallet. Its values stand after the "#": servers keep what
 * comes before it in their logs.
 */
export function buttonPageAddress(
  use: Services,
  page: string,
  what: Purchase,
  inputs: Readonly<Record<string, string>>,
): string {
  const { currency, texts } = use
  const all = {
    ...inputs,
    totalValue: amountText(use, what),
    currencySymbol: currency.getCurrencyMap()[currencyOf(what)] ?? '',
    translatedText: texts.t('AMOUNT_TO_PAY'),
  }
  const parts = Object.entries(all).map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
  return `${page}#${parts.join('&')}`
}

/**
 * Opens a button page above the app. Somebody who has closed it can pay again. Null: it can't be opened, and people
 * know.
 */
export function openButtonPage(
  use: Services,
  what: Purchase,
  address: string,
  failure: PageFailure,
): OpenPage | null {
  const { platform, topUps } = use
  try {
    const page = platform.browser.open(address, 'tab')
    if (isOrder(what.buys)) what.buys.release()
    else topUps.release(what)
    return page
  } catch {
    tellPageFailure(use, failure)
    return null
  }
}

interface PageFailure {
  title: string
  message: string
}

export const tellPageFailure = (
  { notices, texts }: Services,
  { message, title }: PageFailure,
  reason?: string | null,
): void => void notices.alert(texts.lookUp(reason || message), capitalizeFirstLetter(texts.lookUp(title)))

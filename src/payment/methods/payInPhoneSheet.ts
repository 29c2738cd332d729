import type { Services } from '../../foundation/services'
import { STRIPE_APPLEPAY_MERCHANT_IDENTIFIER } from '../../foundation/settings/phoneWallets'
import type { ApplePay } from '../../platform/platform'
import { attemptLabel } from '../orders/attemptLabels'
import type { Charged } from '../orderPayer'
import { currencyOf, isOrder, type Purchase } from '../purchase/purchase'

/**
 * Pays in a sheet of the phone's wallet. `open`: opens that of another provider than Stripe, whose top-ups fail without a
 * word. Null: the sheet was closed, or has failed.
 */
export async function payInPhoneSheet(
  use: Services,
  what: Purchase,
  open?: () => Promise<Charged>,
): Promise<Charged | null> {
  const charged = await (open?.() ?? openSheet(use, what)).catch(() => null)
  if (charged) logAgreement(use, what)
  else tellFailed(use, what.buys, !open)
  return charged
}

/** Logs that somebody has agreed to a top-up by their phone's wallet. The log knows the method alone. */
export function logAgreement({ actions }: Services, { buys, method }: Purchase): void {
  if (!isOrder(buys)) actions.record('Buy credit attempt authentication pass', { token: method })
}

/** Name of whom people pay, in the phone's sheet. */
export function merchantOf({ edition }: Services): string {
  const { partnerName, splashScreenPartnerName } = edition.state
  return `${partnerName} (VIA ${splashScreenPartnerName})`
}

/** Completes Apple's sheet. Without an answer, they may have paid: it mustn't invite them to do so again. */
export const finishIn =
  (sheet: Pick<ApplePay, 'completeLastTransaction'>) =>
  (isPaid: boolean | null): void =>
    void sheet.completeLastTransaction(isPaid === false ? 'failure' : 'success').catch(() => {})

async function openSheet(use: Services, what: Purchase): Promise<Charged | null> {
  const { currency, platform, texts } = use
  const { applePay, googlePay } = platform.walletSheets
  const { amount, buys } = what
  const code = currencyOf(what)
  const units = currency.unitsOf(amount, code)
  const currencyCode = code.toUpperCase()
  if (applePay) {
    const name = texts.t(isOrder(buys) ? 'TOTAL' : 'CREDIT')
    const items = [name, merchantOf(use)].map((label) => ({ label, amount: units }))
    const { paymentMethod } = await applePay.makePaymentRequest({
      items,
      merchantIdentifier: STRIPE_APPLEPAY_MERCHANT_IDENTIFIER,
      currencyCode,
      countryCode: 'GB',
      billingAddressRequirement: 'none',
      shippingAddressRequirement: 'none',
      shippingType: 'store',
    })
    return { method: 'applePay', token: paymentMethod, finish: finishIn(applePay) }
  }
  const places = currency.getDecimalPlaces()[code] ?? 2
  const token = await googlePay?.requestPayment(units.toFixed(places), currencyCode)
  return token?.startsWith('tok_') ? { method: 'googlePay', token } : null
}

function tellFailed(
  { actions, notices, texts }: Services,
  buys: Purchase['buys'],
  tellsTopUps: boolean,
): void {
  const attempt = isOrder(buys) ? `${attemptLabel(buys.payer)} error` : 'Buy credit attempt failure'
  actions.record(attempt, { error: 'no payment' }, true)
  if (isOrder(buys) ? buys.payer.kind === 'scan' : !tellsTopUps) return
  void notices.alert(texts.t('PAYMENT_AUTHENTICATION_FAILED'), texts.t('ERROR'))
}

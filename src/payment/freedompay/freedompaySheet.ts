/*
 * Turns a purchase into a request to the phone's own Apple or Google sheet, and the sheet's answer
 * into a charge. The charge's token is a prefix with the card as JSON behind it, and both cards
 * have the same seven fields, where a missing part becomes an empty text. Nothing is sent to the
 * backend here, and nothing is caught: a sheet that rejects makes the call reject too.
 */
import type { Services } from '../../foundation/services'
import {
  FREEDOMPAY_APPLEPAY_NATIVE_MERCHANT_CAPABILITIES,
  FREEDOMPAY_APPLEPAY_NATIVE_MERCHANT_IDENTIFIER,
  FREEDOMPAY_APPLEPAY_NATIVE_SUPPORTED_NETWORKS,
  FREEDOMPAY_GOOGLEPAY_NATIVE_GATEWAY,
} from '../../foundation/settings/phoneWallets'
import { merchantOf, finishIn } from '../methods/payInPhoneSheet'
import type { Charged } from '../orderPayer'
import { currencyOf, isOrder, type Purchase } from '../purchase/purchase'

/** Opens Apple's sheet. The backend takes the money with the card that it gives. */
export async function payByApple(use: Services, what: Purchase): Promise<Charged> {
  const { currency, platform, texts } = use
  // The `!` is no check at run time, so callers must come here only where the platform has this
  // sheet.
  const sheet = platform.walletSheets.freedompayApple!
  const amount = currency.unitsOf(what.amount, currencyOf(what))
  const name = texts.t(isOrder(what.buys) ? 'TOTAL' : 'CREDIT')
  // Both items carry the full amount. Apple's sheet takes the last one, the merchant, as the
  // total, so the two aren't added up.
  const paid = await sheet.makePaymentRequest({
    items: [name, merchantOf(use)].map((label) => ({ label, amount })),
    merchantIdentifier: FREEDOMPAY_APPLEPAY_NATIVE_MERCHANT_IDENTIFIER,
    supportedNetworks: FREEDOMPAY_APPLEPAY_NATIVE_SUPPORTED_NETWORKS,
    merchantCapabilities: FREEDOMPAY_APPLEPAY_NATIVE_MERCHANT_CAPABILITIES,
    ...placeOf(what),
    billingAddressRequirement: 'all',
    shippingAddressRequirement: 'none',
    shippingType: 'store',
  })
  // The last four digits are the second word of the display name: 'Visa 1234' gives '1234', and a
  // single word gives an empty text.
  const card = {
    token: paid.paymentData,
    cardScheme: paid.paymentMethodNetwork?.toLowerCase() ?? '',
    cardLastFour: paid.paymentMethodDisplayName?.split(' ')[1] ?? '',
    firstName: paid.billingNameFirst ?? '',
    lastName: paid.billingNameLast ?? '',
    postalCode: paid.billingPostalCode ?? '',
    street1: paid.billingAddressStreet ?? '',
  }
  return {
    method: what.method,
    token: `applepay-inapp:${JSON.stringify(card)}`,
    isPersonal: true,
    finish: finishIn(sheet),
  }
}

/** The card from Google's sheet. Any part may be missing. */
interface GooglePayment {
  paymentMethodData?: {
    tokenizationData?: { token?: string }
    info?: {
      cardNetwork?: string
      cardDetails?: string
      billingAddress?: { name?: string; postalCode?: string; address1?: string }
    }
  }
}

/** Opens Google's sheet. The backend takes the money with the card that it gives. */
export async function payByGoogle(
  { currency, edition, platform }: Services,
  what: Purchase,
  merchantId: string,
): Promise<Charged> {
  const { googleBundleIdName, partnerName } = edition.state
  // This sheet gets the amount as text with two decimals, so 12.5 goes out as '12.50', while
  // Apple's gets a number.
  const answer = await platform.walletSheets.freedompayGoogle!.makePaymentRequest({
    merchantId,
    gateway: FREEDOMPAY_GOOGLEPAY_NATIVE_GATEWAY,
    gpMerchantName: partnerName,
    gpMerchantId: googleBundleIdName,
    purpose: 'Payment for your order',
    amount: currency.unitsOf(what.amount, currencyOf(what)).toFixed(2),
    ...placeOf(what),
  })
  // The answer is JSON text, and text that can't be parsed throws. The `{}` defaults let the
  // reading go on where a part is left out.
  const { info = {}, tokenizationData } = (JSON.parse(answer) as GooglePayment).paymentMethodData ?? {}
  const { address1 = '', name = '', postalCode = '' } = info.billingAddress ?? {}
  // Google gives the name in one piece. Its last word becomes the last name and the rest the first
  // name: 'A B C' gives 'A B' and 'C', and a single word is a last name only.
  const names = name.split(' ').filter(Boolean)
  const card = {
    token: tokenizationData?.token ?? '',
    cardScheme: info.cardNetwork?.toLowerCase() ?? '',
    cardLastFour: info.cardDetails ?? '',
    firstName: names.slice(0, -1).join(' '),
    lastName: names.at(-1) ?? '',
    postalCode,
    street1: address1,
  }
  return { method: what.method, token: `googlepay-inapp:${JSON.stringify(card)}`, isPersonal: true }
}

/**
 * Both codes go out in capitals. `||` replaces an empty country as well as a missing one, so a
 * purchase without a store counts as 'GB'.
 */
const placeOf = (what: Purchase) => ({
  currencyCode: currencyOf(what).toUpperCase(),
  countryCode: (what.store?.country || 'GB').toUpperCase(),
})

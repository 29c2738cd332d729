/*
 * Pays a begun payment in the wallet sheet on the phone itself. The payment is noted first, then
 * the sheet asks for the money, and its receipt becomes the token of the charge. A sheet that
 * rejects, for whatever reason, ends in forgetPayment, whose answer becomes the end of the charge.
 */
import type { Services } from '../../foundation/services'
import {
  JUDOPAY_APPLEPAY_NATIVE_MERCHANT_CAPABILITIES,
  JUDOPAY_APPLEPAY_NATIVE_MERCHANT_IDENTIFIER,
  JUDOPAY_APPLEPAY_NATIVE_PAYMENT_METHODS,
  JUDOPAY_APPLEPAY_NATIVE_SUPPORTED_NETWORKS,
} from '../../foundation/settings/phoneWallets'
import { forgetPayment, notePayment } from '../hosted/notePayment'
import { finishIn, merchantOf } from '../methods/payInPhoneSheet'
import { currencyOf, isOrder, type ChargeEnd, type Purchase } from '../purchase/purchase'
import type { Begun } from './judopay'

/** Opens the phone's own sheet. Whoever closes it, or sees it fail, is told there. */
export async function payInSheet(
  use: Services,
  what: Purchase,
  { credentials, request }: Begun,
): Promise<ChargeEnd> {
  const { currency, platform, texts } = use
  const { judopay } = platform.walletSheets
  // Both rows of the sheet show this sum. Apple reads the last row as the grand total for the
  // merchant named there, so the two aren't added up. The payment itself carries request.amount
  // instead.
  const amount = currency.unitsOf(what.amount, currencyOf(what))
  // The app may be killed before it can use the money.
  await notePayment(use, what)
  try {
    const paid = await judopay!.makePaymentRequest({
      items: [texts.t('TOTAL'), merchantOf(use)].map((label) => ({ label, amount })),
      merchantIdentifier: JUDOPAY_APPLEPAY_NATIVE_MERCHANT_IDENTIFIER,
      supportedNetworks: JUDOPAY_APPLEPAY_NATIVE_SUPPORTED_NETWORKS,
      merchantCapabilities: JUDOPAY_APPLEPAY_NATIVE_MERCHANT_CAPABILITIES,
      paymentMethods: JUDOPAY_APPLEPAY_NATIVE_PAYMENT_METHODS,
      transactionType: isOrder(what.buys) ? 'preauth' : 'sale',
      currencyCode: request.currency,
      countryCode: (what.store?.country || 'GB').toUpperCase(),
      billingAddressRequirement: 'none',
      shippingAddressRequirement: 'none',
      shippingType: 'store',
      judoId: credentials.judopayId,
      judoApiToken: credentials.judopayApiToken,
      judoApiSecret: credentials.judopaySecretPreAuth ?? '',
      yourConsumerReference: request.yourConsumerReference,
      yourPaymentReference: request.yourPaymentReference,
      amount: String(request.amount),
    })
    // The sheet has answered by now, so a throw here would land in the catch and forget a payment
    // that went through. An undefined field therefore becomes empty text.
    const low = (text = '') => text.toLowerCase()
    const card = {
      token: paid.receiptId,
      cardScheme: low(paid.cardScheme),
      cardLastFour: low(paid.cardLastFour),
      typeCard: low(paid.paymentMethodTypeCard),
    }
    // An order is only reserved by 'preauth', so isTaken is false for it; a top-up is a 'sale' and
    // is taken already. The sheet waits for finish, which reports a failure only when given false,
    // not null.
    return {
      method: what.method,
      token: `applepay-inapp:${JSON.stringify(card)}`,
      isTaken: !isOrder(what.buys),
      finish: finishIn(judopay!),
    }
  } catch {
    return forgetPayment(use, what)
  }
}

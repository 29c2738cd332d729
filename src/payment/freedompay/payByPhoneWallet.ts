/*
 * Picks the way in which a phone wallet pays. The native sheet needs the wallet's feature flag,
 * and for Google a merchant id as well; whatever falls short of that goes on to the page instead
 * of being refused.
 */
import type { Services } from '../../foundation/services'
import { payInPhoneSheet } from '../methods/payInPhoneSheet'
import type { Charged } from '../orderPayer'
import { isOrder, type Purchase } from '../purchase/purchase'
import { payByApple, payByGoogle } from './freedompaySheet'
import { payOnPage } from './payOnPage'

/**
 * `payOnPage` looks up its `wallets` by these same two names without a check, so a new name here
 * needs an entry there.
 */
export const isPhoneWallet = (method: string): boolean => method === 'applePay' || method === 'googlePay'

/** Pays by the phone's own sheet, or on a page outside the app where there is none. */
export async function payByPhoneWallet(use: Services, what: Purchase): Promise<Charged | null> {
  const { build, freedompay } = use
  const { buys, method } = what
  const { useNativeApplePayFreedompay, useNativeGooglePayFreedompay } = build.settings.features
  if (method === 'applePay' && useNativeApplePayFreedompay)
    return payInPhoneSheet(use, what, () => payByApple(use, what))
  if (method === 'googlePay' && useNativeGooglePayFreedompay) {
    // Only an order names a shop here; credentials for credit are asked for with null.
    const credentials = await freedompay.credentialsOrNone(isOrder(buys) ? buys.payer.store.id : null)
    const { freedompayGooglePayMerchantId: merchantId } = credentials
    if (merchantId) return payInPhoneSheet(use, what, () => payByGoogle(use, what, merchantId))
  }
  return payOnPage(use, what)
}

import type { Services } from '../../foundation/services'
import type { PaymentProvider } from '../../foundation/settings/payment'
import type { BuildFeatures } from '../../foundation/settings/build'

/** Name of the phone's own wallet, as in `defaultPayment`. */
export type PhoneWallet = 'applePay' | 'googlePay'

/** `sheet`: the phone tells whether its sheet can pay. `page`: the provider has a page for it. */
type Way = 'sheet' | 'page' | null

type Features = Pick<
  BuildFeatures,
  | 'googlePayApproved'
  | 'useNativeApplePayFreedompay'
  | 'useNativeApplePayJudopay'
  | 'useNativeGooglePayFreedompay'
>

type Name = Services['platform']['name']

/** The wallet that a phone has, and how a provider takes money from it. */
export function phoneWalletWay(
  provider: PaymentProvider,
  phone: Name,
  features: Features,
): { wallet: PhoneWallet; way: Way } | null {
  if (phone === 'web') return null
  const native = (isNative: boolean): Way => (isNative ? 'sheet' : 'page')
  const ways: Partial<Record<PaymentProvider, Record<PhoneWallet, Way>>> = {
    STRIPE: { applePay: 'sheet', googlePay: 'sheet' },
    FREEDOMPAY: {
      applePay: native(features.useNativeApplePayFreedompay),
      googlePay: native(features.useNativeGooglePayFreedompay),
    },
    JUDOPAY: { applePay: native(features.useNativeApplePayJudopay), googlePay: null },
    NETS: { applePay: 'page', googlePay: null },
    WORLDLINESWISS: { applePay: 'page', googlePay: 'page' },
  }
  const wallet = phone === 'ios' ? 'applePay' : 'googlePay'
  const isAllowed = wallet === 'applePay' || features.googlePayApproved
  return { wallet, way: (isAllowed && ways[provider]?.[wallet]) || null }
}

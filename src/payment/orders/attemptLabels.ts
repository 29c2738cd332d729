import type { PaymentProvider } from '../../foundation/settings/payment'
import type { PayingHost } from '../payingHost'

type Host = Pick<PayingHost, 'orderType' | 'word'>

/** Begins what the action log keeps of a press of pay. */
export const attemptLabel = ({ orderType, word }: Host): string =>
  `Purchase Attempt type ${word === 'scan' ? 'Scan & Go' : orderType}`

/** Providers that take every payment themselves, on a page or by a kit. */
const providers: Partial<Record<PaymentProvider, string>> = {
  ADYEN: 'Adyen',
  MULTISAFEPAY: 'MultisafePay',
  NETS: 'Nets',
  RAZORPAY: 'Razorpay',
  WORLDLINE: 'Worldline',
  WORLDLINEBLUE: 'Worldlineblue',
  WORLDLINESWISS: 'Worldlineswiss',
}
/** Others do so for the wallets of phones alone. */
const walletPages: Partial<Record<PaymentProvider, string>> = { FREEDOMPAY: 'Freedompay', JUDOPAY: 'Judopay' }
const phoneWallets: Partial<Record<string, string>> = { applePay: 'ApplePay', googlePay: 'GooglePay' }

/** Nobody can pay yet. */
export function blockedLabel(provider: PaymentProvider, method: string): string {
  const wallet = walletPages[provider] && phoneWallets[method]
  const begun = wallet ? `${walletPages[provider]} ${wallet}` : method !== 'none' && providers[provider]
  return begun ? `initialize ${begun} blocked` : 'Purchase Attempt blocked'
}

/** These ends have labels of their own where people pay for what they hold. */
const atShelf: Partial<Record<string, string>> = {
  unsuccessful: 'Scan & Go Purchase failure',
  error: 'Scan & Go Purchase error',
  'requires further action': 'Scan & Go Purchase required further action',
}

export const endLabel = (host: Host, end: string): string =>
  (host.word === 'scan' && atShelf[end]) || `${attemptLabel(host)} ${end}`

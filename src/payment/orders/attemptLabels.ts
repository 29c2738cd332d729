import type { PaymentProvider } from '../../foundation/settings/payment'
import type { OrderPayer } from '../orderPayer'
import { providers } from '../providers'

type LabelledOrder = Pick<OrderPayer, 'kind' | 'orderType'>

/** The beginning of all labels for a press of pay in the action log. */
export const attemptLabel = ({ kind, orderType }: LabelledOrder): string =>
  `Purchase Attempt type ${kind === 'scan' ? 'Scan & Go' : orderType}`

const phoneWallets: Partial<Record<string, string>> = { applePay: 'ApplePay', googlePay: 'GooglePay' }

/** Label of a press of pay that came too early. */
export function blockedLabel(provider: PaymentProvider, method: string): string {
  const { loggedAs, walletsLoggedAs } = providers[provider]
  const wallet = walletsLoggedAs && phoneWallets[method]
  const begun = wallet ? `${walletsLoggedAs} ${wallet}` : method !== 'none' && loggedAs
  return begun ? `initialize ${begun} blocked` : 'Purchase Attempt blocked'
}

/** Labels of these ends where people pay for what they hold. */
const atShelf: Partial<Record<string, string>> = {
  unsuccessful: 'Scan & Go Purchase failure',
  error: 'Scan & Go Purchase error',
  'requires further action': 'Scan & Go Purchase required further action',
}

export const endLabel = (payer: LabelledOrder, end: string): string =>
  (payer.kind === 'scan' && atShelf[end]) || `${attemptLabel(payer)} ${end}`

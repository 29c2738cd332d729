import type { PaymentProvider } from '../../foundation/settings/payment'
import { paymentProviders } from '../../foundation/settings/payment'
import type { Services } from '../../foundation/services'
import type { Charge } from './purchase'
import type { Uses as CardUses } from './stripeCharge'

type Uses = CardUses & Pick<Services, 'paymentProvider'>

type Charging = (use: Uses) => Charge

/** How each provider takes money. Its code comes only where a site needs it. */
const charges: Partial<Record<PaymentProvider, () => Promise<Charging>>> = {}

const stripe = async () => (await import('./stripeCharge')).stripeCharge

/** The charge of the site's provider. Providers without one of their own use that of Stripe. */
export const chargeOf =
  (use: Uses): Charge =>
  async (what) => {
    const provider = paymentProviders[use.paymentProvider.state.selectedPaymentProvider]
    const charging = await (charges[provider] ?? stripe)()
    return charging(use)(what)
  }

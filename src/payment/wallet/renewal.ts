import type { CreditRenewal } from '../../customer/records'
import { usualAmount, type TopUpAmounts } from './topUpAmounts'

/** Of a balance that nobody has asked to keep up. */
export const newRenewal = (offered: TopUpAmounts, paymentProviderId: number): CreditRenewal => ({
  active: false,
  amount: usualAmount(offered),
  threshold: offered.thresholds[0]!,
  token: '',
  paymentProviderId,
})

/** Settings from before the site has changed what it offers. */
export function fitRenewal(stored: CreditRenewal, { amounts, thresholds }: TopUpAmounts): CreditRenewal {
  const nearest = (options: readonly number[], wanted: number) =>
    options.includes(Math.trunc(wanted)) ? Math.trunc(wanted) : options[0]!
  return {
    ...stored,
    amount: nearest(amounts, Number(stored.amount)),
    threshold: nearest(thresholds, Number(stored.threshold)),
  }
}

import type { CreditRenewal } from '../../customer/records'
import { usualAmount, type TopUpAmounts } from './topUpAmounts'

/** Settings of a balance for which nobody has chosen automatic top-ups. */
export const newRenewal = (offered: TopUpAmounts, paymentProviderId: number): CreditRenewal => ({
  active: false,
  amount: usualAmount(offered),
  threshold: offered.thresholds[0]!,
  token: '',
  paymentProviderId,
})

/** Settings that fit what the site offers now. `amount`: takes the place of one that it no longer offers. */
export function fitRenewal(
  stored: CreditRenewal,
  { amounts, thresholds }: TopUpAmounts,
  amount = amounts[0]!,
): CreditRenewal {
  const offered = (options: readonly number[], wanted: number, other: number) =>
    options.includes(Math.trunc(wanted)) ? Math.trunc(wanted) : other
  return {
    ...stored,
    amount: offered(amounts, Number(stored.amount), amount),
    threshold: offered(thresholds, Number(stored.threshold), thresholds[0]!),
  }
}

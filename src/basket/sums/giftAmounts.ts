import type { Store, TippingOption } from '../../catalogue/records/store'

/** What somebody adds to an order on top of its price. All amounts are in the lowest unit; `ratio` makes a whole one. */

/** The tip as an amount. It stays when the basket changes later: people tip what they have seen. */
export function tipOf(
  { type, value }: Pick<TippingOption, 'type' | 'value'>,
  total: number,
  ratio: number,
): number {
  // While there is nothing to pay, a percentage is one of a whole unit, so that the choices still differ.
  const tip = type === 'percentage' ? ((total || ratio) * value) / 100 : value
  return Math.max(Math.round(tip), 0)
}

/** What is missing to the next whole unit. */
export function roundUpAmount(total: number, ratio: number): number {
  return Math.ceil(total / ratio) * ratio - total
}

export function changedDonation(
  donation: number,
  change: 1 | -1,
  store: Pick<Store, 'donationIncrement'>,
): number {
  return Math.max(donation + change * Math.max(store.donationIncrement, 1), 0)
}

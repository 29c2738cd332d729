import type { Services } from '../../foundation/services'
import type { Store } from '../records/store'

/** The carbon footprint of a dish in words. German stores count in grams. */
export function carbonText(
  { currency, texts }: Services,
  { isGermanyStore }: Pick<Store, 'isGermanyStore'>,
  grams: number,
): string {
  if (!isGermanyStore) return `${currency.formatCount(grams / 1000, 2)} ${texts.t('KG_CO2')}`
  const rounded = Math.round(grams * 10) / 10
  return `${currency.formatCount(rounded, Number.isInteger(rounded) ? 0 : 1)} ${texts.t('G_CO2')}`
}

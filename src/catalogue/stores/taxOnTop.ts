import type { Store } from '../records/store'

const countries = ['US', 'CA']

/** Whether a store names its prices without tax, which comes on top. */
export const hasTaxOnTop = ({ country }: Pick<Store, 'country'>): boolean => countries.includes(country)

import { askBank } from '../cards/cardLibrary'
import { payInPhoneSheet } from '../methods/payInPhoneSheet'
import type { Charging } from './charges'
import { isOrder } from './purchase'

/** The phone's own sheet gives a token. A saved card is charged by its id, and its bank may want to know more. */
export const stripe: Charging = {
  charge: (use) => async (what) => {
    const { buys, method, store } = what
    if (method === use.phoneWallet.state.ready) return (await payInPhoneSheet(use, what)) ?? 'refused'
    return { method, token: method, authenticate: askBank(use, store, isOrder(buys)) }
  },
}

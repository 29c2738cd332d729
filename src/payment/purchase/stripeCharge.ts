import type { Services } from '../../foundation/services'
import { askBank } from '../cards/cardLibrary'
import type { Charging } from './charges'
import { isOrder } from './purchase'

type Uses = Pick<Services, 'partner' | 'phoneWallet' | 'platform'>

/** The phone's own sheet gives a token. A saved card is charged by its id, and its bank may want to know more. */
export const stripe: Charging<Uses> = {
  charge: (use) => async (what) => {
    const { buys, method, store } = what
    if (method === use.phoneWallet.state.ready) return use.phoneWallet.pay(what)
    return { method, token: method, authenticate: askBank(use, store, isOrder(buys)) }
  },
}

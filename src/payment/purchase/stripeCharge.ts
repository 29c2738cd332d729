import type { Services } from '../../foundation/services'
import { askBank } from '../cards/cardLibrary'
import type { Charging } from './charges'

type Uses = Pick<Services, 'partner' | 'phoneWallet' | 'platform'>

/** The phone's own sheet gives a token. A saved card is charged by its id, and its bank may want to know more. */
export const stripe: Charging<Uses> = {
  charge:
    (use) =>
    async ({ amount, method, store }) =>
      method === use.phoneWallet.state.ready
        ? use.phoneWallet.pay({ amount, store, what: 'CREDIT' })
        : { method, token: method, authenticate: askBank(use, store) },
}

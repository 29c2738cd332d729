import type { Lifetime } from '../../foundation/screens/Lifetime'
import type { Services } from '../../foundation/services'
import type { TesselCredentials, TesselIssuer } from '../TesselAccountService'
import { tokenInAddress, tokenInAssertion } from './issuerTokens'

export type PageProof = Pick<TesselCredentials, 'token' | 'type'>

/**
 * Opens the issuer's own sign-in, and closes it once it has handed over the proof of the account. Null: the customer
 * has closed it before, or has left the screen. Throws when there is no such page, or when it can't be opened.
 */
export function askIssuerPage(
  { platform }: Services,
  life: Lifetime,
  { authURL, tesselEssoAssertionUrl: assertion }: TesselIssuer,
  kind: 'address' | 'assertion',
): Promise<PageProof | null> {
  if (!authURL) throw new Error('invalid sign-in URL')
  if (kind === 'assertion' && !assertion) throw new Error('invalid assertion URL')
  const page = platform.browser.open(authURL, kind === 'assertion' ? 'private' : 'inApp')

  return new Promise((resolve) => {
    const end = (proof: PageProof | null) => {
      forget()
      page.close()
      resolve(proof)
    }
    const forget = life.onEnd(() => end(null))
    const takeFrom = (markup: string) => {
      const token = tokenInAssertion(markup)
      if (token) end({ token, type: 'oAuthToken' })
    }
    page.follow({
      address(address) {
        const token = kind === 'address' && tokenInAddress(address)
        if (token) end({ token })
      },
      loaded(address, body) {
        if (kind === 'assertion' && address.includes(assertion!)) body().then(takeFrom, () => {})
      },
      closed: () => end(null),
    })
  })
}

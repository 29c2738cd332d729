import type { Services } from '../../foundation/services'
import type { TesselIssuer } from '../TesselAccountService'

/**
 * The proof that an account is the customer's: from the issuer's own `widget`, in the `address` to which its sign-in
 * leads, in an `assertion` that follows it, or typed into a `form` of ours.
 */
type ProofKind = 'widget' | 'address' | 'assertion' | 'form'

export function proofKindOf({ authEmbedded, authType }: TesselIssuer): ProofKind {
  if (authEmbedded) return 'widget'
  if (authType === 'url' || authType === 'studentlink') return 'address'
  return authType.toLowerCase() === 'esso' ? 'assertion' : 'form'
}

/**
 * Issuers at which the customer can link an account. Some show the proof only in their page, which not every app can
 * read.
 */
export const linkableIssuers = ({ platform, tesselAccounts }: Services): readonly TesselIssuer[] =>
  tesselAccounts.state.issuers.filter(
    (issuer) => platform.browser.reachesPages || proofKindOf(issuer) !== 'assertion',
  )

/** Name of the campus card: a site with one issuer calls it by that issuer's name. */
export function campusCardName({ tesselAccounts, texts }: Services): string {
  const [issuer, another] = tesselAccounts.state.issuers
  return (!another && (issuer?.externalName || issuer?.name)) || texts.t('CAMPUS_CARD')
}

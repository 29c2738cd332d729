import { generateUUID } from '../../foundation/values/ids'
import type { Services } from '../../foundation/services'
import { generatePkce } from './proofKey'

/** A sign-in at an OpenID Connect provider, and whether the backend keeps the proof that it needs to finish it. */
export interface OpenIdRequest {
  address: string
  /** Name of the document in which the backend hands over the session. */
  nonce: string
  proof: 'kept' | 'refused' | 'unreachable'
}

/** Prepares a sign-in. `authorisation`: the provider's address with its query. */
export async function openIdRequest(
  { sso }: Services,
  apiKey: string | null,
  authorisation: string,
): Promise<OpenIdRequest> {
  const nonce = generateUUID()
  const state = generateUUID()
  const { codeVerifier, codeChallenge } = await generatePkce()
  const proof = await sso.persistPkce(apiKey, codeVerifier, state).then(
    (reply) => (reply?.success ? 'kept' : 'refused'),
    () => 'unreachable' as const,
  )
  const parameters = `&nonce=${nonce}&code_challenge=${codeChallenge}&code_challenge_method=S256&state=${state}`
  return { address: authorisation + parameters, nonce, proof }
}

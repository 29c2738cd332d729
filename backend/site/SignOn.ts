import { createHash } from 'node:crypto'
import { signOnKey } from '../../src/foundation/settings/demonstration/signOn'
import type { BuildingSsoProvider } from '../../src/customer/SsoService'

/** Ways to sign on at companies that don't use OpenID Connect. */
const others: Record<string, 'saml' | 'managedPhones'> = { harrowell: 'saml', bramwick: 'managedPhones' }

/** The single sign-on of companies: the backend's part between the app and their identity providers. */
export class SignOn {
  /** The companies of a building, by its id. */
  readonly providers: Record<number, BuildingSsoProvider[]> = {
    1: [
      {
        domain: '@harbourhouse.example',
        apiKey: signOnKey('harbourhouse'),
        name: 'work account',
        isPrimary: true,
      },
    ],
  }
  private readonly proofs = new Map<string, string>()

  companyOf(apiKey?: string | null, domain?: string | null): string | null {
    const company = /^@(.+)\.example$/.exec(domain ?? '')?.[1]
    return company && signOnKey(company) === apiKey ? company : null
  }

  kindOf = (company: string) => others[company] ?? 'oidc'

  keepProof(state: string, codeVerifier: string): void {
    this.proofs.set(state, codeVerifier)
  }

  /** Whether the app that asked for the sign-in is the one that left the proof. It counts once. */
  isProven(state: string, codeChallenge: string): boolean {
    const verifier = this.proofs.get(state) ?? ''
    this.proofs.delete(state)
    return createHash('sha256').update(verifier).digest('base64url') === codeChallenge
  }
}

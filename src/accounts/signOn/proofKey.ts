/** The proof that the app which asked for a sign-in is the one that finishes it (RFC 7636). */
export interface PkcePair {
  codeVerifier: string
  codeChallenge: string
}

const VERIFIER_LENGTH = 64
const unreserved = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-._~'
/** Bytes from here on are skipped: they would make the first characters more frequent than the others. */
const FAIR = 256 - (256 % unreserved.length)

export function generateCodeVerifier(): string {
  let verifier = ''
  while (verifier.length < VERIFIER_LENGTH) {
    const [byte = FAIR] = crypto.getRandomValues(new Uint8Array(1))
    if (byte < FAIR) verifier += unreserved.charAt(byte % unreserved.length)
  }
  return verifier
}

export async function generateCodeChallenge(verifier: string): Promise<string> {
  const digest = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(verifier))
  return btoa(String.fromCharCode(...new Uint8Array(digest)))
    .replaceAll('+', '-')
    .replaceAll('/', '_')
    .replace(/=+$/, '')
}

export async function generatePkce(): Promise<PkcePair> {
  const codeVerifier = generateCodeVerifier()
  return { codeVerifier, codeChallenge: await generateCodeChallenge(codeVerifier) }
}

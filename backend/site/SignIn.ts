/** Number of wrong passwords after which a captcha is needed. */
const MOST_ATTEMPTS = 3

/** The steps between a password and a session. */
export class SignIn {
  private readonly wrongPasswords = new Map<string, number>()
  private readonly waiting = new Map<string, string>()
  private readonly responses = new Set<string>()

  isBlocked = (username: string) => (this.wrongPasswords.get(username) ?? 0) >= MOST_ATTEMPTS

  countWrongPassword(username: string): void {
    this.wrongPasswords.set(username, (this.wrongPasswords.get(username) ?? 0) + 1)
  }

  forgive(username: string): void {
    this.wrongPasswords.delete(username)
  }

  /** The token under which a second factor is awaited, after the right password. */
  awaitFactor(username: string): string {
    const mfaToken = crypto.randomUUID()
    this.waiting.set(mfaToken, username)
    return mfaToken
  }

  awaits = (username: string, mfaToken: string) => this.waiting.get(mfaToken) === username

  /** Code that the person's authenticator app shows. Here it stays the same for a whole day. */
  authenticatorCode(username: string, now = new Date()): string {
    const text = username + now.toDateString()
    const number = Array.from(text).reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) % 1_000_000, 7)
    return String(number).padStart(6, '0')
  }

  /** Gives a response to somebody who has passed the captcha. */
  issueResponse(): string {
    const response = crypto.randomUUID()
    this.responses.add(response)
    return response
  }

  /** Whether a captcha's response is good. Each counts once. */
  acceptResponse = (response = '') => this.responses.delete(response)
}

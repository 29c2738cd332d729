/** One-time codes that the site would send by email. Here they can be read from `sent`. */
export class Codes {
  readonly sent: { email: string; token: string; code: string }[] = []

  /** Answers with the token that belongs to the code. */
  send(email: string): string {
    const token = crypto.randomUUID()
    const code = String(crypto.getRandomValues(new Uint32Array(1))[0]! % 1_000_000).padStart(6, '0')
    this.sent.push({ email, token, code })
    return token
  }

  /** A code counts once, for its own address, and for its token where one was handed out. */
  accept(email = '', code = '', token?: string): boolean {
    const at = this.sent.findIndex(
      (sent) => sent.email === email && sent.code === code && sent.token === (token ?? sent.token),
    )
    if (at < 0) return false
    this.sent.splice(at, 1)
    return true
  }
}

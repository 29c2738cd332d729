interface Mail {
  email: string
  token: string
  code: string
  /** Address to which a tap in the mail leads. It carries the token. */
  link?: string
}

const sixDigits = () => String(crypto.getRandomValues(new Uint32Array(1))[0]! % 1_000_000).padStart(6, '0')

/** One-time codes and links that the site would send by email. Here they can be read from `sent`. */
export class MailedCodes {
  readonly sent: Mail[] = []

  /** Sends a code. The result is the token that belongs to it. */
  send(email: string, linkWith?: (token: string) => string): string {
    const token = crypto.randomUUID()
    this.sent.push({ email, token, code: sixDigits(), link: linkWith?.(token) })
    return token
  }

  /** Whether a code is good. It counts once, for its own address, and for its token where one was handed out. */
  accept(email = '', code = '', token?: string): boolean {
    return this.take(
      (sent) => sent.email === email && sent.code === code && sent.token === (token ?? sent.token),
    )
  }

  /** Whether a link is good. It counts once, too. */
  acceptLink(email = '', token = ''): boolean {
    return this.take((sent) => !!sent.link && sent.email === email && sent.token === token)
  }

  private take(isRight: (sent: Mail) => boolean): boolean {
    const at = this.sent.findIndex(isRight)
    if (at >= 0) this.sent.splice(at, 1)
    return at >= 0
  }
}

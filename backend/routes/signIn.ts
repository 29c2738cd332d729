/*
 * Offers several ways in, which all end in the session that starts for the account's customer id.
 * A password may suffice, or it leads to an mfaToken that secureVerify wants back with a code. The
 * passwordless routes skip the password: one mails a code or a link, and login accepts either.
 * Blocks, pending factors and mailed codes live in the site's state, so the steps depend on each
 * other across requests.
 */
import type { Context } from 'hono'
import { body, refuse, type Family } from '../family'
import type { Account } from '../site/accounts'

const origin = (c: Context) => new URL(c.req.url).origin

/** Sign-ins with a password, a second factor, a login code or an e-mailed link. */
const signIn: Family = (app, site) => {
  // Stored usernames are lowercase and trimmed, so the typed one is brought into that form; a
  // missing one finds no account by default.
  const find = (username = '') => site.accounts.find((one) => one.username === username.trim().toLowerCase())
  const session = (account: Account) => ({ access_token: site.sessions.start(account.customer.id) })

  // The link carries magicLinkToken and username in its query, the two values that
  // /passwordless/login reads.
  function sendLink(c: Context, { username }: Account): void {
    site.mailedCodes.send(username, (magicLinkToken) => {
      const query = new URLSearchParams({ magicLinkToken, username })
      return `${origin(c)}/login?${query}`
    })
  }

  app.post('/mfa/secureLogin', async (c) => {
    const { username = '', password } = await body<{ username: string; password: string }>(c)
    // Asked before the password is compared, so that during a block even the right password is
    // refused.
    if (site.signIn.isBlocked(username)) refuse(429, 'Too many Attempts. Please wait a moment')
    const account = find(username)
    // An unknown name and a wrong password are counted and answered alike, so the reply doesn't
    // tell which of them it was.
    if (!account || account.password !== password) {
      site.signIn.countWrongPassword(username)
      return refuse(401, 'That email and password do not belong together')
    }
    site.signIn.forgive(username)
    if (!account.secondFactor) return c.json(session(account))
    // The password was right, but no session starts yet: secureVerify needs this token to know
    // that the first step was passed.
    const mfaToken = site.signIn.awaitFactor(account.username)
    if (account.secondFactor === 'authenticator') return c.json({ mfaEnabled: true, mfaToken })
    // Any second factor other than the authenticator gets both a link and a code by mail, and
    // either can finish the sign-in.
    sendLink(c, account)
    site.mailedCodes.send(account.username)
    const message = `We have sent a link to ${account.username}`
    return c.json({ magicLinkSent: true, loginViaOtp: true, mfaToken, message })
  })

  app.post('/mfa/secureVerify', async (c) => {
    const { mfaToken = '', providedToken = '', username } = await body<Record<string, string>>(c)
    const account = find(username)
    if (!account || !site.signIn.awaits(account.username, mfaToken)) return refuse(403, 'Please log in again')
    const isRight =
      (account.secondFactor === 'authenticator' &&
        providedToken === site.signIn.authenticatorCode(account.username)) ||
      site.mailedCodes.accept(account.username, providedToken)
    // A wrong code is answered with a message and no error status, unlike a missing first step,
    // which is refused with 403.
    return isRight ? c.json(session(account)) : c.json({ message: 'That code is not the right one' })
  })

  // Unknown addresses get the same answers, so that nobody learns who has an account.
  app.post('/passwordless/generateKey', async (c) => {
    const account = find((await body<{ username: string }>(c)).username)
    if (account) site.mailedCodes.send(account.username)
    return c.json({ success: true, message: 'A login code is on its way to you' })
  })
  app.post('/passwordless/generateMagicLink', async (c) => {
    const account = find((await body<{ username: string }>(c)).username)
    if (account) sendLink(c, account)
    return c.json({ success: true, message: 'A link is on its way to you' })
  })
  app.post('/passwordless/login', async (c) => {
    const { username, magicLinkToken } = await body<{ username: string; magicLinkToken: string }>(c)
    const account = find(username)
    // The field magicLinkToken may hold a typed login code or the token of a link, so it is tried
    // as a code first and then as a link.
    const isRight =
      account &&
      (site.mailedCodes.accept(account.username, magicLinkToken) ||
        site.mailedCodes.acceptLink(account.username, magicLinkToken))
    return isRight ? c.json(session(account)) : refuse(401, 'That code is wrong, or it has been used already')
  })
}

export default signIn

import { body, refuse, type Family } from '../family'
import { newAccount } from '../site/accounts'

/** Guest accounts, and the guardians of those who are under 16. */
const guests: Family = (app, site) => {
  app.post('/customer/createGuestUser', async (c) => {
    const { username } = await body<{ username: string }>(c)
    const known = site.accounts.find((one) => username && one.username === username)
    const account = known ?? newGuest()
    if (!known) site.accounts.push(account)
    return c.json({ access_token: site.sessions.start(account.customer.id), username: account.username })
  })

  function newGuest() {
    const id = Math.max(...site.accounts.map(({ customer }) => customer.id)) + 1
    const customer = { id, firstName: 'Guest', lastName: '', email: '', building: 0 }
    return newAccount(
      { ...customer, customerGroups: [], allergies: [] },
      { username: `guest-${id}`, roles: { roles: ['GUEST'] } },
    )
  }

  app.post('/mfa/initiateMinorVerification', async (c) => {
    const { email } = await body<{ email: string }>(c)
    if (!email) return refuse(400, 'An email address is needed')
    return c.json({ success: true, secretToken: site.mailedCodes.send(email) })
  })
  app.post('/mfa/authenticateMinorLogin', async (c) => {
    const {
      email,
      secretToken = '',
      totp,
    } = await body<{
      email: string
      secretToken: string
      totp: number
    }>(c)
    // The app sends a number, which has lost its leading zeros.
    const isVerified = site.mailedCodes.accept(email, String(totp).padStart(6, '0'), secretToken)
    return c.json(isVerified ? { isVerified } : { isVerified, message: 'That code is not the right one' })
  })
}

export default guests

/*
 * Creates accounts and files the codes meant to prove their addresses. A new account can take over
 * the buildings of the guest account that the person used before.
 */
import type { NewCustomer } from '../../src/accounts/register/RegisterService'
import { body, refuse, type Family } from '../family'
import { newAccount } from '../site/accounts'

/** New accounts, and the proof of their addresses. */
const register: Family = (app, site) => {
  app.post('/customer/create', async (c) => {
    const { email = '', password, firstName = '', lastName = '', ...more } = await body<NewCustomer>(c)
    // Sign-in trims and lowercases what people type before it searches, so usernames have to be
    // stored in the same form to be found.
    const username = email.trim().toLowerCase()
    if (!username || !password) refuse(400, 'An email address and a password are needed')
    if (site.accounts.some((account) => account.username === username))
      return c.json({ success: false, message: 'There is already an account with this email address.' })

    // Without a matching guest the new customer starts with building 0 and an empty list of
    // buildings.
    const guest = site.accounts.find((account) => account.username === more.guestUsername)
    // One more than the highest id in use: 3 and 7 give 8. This needs at least one account, as
    // Math.max of nothing is -Infinity.
    const id = Math.max(...site.accounts.map(({ customer }) => customer.id)) + 1
    const building = guest?.customer.building ?? 0
    const customer = { id, firstName, lastName, email: username, building, lastCountry: more.countryId }
    const { newsOptIn, promotionsOptIn } = more
    site.accounts.push(
      newAccount(
        { ...customer, newsOptIn, promotionsOptIn, customerGroups: [], allergies: [] },
        { password, buildings: guest?.buildings ?? [] },
      ),
    )
    return c.json({ success: true, activationEmailSent: false })
  })

  /** Sends the code that the app has made and will check itself. */
  app.post('/customer/sendVerificationEmail', async (c) => {
    const { email = '', verificationCode = '' } = await body<{ email: string; verificationCode: string }>(c)
    site.mailedCodes.sent.push({ email, token: '', code: verificationCode })
    return c.json(null)
  })
}

export default register

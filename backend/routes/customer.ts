import { body, refuse, signedIn, type Family } from '../family'
import { changeCustomer, type CustomerChanges } from '../site/accounts'

/** Session, record and account of the customer who asks. */
const customer: Family = (app, site) => {
  app.get('/customer/validate', (c) => {
    const account = c.get('account')
    if (!account) return c.json({ valid: false })
    return c.json({ valid: true, userId: account.customer.id, username: account.username })
  })
  app.get('/customer/retrieve', (c) => c.json(signedIn(c).customer))
  app.get('/customer/retrieveUserRoles', (c) => c.json(signedIn(c).roles))
  app.get('/customer/isQuorvoEmployee', (c) => c.json({ isQuorvoEmployee: signedIn(c).quorvoEmployee }))

  app.get('/customer/checkSessions', (c) => c.json(site.sessions.list(signedIn(c).customer.id)))
  app.post('/customer/deleteSessions', async (c) => {
    const { sessionIdList = [] } = await body<{ sessionIdList: number[] }>(c)
    site.sessions.end(signedIn(c).customer.id, ({ id }) => sessionIdList.includes(id))
    return c.json({ success: true })
  })
  app.post('/api/logout', (c) => {
    const token = c.req.header('X-Auth-Token')
    site.sessions.end(signedIn(c).customer.id, (session) => session.token === token)
    return c.json({ success: true })
  })
  app.post('/customer/deactivateAccount', (c) => {
    const account = signedIn(c)
    site.sessions.end(account.customer.id, () => true)
    site.accounts.splice(site.accounts.indexOf(account), 1)
    return c.json({ success: true })
  })

  app.post('/customer/edit', async (c) => {
    const { email, ...changes } = await body<CustomerChanges>(c)
    const account = signedIn(c)
    if (email && email !== account.username) refuse(403, 'A new email address needs its verification code')
    return c.json(changeCustomer(account, changes))
  })
  app.post('/customer/sendUpdateVerificationEmail', async (c) => {
    const { email = '' } = await body<{ email: string }>(c)
    signedIn(c)
    return c.json({ mfaToken: site.mailedCodes.send(email) })
  })
  app.post('/customer/editWithVerification', async (c) => {
    const { verificationCode, mfaToken, ...changes } = await body<
      CustomerChanges & { verificationCode: string; mfaToken: string }
    >(c)
    const account = signedIn(c)
    if (!site.mailedCodes.accept(changes.email, verificationCode, mfaToken ?? ''))
      refuse(403, 'That code is not the right one')
    account.username = changes.email!
    return c.json(changeCustomer(account, changes))
  })
  app.post('/customer/changePassword', async (c) => {
    const sent = await body<{ oldPassword: string; password: string; password2: string }>(c)
    const account = signedIn(c)
    if (sent.oldPassword !== account.password) refuse(403, 'Your current password is not correct')
    if (!sent.password || sent.password !== sent.password2) refuse(400, 'Your entered passwords do not match')
    account.password = sent.password
    site.sessions.end(account.customer.id, () => true)
    return c.json({ access_token: site.sessions.start(account.customer.id) })
  })
  app.post('/customer/saveCustomerAgeConsentData', async (c) => {
    site.ageConsents.push(await body(c))
    return c.json({ success: true })
  })
  app.post('/customer/pushToken', async (c) => {
    const { pushToken = '' } = await body<{ pushToken: string }>(c)
    signedIn(c).pushToken = pushToken
    return c.json({ success: true })
  })
}

export default customer

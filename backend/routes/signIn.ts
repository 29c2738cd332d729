import { body, type Family } from '../family'

const signIn: Family = (app, site) => {
  app.post('/mfa/secureLogin', async (c) => {
    const { username = '', password } = await body<{ username: string; password: string }>(c)
    const account = site.accounts.find((one) => one.username === username.trim().toLowerCase())
    if (!account || account.password !== password)
      return c.json({ message: 'That email and password do not belong together' }, 401)
    return c.json({ access_token: site.sessions.start(account.customer.id) })
  })
}

export default signIn

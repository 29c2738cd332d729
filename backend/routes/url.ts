import type { Context } from 'hono'
import { body, type Family } from '../family'

/** The page's own origin, on which the development server passes requests on to here. */
const origin = (c: Context) => new URL(c.req.url).origin

const url: Family = (app, site) => {
  /** Answers the internet probe. */
  app.get('/', (c) => c.text('The partner backend of the demonstration site'))
  app.get('/url/img', (c) => c.json(`${origin(c)}/images`))
  app.get('/url/reset', (c) => c.json(`${origin(c)}/partner/url/reset`))
  app.post('/url/reset', async (c) => {
    const { email } = await body<{ email: string }>(c)
    if (!email) return c.json({ success: false, message: 'Please enter your email address' })
    if (site.accounts.some(({ username }) => username === email))
      site.mailedCodes.send(email, (token) => {
        const query = new URLSearchParams({ email, token })
        return `${origin(c)}/partner/pages/new-password?${query}`
      })
    // Unknown addresses get the same answer, so that nobody learns who has an account.
    return c.json({ success: true, message: 'Follow the link in the email to choose a new password' })
  })
}

export default url

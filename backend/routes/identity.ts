import { html } from 'hono/html'
import { refuse, type Family } from '../family'
import { page } from '../page'

/**
 * The sign-in page of every company's identity provider. It stands in for a page outside the app: whoever is chosen is
 * signed in, and the app finds the session in the cloud document that it watches.
 */
const identity: Family = (app, site) => {
  const titleOf = (company: string) => `${company.charAt(0).toUpperCase()}${company.slice(1)} account`

  app.get('/identity/:company/authorize', (c) => {
    const title = titleOf(c.req.param('company'))
    const people = site.accounts.filter(({ roles }) => !roles.roles?.includes('GUEST'))
    return c.html(
      page(
        title,
        html`<h1>${title}</h1>
          <p>Who is signing in?</p>
          <form method="post">
            ${people.map(
              ({ username, customer }) =>
                html`<button name="username" value="${username}">
                  ${customer.firstName} ${customer.lastName} <small>${username}</small>
                </button>`,
            )}
          </form>`,
      ),
    )
  })

  app.post('/identity/:company/authorize', async (c) => {
    const { username } = await c.req.parseBody()
    const { nonce, state = '', code_challenge: challenge = '', SAMLRequest: request } = c.req.query()
    const account =
      site.accounts.find((one) => one.username === username) ?? refuse(404, 'Nobody of that name')
    if (!request && !site.signOn.isProven(state, challenge)) refuse(403, 'Please start again in the app')
    const authToken = site.sessions.start(account.customer.id)
    await site.cloud.set(`ssoTokens/${request ?? nonce}`, { authToken })
    return c.html(
      page(
        'Signed in',
        html`<h1>You are signed in</h1>
          <p>Go back to the app: your lunch is waiting.</p>`,
      ),
    )
  })
}

export default identity

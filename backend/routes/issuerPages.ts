import { html } from 'hono/html'
import { payrollTerms } from '../../src/foundation/settings/clients/payroll'
import type { Family } from '../family'
import { page } from '../page'

/** The widget in which the Students’ Union signs people in, on a page of ours. */
const widget = `
  window.Auth = class {
    constructor(user) {
      this.user = user
    }
    load(place) {
      const button = (text, press) => {
        const made = document.createElement('button')
        made.textContent = text
        made.style = 'padding: 14px 16px; font: inherit'
        made.addEventListener('click', press)
        return made
      }
      const heading = document.createElement('h1')
      heading.textContent = 'Students’ Union'
      const frame = document.querySelector(place)
      frame.style = 'display: grid; gap: 16px; width: min(100% - 48px, 400px); margin: auto; font: 16px system-ui'
      frame.replaceChildren(
        heading,
        button('Sign in as ' + this.user.firstName, () => this.onSuccess({ realId: this.user.realId })),
        button('I have no account', () => this.onError('no account')),
      )
    }
  }
`

/** Sign-in pages of those who issue campus cards. They stand in for pages outside the app. */
const issuerPages: Family = (app, { issuerTokens }) => {
  /** The college's page. After signing in, it goes to an address that carries the token, which the app sees. */
  app.get('/pages/issuers/college', (c) => {
    if (c.req.query('token')) return c.html(page('Signed in', html`<h1>You are signed in</h1>`))
    return c.html(
      page(
        'Weavers’ College',
        html`<h1>Weavers’ College</h1>
          <form>
            <button name="token" value="${issuerTokens.issue()}">Sign in</button>
          </form>`,
      ),
    )
  })

  /** The institute's page. The next one shows what it asserts, as escaped markup. */
  app.get('/pages/issuers/institute', (c) =>
    c.html(
      page(
        'Mill Lane Institute',
        html`<h1>Mill Lane Institute</h1>
          <form action="assertion"><button>Sign in</button></form>`,
      ),
    ),
  )
  app.get('/pages/issuers/assertion', (c) => {
    const assertion = `<Assertion><AccessToken>${issuerTokens.issue()}</AccessToken></Assertion>`
    return c.html(page('Assertion', html`<pre>${assertion}</pre>`))
  })

  app.get('/pages/payroll-terms', (c) =>
    c.html(
      page(
        payrollTerms.title,
        html`<h1>${payrollTerms.title}</h1>
          <ol>
            ${payrollTerms.clauses.map((clause) => html`<li>${clause}</li>`)}
          </ol>`,
      ),
    ),
  )

  app.get('/pages/issuers/widget.js', (c) => {
    c.header('Content-Type', 'text/javascript')
    return c.body(widget)
  })
}

export default issuerPages

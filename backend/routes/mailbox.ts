/*
 * Shows on one page the codes, links and receipts that were mailed, the codes and vouchers that
 * can be redeemed, and the current authenticator codes. It is built from the site's records at
 * each request, so a reload shows what has come since. A second page sets a new password: its form
 * is shown to whoever opens it, and the email and token in the address are checked only when it is
 * sent.
 */
import { html } from 'hono/html'
import { refuse, type Family } from '../family'
import { page } from '../page'
import { demonstrationPassword } from '../site/accounts'

/** The mailbox and the authenticator app of everybody at the site, for people who look at the demonstration. */
const mailbox: Family = (app, site) => {
  app.get('/pages/mailbox', (c) => {
    // Accounts with another second factor, or with none, have no code to show.
    const withAuthenticator = site.accounts.filter(({ secondFactor }) => secondFactor === 'authenticator')
    // Mail is listed with the latest entry first; toReversed makes a copy, so the site's own lists
    // keep their order. A mail with a link shows the link instead of its code. Credit is divided
    // by 100 for display, so a worth of 500 reads £5, and a code without worth reads as expired.
    return c.html(
      page(
        'Mailbox',
        html`<h1>Mailbox</h1>
          ${site.mailedCodes.sent.length + site.mailedReceipts.length ? '' : html`<p>Nothing has come yet.</p>`}
          ${site.mailedCodes.sent
            .toReversed()
            .map(
              ({ email, code, link }) =>
                html`<p>
                  <small>To ${email}</small
                  >${link ? html`<a href="${link}">Open this link</a>` : `Code ${code}`}
                </p>`,
            )}
          ${site.mailedReceipts
            .toReversed()
            .map(
              ({ email, order }) =>
                html`<p>
                  <small>To ${email}: receipt of order #${order.id}</small
                  >${order.tradeItems.map(({ description }) => description).join(', ')}
                </p>`,
            )}
          <h1>Codes for everybody</h1>
          ${Object.entries(site.redeemCodes).map(
            ([code, worth]) =>
              html`<p><small>${worth ? `£${worth / 100} of credit, once` : 'Expired'}</small>${code}</p>`,
          )}
          <h1>Vouchers</h1>
          ${site.accounts.flatMap(({ username, vouchers }) =>
            Object.entries(vouchers).map(
              ([code, { allowanceName }]) =>
                html`<p><small>To ${username}: ${allowanceName}</small>${code}</p>`,
            ),
          )}
          <h1>Authenticator</h1>
          ${withAuthenticator.map(
            ({ username }) =>
              html`<p><small>${username}</small>${site.signIn.authenticatorCode(username)}</p>`,
          )}
          <p><small>Everybody’s first password</small>${demonstrationPassword}</p>`,
      ),
    )
  })

  // The form names no action, so it posts to the address it was opened at, and the email and token
  // in the query travel with it.
  app.get('/pages/new-password', (c) =>
    c.html(
      page(
        'New password',
        html`<h1>Choose a new password</h1>
          <form method="post">
            <label>New password <input name="password" type="password" minlength="12" required /></label>
            <button>Save</button>
          </form>`,
      ),
    ),
  )
  app.post('/pages/new-password', async (c) => {
    const { email, token } = c.req.query()
    const { password } = await c.req.parseBody()
    const account = site.accounts.find(({ username }) => username === email)
    // The link is tried last, so an unknown account or an empty password is refused before
    // acceptLink is called. The typeof check is needed because a form field can also arrive as a
    // file.
    if (!account || typeof password !== 'string' || !password || !site.mailedCodes.acceptLink(email, token))
      return refuse(403, 'This link no longer works')
    account.password = password
    return c.html(page('Saved', html`<h1>Your password has been changed</h1>`))
  })
}

export default mailbox

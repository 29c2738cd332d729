/*
 * Renders the payments in the site's statement as a page, built anew on each request, and looks up
 * each payer's first name among the accounts.
 */
import { html } from 'hono/html'
import type { Family } from '../family'
import { page } from '../page'
import { sumText } from '../sumText'

/** The statements that banks send to everybody at the site. */
const statement: Family = (app, site) => {
  // A payment whose customer isn't among the accounts still gets its line, as the lookup may give
  // undefined.
  app.get('/pages/statement', (c) =>
    c.html(
      page(
        'Statement',
        html`<h1>Statement</h1>
          ${site.statement.payments.length ? '' : html`<p>No card has paid anything yet.</p>`}
          ${site.statement.payments.map(({ amount, by, currency, customerId, what }) => {
            const who = site.accounts.find(({ customer }) => customer.id === customerId)
            return html`<p>
              <strong>${sumText(amount, currency)}</strong> ${by}<small
                >${who?.customer.firstName}: ${what}</small
              >
            </p>`
          })}`,
      ),
    ),
  )
}

export default statement

import { html } from 'hono/html'
import type { Family } from '../family'
import { settleHostedPayment } from '../orders/hostedPayments'
import { page } from '../page'

/** The providers on whose own pages people pay. */
const demoPayments: Family = (app, site) => {
  app.get('/_demo/payments', (c) =>
    c.html(
      page(
        'Payments',
        html`<h1>Payments</h1>
          ${site.awaitedOrders.size ? '' : html`<p>No order waits for its payment.</p>`}
          ${[...site.awaitedOrders].map(
            ([reference, { account }]) =>
              html`<form method="post" action="payments?of=${encodeURIComponent(reference)}">
                <strong>${account.customer.firstName}: ${reference}</strong>
                <button name="paid" value="yes">It is paid</button>
                <button name="paid" value="no">It is refused</button>
              </form>`,
          )}`,
      ),
    ),
  )
  app.post('/_demo/payments', async (c) => {
    const { paid } = await c.req.parseBody()
    await settleHostedPayment(site, c.req.query('of') ?? '', paid === 'yes')
    return c.redirect('payments')
  })
}

export default demoPayments

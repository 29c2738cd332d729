import { html } from 'hono/html'
import { refuse, type Family } from '../family'
import { page } from '../page'

/** A till that reads customers' codes. */
const demoTill: Family = (app, site) => {
  const [basket = ''] = Object.keys(site.tillBaskets)

  app.get('/_demo/till', (c) =>
    c.html(
      page(
        'Till',
        html`<h1>Till</h1>
          <p role="status">${c.req.query('done')}</p>
          <form method="post">
            <label>The code that a customer shows <input name="code" value="101_1" /></label>
            <button name="does" value="order">Order a garden bowl for them</button>
            <button name="does" value="basket">Let them pay for two coffees in the app</button>
          </form>`,
      ),
    ),
  )
  app.post('/_demo/till', async (c) => {
    const { code, does } = await c.req.parseBody<{ code: string; does: string }>()
    // The code may also name who pays, after the person and the site.
    const [customerId, buildingId] = code.split('_').map(Number)
    const { customer } =
      site.accounts.find((account) => account.customer.id === customerId) ??
      refuse(404, 'Nobody has this code')
    const answer =
      does === 'basket'
        ? { qrCode: basket }
        : {
            tradeId: site.trades.place(Date.now(), ['Garden bowl'], { customerId: customer.id, buildingId })
              .id,
          }
    await site.cloud.set(`customerEposCodes/${customerId}_${buildingId}`, answer)
    return c.redirect(`till?done=${encodeURIComponent(`${customer.firstName}’s phone has heard of it`)}`)
  })
}

export default demoTill

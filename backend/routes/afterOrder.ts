/*
 * Answers with an order's receipt as HTML inside JSON, and keeps the recurring orders in
 * `site.recurringOrders`. Receipt and creation start from an order found by ownOrder. Later
 * changes go by the recurring order's own id together with the customer's id, and the list shows
 * the live ones alone.
 */
import { html } from 'hono/html'
import { body, ownOrder, refuse, signedIn, type Family } from '../family'

/** Receipts, and orders that come again by themselves. */
const afterOrder: Family = (app, site) => {
  app.get('/reports/htmlString', async (c) => {
    // An invoice number that finds no order ends in a 404, so the code below can count on having
    // one.
    const order = ownOrder(c, site, c.req.query('invoiceNumber')) ?? refuse(404, 'There is no such order')
    const store = site.stores.find(({ id }) => id === order.storeId)
    // Amounts are in hundredths: 1250 in `gbp` becomes `12.50 GBP`. A missing amount reads as
    // 0.00, and a missing currency leaves the number alone.
    const money = (amount = 0) => `${(amount / 100).toFixed(2)} ${order.currency?.toUpperCase() ?? ''}`
    // The html tag escapes the values put into it, so a `<` in a description stays text. The rows
    // are built with the same tag, which keeps their own markup from being escaped.
    const receipt = html`<!doctype html>
      <html lang="en">
        <head>
          <style>
            body {
              margin: 60px;
              font: 16px/1.5 sans-serif;
            }
            img {
              float: right;
              width: 120px;
            }
            table {
              width: 100%;
              border-collapse: collapse;
            }
            td {
              padding: 10px 0;
              border-bottom: 1px solid #ccc;
            }
            td + td {
              text-align: right;
            }
          </style>
        </head>
        <!-- The page is written for browsers -- and a comment like this one is no XML. -->
        <body>
          <img src="/images/stores/${store?.secondaryImageFilename}" alt="" />
          <h1>${store?.name}</h1>
          <p>Order ${order.id}, ${new Date(order.submitTime).toUTCString()}</p>
          <table>
            ${order.tradeItems.map(
              ({ description, price }) =>
                html`<tr>
                  <td>${description}</td>
                  <td>${money(price)}</td>
                </tr>`,
            )}
          </table>
          <p>Paid: ${money(order.amountCharged ?? 0)}</p>
        </body>
      </html>`
    // The html helper may return a promise, hence the await. toString then gives a plain string
    // that JSON can carry.
    return c.json({ htmlString: (await receipt).toString() })
  })

  app.post('/trade/createRecurringOrder', async (c) => {
    const { tradeId, recurrenceDetails } = await body<{ tradeId: number; recurrenceDetails: object }>(c)
    const order = ownOrder(c, site, tradeId) ?? refuse(404, 'There is no such order')
    // Ids count up from 1 by the length of the list. This stays unique only while entries are
    // never removed, so an ended order must keep its place and merely lose `live`.
    const id = site.recurringOrders.length + 1
    // The customer's id is taken from the order; the two routes below match on it.
    site.recurringOrders.push({ id, customerId: order.customerId, live: true, tradeId, ...recurrenceDetails })
    return c.json({ success: true })
  })
  app.post('/trade/updateRecurringOrder', async (c) => {
    const sent = await body<{ recurringTradeId: number; recurrenceDetails: object; live: boolean }>(c)
    const { customer } = signedIn(c)
    // The id may come as text, hence Number. Another customer's recurring order is not matched and
    // gets the same 404 as an unknown one.
    const known = site.recurringOrders.find(
      ({ id, customerId }) => id === Number(sent.recurringTradeId) && customerId === customer.id,
    )
    if (!known) return refuse(404, 'There is no such order')
    // Phones send `live` to end the order.
    Object.assign(known, sent.recurrenceDetails, { live: !sent.live })
    return c.json({ success: true })
  })
  app.post('/trade/listRecurringOrders', (c) => {
    const { customer } = signedIn(c)
    // Ended orders stay in the list of the site but are not shown.
    return c.json(site.recurringOrders.filter(({ customerId, live }) => live && customerId === customer.id))
  })
}

export default afterOrder

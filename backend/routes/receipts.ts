/*
 * Lists the signed-in customer's orders, by page, whole or only the edited ones, and files
 * receipts in the site's state under the customer's username.
 */
import { body, ownOrder, refuse, signedIn, type Family } from '../family'
import { editedOrders } from '../orders/edits'

/** The history of a customer's orders. */
const receipts: Family = (app, site) => {
  app.get('/trade/paginatedList', (c) => {
    const { fromDate, offset = 0, pageSize = 10, toDate } = c.req.query()
    // Both ends of the period are included, and a missing end leaves that side open.
    const orders = site.trades
      .of(signedIn(c).customer.id)
      .filter(
        ({ requestedCompletionTime: time }) =>
          time >= Number(fromDate ?? 0) && time <= Number(toDate ?? Infinity),
      )
    // With offset 20 and pageSize 10 the page holds entries 20 to 29, counted from 0, while
    // tradeCount still counts everything in the period.
    const start = Number(offset)
    return c.json({
      success: true,
      trades: orders.slice(start, start + Number(pageSize)),
      tradeCount: orders.length,
    })
  })
  app.get('/trade/list', (c) => c.json(site.trades.of(signedIn(c).customer.id)))
  app.get('/trade/listEditedOrders', (c) => c.json(editedOrders(site.trades.of(signedIn(c).customer.id))))
  /** Sends a receipt, which can be read in the mailbox. */
  app.post('/trade/emailReceipt', async (c) => {
    const { tradeId } = await body<{ tradeId: number }>(c)
    const order = ownOrder(c, site, tradeId) ?? refuse(404, 'There is no such order')
    site.mailedReceipts.push({ email: signedIn(c).username, order })
    return c.json({ success: true })
  })
}

export default receipts

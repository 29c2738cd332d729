import { html } from 'hono/html'
import { body, signedIn, type Family } from '../family'
import { page } from '../page'

const COLLECTION = 'multisafepayPayments'

interface Payment {
  amount: number
  currencyCode: string
  storeId: number
}

/** What the page's buttons make of a payment. Without one of them, nobody hears anything. */
const ends = [
  ['completed', 'Pay'],
  ['declined', 'Decline'],
  ['cancelled', 'Cancel'],
] as const

/** A provider that takes the money on a page of its own, and tells of it by a cloud document. */
const hostedPage: Family = (app, site) => {
  app.post('/multisafePay/fetchMultisafePayCredentials', async (c) => {
    signedIn(c)
    const { amount = 0, currencyCode } = await body<Payment>(c)
    const orderId = `msp-${crypto.randomUUID()}`
    const sum = new URLSearchParams({ amount: `${amount / 100} ${currencyCode}`, orderId })
    return c.json({ success: true, orderId, paymentUrl: `/partner/pages/pay?${sum}` })
  })
  app.get('/multisafePay/getPaymentStatus', async (c) => {
    const payment = await site.cloud.get(`${COLLECTION}/${c.req.query('orderId')}`)
    return c.json({ ...payment, success: payment !== null })
  })
  /** Credit is sold for what was paid, and once. */
  app.post('/multisafePay/saveTransaction', async (c) => {
    signedIn(c)
    const { transactionId } = await body<{ transactionId: string }>(c)
    const payment = await site.cloud.get(`${COLLECTION}/${transactionId}`)
    return c.json({ success: payment?.financialStatus === 'completed' })
  })

  app.get('/pages/pay', (c) =>
    c.html(
      page(
        'Payment',
        html`<h1>${c.req.query('amount')}</h1>
          <p>Close this page to leave the payment open.</p>
          <form method="post">
            ${ends.map(([status, text]) => html`<button name="status" value="${status}">${text}</button>`)}
          </form>`,
      ),
    ),
  )
  app.post('/pages/pay', async (c) => {
    const { status } = await c.req.parseBody<{ status: string }>()
    const orderId = c.req.query('orderId') ?? ''
    await site.cloud.set(`${COLLECTION}/${orderId}`, {
      orderId,
      financialStatus: status,
      transactionJson: { orderId },
    })
    return c.html(
      page(
        'Payment',
        html`<h1>Thank you</h1>
          <p>You can go back to the app.</p>`,
      ),
    )
  })
}

export default hostedPage

import { html } from 'hono/html'
import { body, signedIn, type Family } from '../family'
import { endHostedPayment } from '../orders/hostedPayments'
import { page } from '../page'
import type { PaymentEnd } from '../site/hostedPayments'

interface Asked {
  amount: number
  currencyCode: string
}

const ends = Object.entries({ paid: 'Pay', declined: 'Decline', cancelled: 'Cancel', '': 'Silence' })

/** The page of every provider that takes the money on one. */
const hostedPage: Family = (app, site) => {
  app.post('/multisafePay/fetchMultisafePayCredentials', async (c) => {
    const { id: orderId } = site.hostedPayments.begin(signedIn(c), 'multisafepay', await body<Asked>(c))
    return c.json({ success: true, orderId, paymentUrl: pageOf(orderId) })
  })
  app.get('/multisafePay/getPaymentStatus', async (c) => {
    const payment = await site.cloud.get(`multisafepayPayments/${c.req.query('orderId')}`)
    return c.json({ ...payment, success: payment !== null })
  })
  app.post('/multisafePay/saveTransaction', async (c) => {
    const { transactionId = '' } = await body<{ transactionId: string }>(c)
    const payment = site.hostedPayments.find(transactionId)
    const told = await site.cloud.get(`multisafepayPayments/${transactionId}`)
    const success = payment?.account === signedIn(c) && told?.financialStatus === 'completed'
    if (payment) payment.isSaved = success
    return c.json({ success })
  })

  app.get('/pages/pay', (c) => {
    const payment = site.hostedPayments.find(c.req.query('of'))
    if (!payment || payment.end) return c.html(goodbye)
    const { amount, currency, provider } = payment
    const sum = (amount / 100).toLocaleString('en-GB', { style: 'currency', currency })
    return c.html(
      page(
        provider.name,
        html`<p>${provider.name} for ${site.partner.record.name}</p>
          <h1>${sum}</h1>
          <form method="post">
            ${ends.map(([end, text]) => html`<button name="end" value="${end}">${text}</button>`)}
          </form>`,
      ),
    )
  })
  app.post('/pages/pay', async (c) => {
    const { end } = await c.req.parseBody<{ end: PaymentEnd | '' }>()
    if (end) await endHostedPayment(site, c.req.query('of') ?? '', end)
    return c.html(goodbye)
  })
}

const pageOf = (payment: string) => `/partner/pages/pay?${new URLSearchParams({ of: payment })}`

const goodbye = page(
  'Payment',
  html`<h1>Thank you</h1>
    <p>You can go back to the app.</p>`,
)

export default hostedPage

import { html } from 'hono/html'
import { signedIn, body, type Family } from '../family'
import { endHostedPayment } from '../orders/hostedPayments'
import { page } from '../page'
import { hostedProviders, type PaymentEnd } from '../site/HostedPayments'
import { sumText } from '../sumText'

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
  app.post('/worldlineblue/fetchWorldlineblueCredentials/', async (c) => {
    const { id } = site.hostedPayments.begin(signedIn(c), 'worldlineblue', await body<Asked>(c))
    return c.json({ merchantReference: id, hostedCheckoutId: `checkout-${id}`, paymentUrl: pageOf(id) })
  })

  for (const { collection, ends: told, folder, state, status } of Object.values(hostedProviders)) {
    /** Providers have their own words for the reference, so any parameter counts. */
    if (status)
      app.get(`/${folder}/${status}`, async (c) => {
        const [reference = ''] = Object.values(c.req.query())
        const payment = await site.cloud.get(`${collection}/${reference.replace(/^checkout-/, '')}`)
        return c.json({ ...payment, success: payment !== null })
      })
    // Plugins have paths of their own.
    if (collection !== 'pluginPayments')
      app.post(`/${folder}/saveTransaction`, async (c) => {
        const { transactionId = '' } = await body<{ transactionId: string }>(c)
        const payment = site.hostedPayments.find(transactionId)
        const record = await site.cloud.get(`${collection}/${transactionId}`)
        const done: unknown[] = [told.paid, 'kept' in told && told.kept]
        const isPaid = record !== null && done.includes(record[state])
        const success = payment?.account === signedIn(c) && isPaid
        if (payment) payment.isSaved = success
        return c.json({ success })
      })
  }

  app.get('/pages/pay', (c) => {
    const payment = site.hostedPayments.find(c.req.query('of'))
    if (!payment || payment.end) return c.html(goodbye)
    const { amount, bankApp, currency, keepsCard, provider } = payment
    return c.html(
      page(
        provider.name,
        html`<p>${provider.name} for ${site.partner.record.name}</p>
          <h1>${keepsCard ? 'Keep a card' : sumText(amount, currency)}</h1>
          ${bankApp ? html`<a href="${bankApp}">Open the bank’s app</a>` : ''}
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

export const pageOf = (payment: string) => `/partner/pages/pay?${new URLSearchParams({ of: payment })}`

const goodbye = page(
  'Payment',
  html`<h1>Thank you</h1>
    <p>You can go back to the app.</p>`,
)

export default hostedPage

/*
 * Two payment plugins go through the same three steps. A fetch route opens a hosted payment for
 * the signed-in account, saveTransaction ends it as paid once the phone reports the provider's
 * success status, and verifyTransaction judges the provider's message without touching the
 * payment. The id from begin ties the first two together: the phone gets it as txnId or orderId
 * and names it again as transactionId.
 */
import { body, signedIn, type Family } from '../family'
import { endHostedPayment } from '../orders/hostedPayments'

interface Transaction {
  transactionId: string
  status: string
}

/** Providers whose plugins report a payment only to the phone. The backend checks what the phone says. */
const plugins: Family = (app, site) => {
  const { hostedPayments } = site
  app.post('/worldline/fetchWorldlineCredentials/', async (c) => {
    const { amount = '' } = await body<{ amount: string }>(c)
    // Worldline's app sends the amount as text and no currency, so both are settled here;
    // Razorpay's request already has the shape that begin takes.
    const asked = { amount: Number(amount), currencyCode: 'INR' }
    const { id: txnId } = hostedPayments.begin(signedIn(c), 'worldline', asked)
    const merchant = { merchantCode: 'WRENFOLD', schemeCode: 'LUNCH', salt: 'salt-of-wrenfold' }
    return c.json({ success: true, token: `token-of-${txnId}`, txnId, ...merchant })
  })
  app.post('/razorpay/fetchRazorpayCredentials', async (c) => {
    const asked = await body<{ amount: number; currencyCode: string }>(c)
    const { id } = hostedPayments.begin(signedIn(c), 'razorpay', asked)
    return c.json({ key: 'key-of-wrenfold', orderId: id })
  })

  for (const [folder, paid] of [
    ['worldline', '0300'],
    ['razorpay', 'payment.success'],
  ] as const) {
    app.post(`/${folder}/saveTransaction`, async (c) => {
      const { status, transactionId = '' } = await body<Transaction>(c)
      const payment = hostedPayments.find(transactionId)
      // An unknown id leaves payment undefined, so the comparison with the signed-in account fails
      // and no payment is ended.
      if (payment?.account === signedIn(c) && status === paid) {
        await endHostedPayment(site, payment.id, 'paid')
        payment.isSaved = true
      }
      return c.json({ success: true })
    })
    app.post(`/${folder}/verifyTransaction`, async (c) => {
      signedIn(c)
      const { responseMessage, salt, signature } = await body<Record<string, string>>(c)
      const isWorldline = salt === 'salt-of-wrenfold' && responseMessage?.startsWith(paid)
      return c.json({ isVerified: folder === 'worldline' ? isWorldline : signature === 'played' })
    })
  }
}

export default plugins

/*
 * Gives signed-in customers what the app needs to use Judopay: credentials, a reference for a
 * pre-authorisation, and the saving of a card by its receipt. References and receipts are kept by
 * site.judopay, so these routes only pass on the account and what was sent.
 */
import type { JudopayPaymentRequest } from '../../src/payment/judopay/JudopayService'
import { body, signedIn, type Family } from '../family'

/** Answers of the partner about Judopay. */
const judopay: Family = (app, site) => {
  app.post('/judopay/fetchJudopayCredentials', (c) => {
    // The account goes unused, since the answer is the same for everybody.
    signedIn(c)
    return c.json({
      judopayCredentials: {
        judopayId: '100100100',
        judopayApiToken: 'demonstration',
        judopaySecretPreAuth: 'demonstration',
        judopaySandbox: true,
        judopayApplePayDomain: '',
        preAuthAmount: '1.00',
      },
    })
  })
  // Cards and Apple Pay begin alike.
  for (const purpose of ['ToAddCard', 'ToApplePay'])
    app.post(`/judopay/getPreAuthReference${purpose}`, async (c) => {
      const { amount = 0, currency = 'GBP' } = await body<JudopayPaymentRequest>(c)
      return c.json(site.judopay.begin(signedIn(c), { amount, currency }))
    })
  app.post('/judopay/saveCardDetails', async (c) => {
    const { receiptId = '' } = await body<{ receiptId: string }>(c)
    return c.json({ success: site.judopay.save(signedIn(c), receiptId) })
  })
}

export default judopay

/*
 * Plays three providers of shops without tills: each has a payment route that answers with a
 * payment id, and a route that hands out an entry code. Two of them also note in `site.doors`
 * whose first name belongs to a session.
 */
import { signedIn, type Family } from '../family'

/** Shops without tills: every card is good. */
const autonomousStores: Family = (app, site) => {
  // One counter serves payments and codes of all three providers, so no number is given twice
  // while the app runs.
  let last = 0
  // Only the session id raises the counter; the text reads it afterwards, so both carry the same
  // number, as in `visit-3` and `ENTRY-3`.
  const code = () => ({ sessionId: `visit-${++last}`, text: `ENTRY-${last}` })

  app.post('/aifi/payment', (c) => {
    const { customer } = signedIn(c)
    return c.json({ payment_intent_id: `held-for-${customer.id}`, aifiPaymentId: ++last })
  })
  app.post('/aifi/generateQRCode', (c) => {
    const { sessionId, text } = code()
    site.doors.set(sessionId, signedIn(c).customer.firstName)
    return c.json({ code: text, sessionId })
  })
  app.post('/aifi/orders', (c) => {
    const { customer } = signedIn(c)
    const own = site.visits.filter(({ customerId }) => customerId === customer.id)
    // The order travels as a JSON string in `orderJson`, beside the other fields of the visit.
    return c.json({
      orderList: own.map(({ order, ...paid }) => ({ ...paid, orderJson: JSON.stringify(order) })),
    })
  })

  // signedIn comes first, so the counter moves only for a customer; the answer is the number.
  app.post('/jwo/payment', (c) => c.json({ jwoPaymentId: signedIn(c) && ++last }))
  app.post('/jwo/generateQRCode', (c) => {
    const { sessionId, text } = code()
    site.doors.set(sessionId, signedIn(c).customer.firstName)
    return c.json({ scanKeyCode: text, sessionId })
  })

  app.post('/deligo/payment', (c) => c.json({ deligoPaymentId: signedIn(c) && ++last }))
  // This provider's answer has no session id, and no door is noted for it.
  app.post('/deligo/generateQRCode', (c) => c.json({ qrCode: signedIn(c) && code().text }))
}

export default autonomousStores

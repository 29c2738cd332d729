import { body, signedIn, type Family } from '../family'

/** Cards that the provider's form takes. Whatever it sends becomes one that ends in 4444. */
const savedCards: Family = (app) => {
  app.get('/card/createSetupIntent', (c) => {
    signedIn(c)
    return c.json({ success: true, clientSecret: `seti_${crypto.randomUUID()}` })
  })
  app.post('/card/setupPaymentMethod', async (c) => {
    const { paymentMethodId = '', corporate = 0 } = await body<{
      paymentMethodId: string
      corporate: number
    }>(c)
    const { cards } = signedIn(c)
    if (!paymentMethodId) return c.json({ created: false, message: 'The card can’t be read' })
    const year = new Date().getFullYear() + 3
    const card = { brand: 'mastercard', last4: '4444', exp_month: 8, exp_year: year }
    const metadata = { work: String(corporate === 1) }
    cards.card = [...(cards.card ?? []), { id: paymentMethodId, card: { ...card, metadata } }]
    return c.json({ created: true })
  })
  app.post('/card/deletePaymentMethod', async (c) => {
    const { paymentMethodId } = await body<{ paymentMethodId: string }>(c)
    const { cards } = signedIn(c)
    const others = (cards.card ?? []).filter(({ id }) => id !== paymentMethodId)
    const deleted = others.length < (cards.card ?? []).length
    cards.card = others
    return c.json({ deleted })
  })
}

export default savedCards

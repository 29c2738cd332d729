/*
 * Keeps each account's saved payment methods in lists by provider. New cards join the list called
 * card, whereas deleting works alike for six providers, each with a route of its own.
 */
import { body, signedIn, type Family } from '../family'

/**
 * A function rather than a constant, so that the expiry year is always three years after the
 * present one.
 */
const unknownCard = () => ({
  brand: 'mastercard',
  last4: '4444',
  exp_month: 8,
  exp_year: new Date().getFullYear() + 3,
})

/** Cards that the provider's form takes. One that the provider doesn't know becomes one that ends in 4444. */
const savedCards: Family = (app, { cardProvider }) => {
  app.get('/card/createSetupIntent', (c) => {
    signedIn(c)
    return c.json({ success: true, clientSecret: cardProvider.createSetupIntent() })
  })
  app.post('/card/setupPaymentMethod', async (c) => {
    const { paymentMethodId = '', corporate = 0 } = await body<{
      paymentMethodId: string
      corporate: number
    }>(c)
    const { cards } = signedIn(c)
    if (!paymentMethodId) return c.json({ created: false, message: 'The card can’t be read' })
    // Only the number 1 makes a work card; the mark is stored as the text 'true' or 'false'.
    const metadata = { work: String(corporate === 1) }
    const card = cardProvider.find(paymentMethodId) ?? unknownCard()
    cards.card = [...(cards.card ?? []), { id: paymentMethodId, card: { ...card, metadata } }]
    return c.json({ created: true })
  })
  for (const provider of ['card', 'judopay', 'freedompay', 'adyen', 'nets', 'worldlineswiss'])
    app.post(`/${provider}/deletePaymentMethod`, async (c) => {
      const { paymentMethodId } = await body<{ paymentMethodId: string | number }>(c)
      const { cards } = signedIn(c)
      const known = cards[provider] ?? []
      // Ids may be numbers or text, so both sides are compared as text: 12 matches '12'. The
      // answer then reports a deletion only if the list has become shorter.
      cards[provider] = known.filter(({ id }) => String(id) !== String(paymentMethodId))
      return c.json({ deleted: cards[provider].length < known.length })
    })
}

export default savedCards

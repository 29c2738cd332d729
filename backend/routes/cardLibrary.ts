import { html } from 'hono/html'
import { body, type Family } from '../family'
import { cardField, cardFrames } from '../cardFrames'
import { page } from '../page'
import { cardsToTry, type TypedCard } from '../site/PlayedCards'

/**
 * Plays the card provider's library for the app's page. The field is a frame of the provider, so that the app never
 * sees a number; the bank's question is another one above the page.
 */
const library = (origin: string) => `
  ${cardFrames(origin)}
  const refused = { error: { message: 'Your bank could not make sure that it was you.' } }
  window.Stripe = () => ({
    elements: () => ({
      create() {
        const frame = frameOf('/cards/field', 'Card', 'display: block; width: 100%; height: 180px')
        return {
          frame,
          mount: (place) => place.append(frame),
          focus: () => frame.contentWindow?.postMessage('focus', '${origin}'),
          blur: () => frame.contentWindow?.postMessage('blur', '${origin}'),
          destroy: () => frame.remove(),
        }
      },
    }),
    async handleCardSetup(secret, { frame }) {
      const answer = heard(frame)
      frame.contentWindow.postMessage({ secret }, '${origin}')
      const { error, id, asks } = await answer
      if (error) return { error: { message: error } }
      if (asks && !(await askBank())) return refused
      return { setupIntent: { payment_method: id } }
    },
    async handleCardPayment(secret) {
      if (!(await askBank())) return refused
      const { error, id } = await send('/cards/payment', { secret })
      return error ? { error: { message: error } } : { paymentIntent: { id } }
    },
  })
`

const field = cardField(
  `${cardsToTry.refused} refused, ${cardsToTry.asked} bank asks, ${cardsToTry.empty} empty`,
  html`<label>Postcode<input name="postcode" autocomplete="postal-code" /></label>`,
)

const cardLibrary: Family = (app, { cardProvider }) => {
  app.get('/pages/stripe.js', (c) => {
    c.header('Content-Type', 'text/javascript')
    return c.body(library(new URL(c.req.url).origin))
  })
  app.get('/pages/cards/field', (c) => c.html(page('Card', field)))
  app.get('/pages/cards/bank', (c) =>
    c.html(
      page(
        'Your bank',
        html`<p>Your bank asks: is it you who pays?</p>
          <button autofocus onclick="parent.postMessage(true, location.origin)">Yes, it’s me</button>
          <button onclick="parent.postMessage(false, location.origin)">No</button>`,
      ),
    ),
  )
  app.post('/pages/cards/setup', async (c) => {
    const { code = '', expiry = '', number = '', postcode = '' } = await body<TypedCard>(c)
    const taken = cardProvider.take({ code, expiry, number, postcode })
    return c.json({ ...taken, asks: number.trim().endsWith(cardsToTry.asked) })
  })
  app.post('/pages/cards/payment', async (c) => {
    const { secret = '' } = await body<{ secret: string }>(c)
    return c.json(cardProvider.confirm(secret))
  })
}

export default cardLibrary

import { html } from 'hono/html'
import { body, type Family } from '../family'
import { page } from '../page'
import { cardsToTry, type TypedCard } from '../site/cardProvider'

/**
 * Plays the card provider's library for the app's page. The field is a frame of the provider, so that the app never
 * sees a number; the bank's question is another one above the page.
 */
const library = (origin: string) => `
  const pages = '${origin}/partner/pages/cards'
  const frameOf = (address, title, style) => {
    const frame = document.createElement('iframe')
    Object.assign(frame, { src: pages + address, title })
    frame.style = 'border: 0; ' + style
    return frame
  }
  const heard = (frame) =>
    new Promise((resolve) => {
      const hear = ({ source, data }) => {
        if (source !== frame.contentWindow) return
        removeEventListener('message', hear)
        resolve(data)
      }
      addEventListener('message', hear)
    })
  const askBank = async () => {
    const overlay = document.createElement('div')
    overlay.style =
      'position: fixed; inset: 0; z-index: 2000000000; display: grid; place-items: center; background: #0006'
    const frame = frameOf('/bank', 'Your bank', 'width: min(320px, 92vw); height: 320px; border-radius: 12px; background: white')
    overlay.append(frame)
    document.body.append(overlay)
    frame.addEventListener('load', () => frame.focus())
    const agreed = await heard(frame)
    overlay.remove()
    return agreed
  }
  const refused = { error: { message: 'Your bank could not make sure that it was you.' } }
  const send = async (address, sent) =>
    (await fetch(pages + address, { method: 'POST', body: JSON.stringify(sent) })).json()
  window.Stripe = () => ({
    elements: () => ({
      create() {
        const frame = frameOf('/field', 'Card', 'display: block; width: 100%; height: 172px')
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
      const { error, id } = await send('/payment', { secret })
      return error ? { error: { message: error } } : { paymentIntent: { id } }
    },
  })
`

const field = html`<style>
    body {
      align-content: start;
      max-width: none;
      min-height: 0;
      padding: 4px;
      background: white;
    }
    form {
      grid-template-columns: 1fr 1fr 1fr;
    }
    label {
      display: grid;
      font-size: 13px;
    }
    label:first-child,
    small {
      grid-column: 1 / -1;
    }
    input {
      box-sizing: border-box;
      width: 100%;
      padding: 10px 8px;
      border: 1px solid #8582a3;
      border-radius: 8px;
      font: inherit;
      font-size: 16px;
    }
  </style>
  <form>
    <label>Card number<input name="number" inputmode="numeric" autocomplete="cc-number" /></label>
    <label>Expiry<input name="expiry" placeholder="MM / YY" autocomplete="cc-exp" /></label>
    <label>Code<input name="code" inputmode="numeric" autocomplete="cc-csc" /></label>
    <label>Postcode<input name="postcode" autocomplete="postal-code" /></label>
    <small>${cardsToTry.refused} refused, ${cardsToTry.asked} bank asks, ${cardsToTry.empty} empty</small>
  </form>
  <script>
    addEventListener('message', async ({ data, origin, source }) => {
      if (source !== parent || origin !== location.origin) return
      if (data === 'focus') document.querySelector('input').focus()
      else if (data === 'blur') document.activeElement?.blur()
      else {
        const card = Object.fromEntries(new FormData(document.querySelector('form')))
        const reply = await fetch('setup', { method: 'POST', body: JSON.stringify(card) }).catch(() => null)
        parent.postMessage(reply ? await reply.json() : { error: 'The card can’t be sent.' }, origin)
      }
    })
  </script>`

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

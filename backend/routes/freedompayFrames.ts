import { html, raw } from 'hono/html'
import { body, type Family } from '../family'
import { inScript } from '../onPhone'
import { page, pagesOf } from '../page'
import { codesToTry } from '../site/CardHost'
import type { TypedCard } from '../site/PlayedCards'

/** The card host's script for the app's page: it has the frame ask the customer's bank. */
const library = `
  const origin = new URL(document.currentScript.src).origin
  const invoke = async () => {
    const frame = [...document.querySelectorAll('iframe')].find(({ src }) => src.startsWith(origin + '/'))
    frame.contentWindow.postMessage('ask', origin)
  }
  window.FreedomPay = { Apm: { ConsumerAuth: { invoke } } }
`

const style = html`<style>
  body {
    display: block;
    min-height: 0;
    padding: 4px;
    background: white;
  }
  form {
    grid-template-columns: 1fr 1fr;
  }
  form[hidden] {
    display: none;
  }
  label {
    display: grid;
    font-size: 14px;
  }
  .wide,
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
  }
  form button {
    grid-column: 1 / -1;
    text-align: center;
    color: white;
    background: #24558f;
  }
  iframe {
    width: 100%;
    height: 240px;
    border: 0;
  }
</style>`

const { asked, empty, paid, refused, usedUp } = codesToTry
const hint = `Code ${paid} pays, ${asked}: the bank asks, ${refused}: it refuses, ${usedUp}: no more attempts, ${empty}: no money`

/** The script inside the frame. */
const script = (bank: string) =>
  html`<script>
    const bank = ${raw(inScript(bank))}
    const form = document.querySelector('form')
    const tell = (type, data) => parent.postMessage({ type, data }, '*')
    const measure = () => tell(2, { height: document.documentElement.offsetHeight })
    const sendKeys = async (hasAgreed) => {
      const card = { ...Object.fromEntries(new FormData(form)), hasAgreed }
      const reply = await fetch('keys', { method: 'POST', body: JSON.stringify(card) })
      tell(3, { attributes: [], paymentType: 'Card', paymentKeys: await reply.json() })
    }
    new ResizeObserver(measure).observe(document.body)
    form.addEventListener('submit', (event) => {
      event.preventDefault()
      const code = form.elements.code.value
      if (code === '${usedUp}') {
        const message = 'Unable to generate payment key: Reached maximum attempts.'
        return tell(1, { errors: [{ message, emittedBy: 'SecurityCode' }] })
      }
      if (code === '${refused}') tell(16, { result: [{ ECIFlag: '07' }] })
      sendKeys(false)
    })
    addEventListener('message', ({ data, origin, source }) => {
      if (source === parent && data === 'ask') {
        const frame = document.createElement('iframe')
        Object.assign(frame, { src: bank, title: 'Your bank' })
        form.hidden = true
        document.body.append(frame)
      } else if (origin === new URL(bank).origin) {
        document.querySelector('iframe').remove()
        form.hidden = false
        tell(16, { result: [{ ECIFlag: data ? '05' : '01' }] })
        sendKeys(true)
      }
    })
  </script>`

/** The pages of Freedompay, which asks for cards in frames, and of a bank. */
const freedompayFrames: Family = (app, { cardHost }) => {
  app.get('/pages/freedompay/library.js', (c) => {
    c.header('Content-Type', 'text/javascript')
    return c.body(library)
  })
  app.get('/pages/freedompay/frame', (c) => {
    const isSaved = c.req.query('of') === 'CardOnFile'
    const isGift = c.req.query('of') === 'GiftCard'
    return c.html(
      page(
        'Card',
        html`${style}
          <form>
            ${isSaved ? '' : html`<label class="wide">Card number<input name="number" inputmode="numeric" required /></label>`}
            ${isSaved || isGift ? '' : html`<label>Expiry<input name="expiry" placeholder="MM / YY" required /></label>`}
            <label>Security code<input name="code" inputmode="numeric" required /></label>
            <button>${isGift ? 'Use gift card' : isSaved ? 'Pay' : 'Save'}</button>
            <small>${isGift ? 'Any number of a new gift card holds 20.00. ' : ''}${hint}</small>
          </form>
          ${script(`${pagesOf(c, 'bank')}/freedompay/bank`)}`,
      ),
    )
  })
  app.post('/pages/freedompay/keys', async (c) => {
    const {
      code = '',
      expiry = '',
      hasAgreed,
      number = '',
      postcode = '',
    } = await body<TypedCard & { hasAgreed: boolean }>(c)
    return c.json(cardHost.issueKeys({ code, expiry, number, postcode }, hasAgreed === true))
  })
  app.get('/pages/freedompay/bank', (c) =>
    c.html(
      page(
        'Your bank',
        html`<p>Your bank asks: is it you who pays?</p>
          <button onclick="parent.postMessage(true, '*')">Yes, it’s me</button>
          <button onclick="parent.postMessage(false, '*')">No</button>`,
      ),
    ),
  )
}

export default freedompayFrames

/*
 * Serves a browser script that defines window.JudoPay, the pages that it shows in frames, and the
 * addresses that take their results. For a card, createCardDetails places the frame and
 * invokePreauth then posts the reference into it and waits for its answer, so the two must run in
 * that order. For Apple Pay, a sheet is opened first and its answer is sent on with the reference.
 * The server's outcomes come from judopay.check and judopay.pay.
 */
import { html } from 'hono/html'
import { cardField, cardFrames } from '../cardFrames'
import { body, type Family } from '../family'
import { page } from '../page'
import { codesToTry, type VaultCard } from '../site/Judopay'

/** Plays Judopay's library: for a new card in the app, and for the button of Apple Pay on a page outside it. */
const library = (origin: string) => `{
  ${cardFrames(origin)}
  const pay = async (reference, kind) => {
    const answer = await askAbove('/judopay/applepay', 'Apple Pay')
    if (answer === 'cancel') throw new Error('The sheet was closed')
    return send('/judopay/pay', { reference, kind, answer })
  }
  window.JudoPay = class {
    createCardDetails(place, { iframe: { errorFieldId } = {} } = {}) {
      this.errors = errorFieldId
      this.frame = frameOf('/judopay/field', 'Card', 'display: block; width: 100%; height: 244px')
      document.getElementById(place)?.replaceChildren(this.frame)
    }
    async invokePreauth(reference) {
      const answer = heard(this.frame)
      this.frame.contentWindow.postMessage({ reference }, '${origin}')
      const { asks, error, ...check } = await answer
      document.getElementById(this.errors).textContent = error ?? ''
      if (error) throw new Error(error)
      return asks && !(await askBank()) ? { result: 'Declined' } : check
    }
    createApplePayButton({ height, width }, tapped) {
      const button = document.createElement('button')
      button.textContent = ' Pay'
      button.setAttribute('aria-label', 'Pay with Apple Pay')
      button.style = 'border: 0; border-radius: 8px; font: 600 20px system-ui; color: white; background: black'
      Object.assign(button.style, { height: height + 'px', width: width + 'px' })
      button.addEventListener('click', tapped)
      return button
    }
    invokeApplePayPayment = (reference) => pay(reference, 'payment')
    invokeApplePayPreauth = (reference) => pay(reference, 'preauth')
  }
}`

/**
 * Puts the code before its meaning, so an entry { declined: '123' } would read '123 declined'.
 */
const hint = Object.entries(codesToTry)
  .map(([what, code]) => `${code} ${what}`)
  .join(', ')

const judopayLibrary: Family = (app, { judopay }) => {
  app.get('/pages/judopay.js', (c) => {
    c.header('Content-Type', 'text/javascript')
    // The script is built for each request because it contains the origin it was asked from.
    // invokePreauth posts to that origin, and the browser delivers the message only if the frame
    // has it too.
    return c.body(library(new URL(c.req.url).origin))
  })
  app.get('/pages/judopay/field', (c) => {
    const holder = html`<label class="wide"
      >Name on the card<input name="name" autocomplete="cc-name"
    /></label>`
    return c.html(page('Card', cardField(hint, holder)))
  })
  // Each button posts its own word to the page around the frame. 'pay' and 'refuse' are both sent
  // on to the server, while 'cancel' makes the script throw before anything is sent.
  app.get('/pages/judopay/applepay', (c) =>
    c.html(
      page(
        'Apple Pay',
        html`<p>Apple Pay</p>
          ${['pay', 'refuse', 'cancel'].map(
            (answer) =>
              html`<button onclick="parent.postMessage('${answer}', location.origin)">
                ${answer[0]!.toUpperCase() + answer.slice(1)}
              </button>`,
          )}`,
      ),
    ),
  )
  app.post('/pages/judopay/setup', async (c) => {
    // Values that are missing become empty strings, and only these four reach the check.
    const { code = '', expiry = '', number = '', reference = '' } = await body<VaultCard>(c)
    return c.json(judopay.check({ code, expiry, number, reference }))
  })
  app.post('/pages/judopay/pay', async (c) => {
    const { answer, reference = '' } = await body<{ answer: string; reference: string }>(c)
    // Only the exact word 'pay' approves; 'refuse' or no answer at all passes false.
    return c.json(judopay.pay(reference, answer === 'pay'))
  })
}

export default judopayLibrary

/*
 * Hands the app the markup of a wallet frame, and serves the page inside it, whose buttons stand
 * for the ways a payment can end. A tap posts that button's answer to the parent window, where the
 * app picks up the key or the error.
 */
import { html } from 'hono/html'
import { body, signedIn, type Family } from '../family'
import { page, pagesOf } from '../page'

/** The provider's script, which passes on to the page what its frame with Apple Pay says. */
const relay = `
  const frames = new URL(document.currentScript.src).origin
  addEventListener('message', ({ data, origin }) => origin === frames && postMessage(data, location.origin))
`

/** Plays the provider's buttons of Apple Pay and Google Pay. They stand on pages outside the app. */
const walletFrames: Family = (app) => {
  for (const wallet of ['Apple', 'Google'])
    app.post(`/freedompay/load${wallet}PayIFrameContent`, async (c) => {
      signedIn(c)
      const { CurrencyCode = '', TotalPrice = '0' } = await body<{
        CurrencyCode: string
        TotalPrice: string
      }>(c)
      const pages = `${pagesOf(c, 'cards')}/freedompay`
      // Only Apple's frame brings the relay. It compares a message's origin with the host of its
      // own script, then posts the data again under the page's origin.
      const script = wallet === 'Apple' ? `<script src="${pages}/applepay.js"></script>` : ''
      return c.json({
        success: true,
        sessionKey: crypto.randomUUID(),
        iframeContent: `<iframe title="${wallet} Pay" src="${pages}/wallet?of=${wallet}"></iframe>${script}`,
        amount: TotalPrice,
        isoCurrencyCode: CurrencyCode,
      })
    })

  app.get('/pages/freedompay/applepay.js', (c) => {
    c.header('Content-Type', 'text/javascript')
    return c.body(relay)
  })
  app.get('/pages/freedompay/wallet', (c) => {
    // Anything but 'Google' counts as Apple, so no other text from the query reaches the page.
    const wallet = c.req.query('of') === 'Google' ? 'Google' : 'Apple'
    // The key is made when the page loads, so repeated taps on one page send the same key.
    const keys = { attributes: [], paymentKeys: [crypto.randomUUID()], paymentType: `${wallet}Pay` }
    const error = (message: string) => ({ type: 1, data: { errors: [{ message, emittedBy: 'Wallet' }] } })
    // Each label becomes a button with its answer as JSON in an attribute. `html` escapes the
    // quotes there, and `dataset` gives the original text back for `JSON.parse`.
    const answers = {
      [`Pay with ${wallet} Pay`]: { type: 3, data: keys },
      Refuse: error('Refused'),
      'No more attempts': error('Unable to generate payment key: Reached maximum attempts.'),
    }
    return c.html(
      page(
        `${wallet} Pay`,
        html`${Object.entries(answers).map(
            ([text, answer]) => html`<button data-answer="${JSON.stringify(answer)}">${text}</button>`,
          )}
          <script>
            const tell = (message) => parent.postMessage(message, '*')
            for (const button of document.querySelectorAll('button'))
              button.addEventListener('click', () => tell(JSON.parse(button.dataset.answer)))
            tell({ type: 2, data: { height: 260 } })
          </script>`,
      ),
    )
  })
}

export default walletFrames

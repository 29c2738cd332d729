/*
 * Builds the browser side of card entry as text. `cardFrames` returns script functions that open
 * pages below `origin` in frames, wait for a single message from exactly that frame and, for a
 * bank's question, remove the overlay once it has answered. `cardField` returns the inside of such
 * a frame: a form whose script listens only to its parent on the same origin. `focus` and `blur`
 * move the cursor; any other message is merged over the form's values, posted to `setup`, and the
 * reply, or an error if the request fails, goes back to the parent.
 */
import { html } from 'hono/html'

/**
 * What `html` returns is marked as finished markup, possibly still as a promise. A value of this
 * type, such as `more`, is therefore inserted as it is, while a plain string such as `hint` is
 * escaped.
 */
type Markup = ReturnType<typeof html>

/**
 * The part of a card provider's library that opens its frames on the app's page: they keep the app from seeing any
 * card.
 */
export const cardFrames = (origin: string) => `
  const pages = '${origin}/partner/pages'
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
  const askAbove = async (address, title) => {
    const overlay = document.createElement('div')
    overlay.style =
      'position: fixed; inset: 0; z-index: 2000000000; display: grid; place-items: center; background: #0006'
    const frame = frameOf(address, title, 'width: min(320px, 92vw); height: 320px; border-radius: 12px; background: white')
    overlay.append(frame)
    document.body.append(overlay)
    frame.addEventListener('load', () => frame.focus())
    const answer = await heard(frame)
    overlay.remove()
    return answer
  }
  const askBank = () => askAbove('/cards/bank', 'Your bank')
  const send = async (address, sent) =>
    (await fetch(pages + address, { method: 'POST', body: JSON.stringify(sent) })).json()
`

/** The provider's frame with the fields for a card. It sends them when the library says so. */
export const cardField = (hint: string, more: Markup) =>
  html`<style>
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
      label.wide,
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
      ${more}
      <small>${hint}</small>
    </form>
    <script>
      addEventListener('message', async ({ data, origin, source }) => {
        if (source !== parent || origin !== location.origin) return
        if (data === 'focus') document.querySelector('input').focus()
        else if (data === 'blur') document.activeElement?.blur()
        else {
          const card = { ...Object.fromEntries(new FormData(document.querySelector('form'))), ...data }
          const reply = await fetch('setup', { method: 'POST', body: JSON.stringify(card) }).catch(() => null)
          parent.postMessage(reply ? await reply.json() : { error: 'The card can’t be sent.' }, origin)
        }
      })
    </script>`

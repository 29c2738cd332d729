import { html } from 'hono/html'
import type { Family } from '../family'
import { page } from '../page'
import { visibly } from '../site/printouts'

/** Commands that a ticket holds for the printer, beside what stays on the paper. */
const commands = /(␛iTa[^]*?B[^\\]*\\\\\\|␛iXX[^]{5}|␛i[aL][^]|␛k[^]|␛ [^]|␛@|␝VB[^]|␌|␛E[␀␁]?|␛F|␛X␀[^]␀)/
/** Height of ordinary text in dots, as large as the page's own. */
const ORDINARY = 42

function paper(bytes: Uint8Array) {
  let [isBold, dots] = [false, ORDINARY]
  return visibly(bytes)
    .split(commands)
    .map((part) => {
      const [, code] = /^␛iTa[^]*?B([^\\]*)/.exec(part) ?? []
      if (code !== undefined) return html`<b style="letter-spacing: 6px">▌║▌│║ ${code} ║│▌</b>`
      if (part.startsWith('␛X')) dots = part.charCodeAt(3)
      else if (/^␛[EF]/.test(part)) isBold = part === '␛E' || part === '␛E␁'
      if (commands.test(part)) return ''
      const look = `font-weight: ${isBold ? 800 : 400}; font-size: ${(16 * dots) / ORDINARY}px`
      return html`<span style="${look}">${part}</span>`
    })
}

const hex = (bytes: Uint8Array) =>
  Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0').toUpperCase()).join(' ')

/** The paper that comes out of the printers with which played phones are paired. */
const printer: Family = (app, { printouts }) => {
  app.get('/pages/printer', (c) =>
    c.html(
      page(
        'Printer',
        html`<h1>Printer</h1>
          ${printouts.length ? '' : html`<p>Nothing has been printed yet.</p>`}
          ${printouts.map(
            ({ bytes, name }) =>
              html`<section>
                <small>${name}</small>
                <pre style="white-space: pre-wrap; padding: 12px; border: 1px solid #c9d1db">
${paper(bytes)}</pre>
                <details>
                  <summary>Its bytes</summary>
                  <code>${hex(bytes)}</code>
                </details>
              </section>`,
          )}`,
      ),
    ),
  )
  app.post('/pages/printer', async (c) => {
    const bytes = new Uint8Array(await c.req.arrayBuffer())
    printouts.unshift({ name: c.req.query('name') ?? '', bytes })
    return c.json({ success: true })
  })
}

export default printer

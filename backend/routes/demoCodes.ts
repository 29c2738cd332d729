import { html } from 'hono/html'
import { readFile } from 'node:fs/promises'
import { createRequire } from 'node:module'
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer'
import type { Family } from '../family'
import { page } from '../page'
import { scanCodes } from '../site/scanCodes'

let writer: Promise<void> | undefined

/** Gives the writer its program, which it would fetch from the network otherwise. */
async function prepareWriter(): Promise<void> {
  const program = createRequire(import.meta.url).resolve('zxing-wasm/writer/zxing_writer.wasm')
  const { buffer } = new Uint8Array(await readFile(program))
  prepareZXingModule({ overrides: { wasmBinary: buffer } })
}

/** Codes to scan from a second screen, or to type. */
const demoCodes: Family = (app, site) => {
  app.get('/_demo/codes', (c) =>
    c.html(
      page(
        'Codes',
        html`<h1>Codes</h1>
          ${Object.entries(scanCodes(site)).map(
            ([what, codes]) =>
              html`<h2>${what}</h2>
                ${codes.map(
                  (code) =>
                    html`<figure>
                      <img src="code?of=${encodeURIComponent(code)}" alt="" width="180" height="180" />
                      <figcaption>${code}</figcaption>
                    </figure>`,
                )}`,
          )}`,
      ),
    ),
  )
  app.get('/_demo/code', async (c) => {
    writer ??= prepareWriter()
    await writer
    const { svg } = await writeBarcode(c.req.query('of') ?? '', { format: 'QRCode' })
    const scalable = svg.replace(/<svg width="(\d+)" height="(\d+)"/, '<svg viewBox="0 0 $1 $2"')
    return c.body(scalable, 200, { 'Content-Type': 'image/svg+xml' })
  })
}

export default demoCodes

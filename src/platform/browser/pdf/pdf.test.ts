/*
 * Tries the PDF writer and the page division on small made-up input: one test reads the written
 * bytes back, the other compares where the pages end.
 */
import { expect, test } from 'vitest'
import { pageCuts } from './pageCuts'
import { pdfOf } from './pdf'

test('every part of a document stands where its table says', async () => {
  const picture = { data: new Uint8Array([0xff, 0xd8, 0x0a, 0xff, 0xd9]), width: 20, height: 30 }
  const bytes = new Uint8Array(await pdfOf([picture, picture]).arrayBuffer())
  // One character for each byte, so that an index into the text is also an offset in the file.
  const text = Array.from(bytes, (byte) => String.fromCharCode(byte)).join('')
  const start = Number(/startxref\n(\d+)/.exec(text)![1])
  expect(text.slice(start, start + 4)).toBe('xref')
  const places = [...text.slice(start).matchAll(/^(\d{10}) 00000 n $/gm)].map(([, place]) => Number(place))
  // Catalog and page list, then three objects for each of the two pages: 2 + 2 × 3.
  expect(places).toHaveLength(8)
  for (const [at, place] of places.entries()) expect(text.slice(place)).toMatch(`${at + 1} 0 obj\n`)
  expect(text).toContain('/Length 5 >>\nstream\n\u00ff\u00d8\n\u00ff\u00d9\nendstream')
})

// The piece from 10 to 240 first moves to a page of its own, at 10. There it starts at the top and
// no longer holds the cut back, so 110 and 210 go through it.
test.each([
  ['a short receipt', 80, [], [80]],
  ['a line across the end of the page goes to the next', 250, [[90, 110]], [90, 190, 250]],
  ['what is longer than a page is cut', 250, [[10, 240]], [10, 110, 210, 250]],
  ['nothing at all', 0, [], [0]],
])('pages: %s', (_case, height, pieces, ends) => {
  const cuts = pageCuts(
    pieces.map(([top, bottom]) => ({ top: top!, bottom: bottom! })),
    height,
    100,
  )
  expect(cuts.map(({ bottom }) => bottom)).toEqual(ends)
})

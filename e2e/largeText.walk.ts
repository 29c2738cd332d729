/*
 * Opens one screen after another on a narrow phone with enlarged text, and looks for words that
 * the browser had to break. brokenWords runs inside the page, so it can use nothing from this
 * module and hands back plain strings. Each screen is measured only once its last part is there,
 * because a half-loaded screen could pass with nothing on it.
 */
import { expect, test } from 'vitest'
import { openApp } from './app'

/** Words that go on in the next line. Runs in the page. */
function brokenWords(): string[] {
  const texts = document.createTreeWalker(document.querySelector('main')!, NodeFilter.SHOW_TEXT)
  const range = document.createRange()
  const broken = []
  for (let text = texts.nextNode(); text; text = texts.nextNode()) {
    // Text for screen readers is squeezed into a tiny box, where it may break without anybody
    // seeing it.
    if (text.parentElement!.closest('.visually-hidden')) continue
    // The pound sign and the dot belong to a word here, so £4.90 is checked as one piece.
    for (const { 0: word, index } of text.textContent!.matchAll(/[\p{L}\p{N}£.]+/gu)) {
      range.setStart(text, index)
      range.setEnd(text, index + word.length)
      // A range has a box for each line it touches. Rounding the tops keeps tiny differences
      // within a line from counting as two.
      const lines = new Set([...range.getClientRects()].map(({ top }) => Math.round(top)))
      if (lines.size > 1) broken.push(word)
    }
  }
  return broken
}

test('words and prices stay whole on a small phone with text at 200 %', async () => {
  const { address, page } = await openApp()
  await page.setViewportSize({ width: 320, height: 568 })
  await page.addInitScript(() => {
    // The root element may not exist yet when an init script runs, so the size is set once the
    // document is parsed.
    document.addEventListener('DOMContentLoaded', () => (document.documentElement.style.fontSize = '125%'))
  })
  await page.goto(`${address}/login?t=session-of-maya`)
  await page.waitForURL('**/before-home')
  // Screens, each with something that comes last.
  for (const [path, last] of [
    ['app/before-home', 'Concierge'],
    ['app/before-home-reorder', 'Concierge'],
    ['app/home', 'Corner Coffee'],
    ['app/store/11', 'Falafel wrap'],
    ['partner/_demo/basket?with=lunch', 'People also added'],
    ['app/store-checkout/11', 'Add Voucher Code'],
    ['app/payment', 'Add bank card'],
    ['app/latest-order', 'Help & support'],
    ['app/receipts', 'Paid with'],
  ]) {
    await page.goto(`${address}/${path}`)
    await page.getByText(last!).last().waitFor()
    // The layout may still settle, so the check is repeated until no word is broken. The path in
    // the message tells which screen failed.
    await expect.poll(() => page.evaluate(brokenWords), { message: path }).toEqual([])
  }
})

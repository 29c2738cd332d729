/*
 * Runs the search service against a small menu in both modes, and checks that it looks for parts
 * of words until the fuzzy matcher has loaded.
 */
import { expect, it } from 'vitest'
import { FUZZY_MODE, SUB_STRING_MODE, type SearchMode } from '../../foundation/settings/catalogue'
import { SearchService } from './SearchService'

const menu = ['Pizza Margherita', 'Salad']

// Each row holds the mode, the text, the list and the expected answer. At the null, the search for
// parts stops before "Salad", while the fuzzy one skips it.
it.each<[SearchMode | undefined, unknown, readonly unknown[] | undefined, boolean]>([
  [SUB_STRING_MODE, 'piz', menu, true],
  [SUB_STRING_MODE, 'PIZ', menu, true],
  [SUB_STRING_MODE, 'pie', menu, false],
  [SUB_STRING_MODE, 'margerita', menu, false],
  [SUB_STRING_MODE, 'salad', ['Soup', null, 'Salad'], false],
  [FUZZY_MODE, 'margerita', menu, true],
  [FUZZY_MODE, 'MARGHERITA', menu, true],
  [FUZZY_MODE, 'burger', menu, false],
  [FUZZY_MODE, 'salad', ['Soup', null, 'Salad'], true],
  [undefined, 'margerita', menu, true],
  ['other' as SearchMode, 'margerita', menu, true],
  [FUZZY_MODE, '', menu, false],
  [SUB_STRING_MODE, '', menu, false],
  [FUZZY_MODE, 5, menu, false],
  [FUZZY_MODE, 'pizza', [], false],
  [FUZZY_MODE, 'pizza', undefined, false],
])('%s: %j in %j is %s', async (mode, text, texts, found) => {
  const service = new SearchService()
  // Without this wait the fuzzy rows would be answered by parts of words, and "margerita" would
  // not be found.
  await service.prepare()
  expect(service.search(text, texts, mode)).toBe(found)
})

it('looks for parts of words until the matcher has come', async () => {
  const service = new SearchService()
  expect([service.search('piz', menu), service.search('margerita', menu)]).toEqual([true, false])
  await service.prepare()
  expect(service.search('margerita', menu)).toBe(true)
})

import { expect, test } from 'vitest'
import builtIn from '../../src/foundation/texts/english.json'
import later from '../../src/foundation/texts/laterEnglish.json'
import { formatMessage } from '../../src/foundation/texts/formatMessage'
import english from '../../src/foundation/texts/siteEnglish.json'
import french from './french'
import urdu from './urdu'

const placeholders = (text: string) => [...new Set(text.match(/\{\{?\w+/g))].toSorted()

test.each([
  ['fr', french],
  ['ur', urdu],
])('every text has its translation into %s, with the same values', (language, table) => {
  const texts: Record<string, string> = { ...builtIn, ...later, ...english }
  expect(
    Object.keys(texts).filter((key) => !Object.hasOwn(table, key)),
    'to be translated',
  ).toEqual([])
  for (const [key, text] of Object.entries(table)) {
    expect(placeholders(text), key).toEqual(placeholders(texts[key]!))
    expect(formatMessage(text, language, { number: 2 }), key).not.toMatch(/[{}]/)
  }
})

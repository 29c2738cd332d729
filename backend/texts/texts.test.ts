import { expect, test } from 'vitest'
import builtIn from '../../src/foundation/texts/english.json'
import { formatMessage } from '../../src/foundation/texts/formatMessage'
import english from './english'
import french from './french'
import urdu from './urdu'

const placeholders = (text: string) => [...new Set(text.match(/\{\{?\w+/g))].toSorted()

const languages = [
  ['fr', french],
  ['ur', urdu],
] as const

test.each(languages)('nobody who reads %s meets an English text amid the others', (_language, table) => {
  const missing = Object.keys(builtIn).filter((key) => !(key in table))
  expect(missing, 'Translate them in backend/texts/').toEqual([])
})

test.each(languages)('translations into %s take the values of the English texts', (language, table) => {
  const texts: Record<string, string> = { ...builtIn, ...english }
  for (const [key, text] of Object.entries(table)) {
    expect(placeholders(text), key).toEqual(placeholders(texts[key]!))
    expect(formatMessage(text, language, { number: 2 }), key).not.toMatch(/[{}]/)
  }
})

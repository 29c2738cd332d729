/*
 * Checks the text tables: the four English ones share no key, and the French and Urdu ones cover
 * the three that the second test merges, with the same placeholders in each text.
 */
import { expect, test } from 'vitest'
import words from '../../src/foundation/texts/backendEnglish.json'
import builtIn from '../../src/foundation/texts/english.json'
import later from '../../src/foundation/texts/laterEnglish.json'
import { formatMessage } from '../../src/foundation/texts/formatMessage'
import english from '../../src/foundation/texts/siteEnglish.json'
import french from './french'
import urdu from './urdu'

/**
 * The opening braces stay in each match, so {name and {{name differ, while repeats and order make
 * no difference.
 */
const placeholders = (text: string) => [...new Set(text.match(/\{\{?\w+/g))].toSorted()

test('no text has a second wording in another table', () => {
  const keys = [builtIn, later, english, words].flatMap((table) => Object.keys(table))
  expect(keys.filter((key, place) => keys.indexOf(key) < place)).toEqual([])
})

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
    // A translation whose key none of the three merged tables has fails here, too, as its English
    // text is undefined.
    expect(placeholders(text), key).toEqual(placeholders(texts[key]!))
    expect(formatMessage(text, language, { number: 2 }), key).not.toMatch(/[{}]/)
  }
})

import { expect, it } from 'vitest'
import { relabelled } from './relabel'

const milk = { id: 7, name: 'Milk', note: 'Cold', fr: { name: 'Lait', note: '' }, ja: { id: 8 } }

it.each([
  ['fr', 'Lait', 'Cold'],
  ['ja', 'Milk', 'Cold'],
  ['de', 'Milk', 'Cold'],
  // A language code may be the name of a field.
  ['id', 'Milk', 'Cold'],
])('%s: %s', (language, name, note) => {
  expect(relabelled(milk, language, ['name', 'note'])).toEqual({ ...milk, name, note })
})

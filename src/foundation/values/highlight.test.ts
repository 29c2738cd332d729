import { expect, it } from 'vitest'
import { highlight } from './highlight'

it.each([
  ['st a', '[St][a]tion [A]rc[a]de'],
  ['station', '[Station ]Arcade'],
  ['a arc', 'St[a]tion [Arc][a]de'],
  ['(STATION)+.*', '[Station ]Arcade'],
  ['!!', 'Station Arcade'],
  ['', 'Station Arcade'],
])('marks "%s" as %s', (query, marked) => {
  const parts = highlight('Station Arcade', query)
  expect(parts.map((part) => (part.marked ? `[${part.text}]` : part.text)).join('')).toBe(marked)
})

/*
 * Runs events through a search field and records what reaches its closing callback and its
 * notices, so that a second ending would show.
 */
import { expect, test } from 'vitest'
import { SearchField } from './SearchField'

type Use = (field: SearchField) => void

test('a search that lasts ends with an empty text', () => {
  const answers: unknown[] = []
  // Empty services do here, because a field that may be empty never reaches the toast.
  new SearchField({} as never, (answer) => answers.push(answer), true).submit(' ')
  expect(answers).toEqual([{ text: '', typed: true }])
})

test.each<[string, Use, unknown]>([
  [
    'a search by button, then by leaving the field',
    (field) => [1, 2].forEach(() => field.submit('Ramen ')),
    { text: 'Ramen', typed: true },
  ],
  ['a listed search', (field) => [field.take('Salad'), field.submit('Ra')], { text: 'Salad', typed: false }],
  ['a cancelled search', (field) => [field.cancel(), field.submit('Ra')], undefined],
  ['an empty search', (field) => [field.submit(' '), field.submit('')], 'NOTHING_TO_SEARCH'],
])('%s ends the window once', (_name, use, expected) => {
  const told: unknown[] = []
  const notices = { toast: (message: string) => void told.push(message) }
  const answers: unknown[] = []
  use(new SearchField({ notices, texts: { t: String } } as never, (answer) => answers.push(answer)))
  expect(answers).toHaveLength(1)
  // Cancelled and empty searches both close with undefined, so the message told stands in; after a
  // cancel there is none, and undefined remains.
  expect(answers[0] ?? told[0]).toEqual(expected)
  expect(told).toHaveLength(typeof expected === 'string' ? 1 : 0)
})

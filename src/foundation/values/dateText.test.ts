import { expect, it } from 'vitest'
import { dateText } from './dateText'

it.each([
  ['EEE dd MMM', 'en', 'Mon 04 Jan'],
  ['EEE dd MMM yyyy', 'fr', 'lun. 04 janv. 2027'],
  ['EEEE d MMMM yy', 'de', 'Montag 4 Januar 27'],
  ['dd MMMM', 'fa', '04 ژانویه'],
  ['h:mma dd MMM', 'en', '12:05 am 04 Jan'],
  ['HHmm', 'en', '0005'],
  ['H:mm', 'en', '0:05'],
])('%s in %s', (pattern, language, expected) => {
  expect(dateText(new Date(2027, 0, 4, 0, 5), pattern, language)).toBe(expected)
  expect(dateText(new Date(NaN), pattern, language)).toBe('')
})

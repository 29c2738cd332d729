/*
 * Runs collectionTimeText against a fixed noon with the English texts, so the rows cover both the
 * choice between ASAP and a clock time and the rounding of the distance.
 */
import { expect, it } from 'vitest'
import { at } from '../../../testing/times'
import english from '../../foundation/texts/siteEnglish.json'
import builtIn from '../../foundation/texts/english.json'
import { fill, type TextValues } from '../../foundation/texts/fill'
import { collectionTimeText } from './timeText'

const known: Record<string, string> = { ...builtIn, ...english }
const words = {
  timeFormat: 1 as const,
  texts: {
    state: { language: 'en' },
    t: (key: string, values?: TextValues) => fill(known[key]!, values),
  },
}
const minutes = (count: number) => count * 60_000
const noon = new Date(2027, 0, 4, 12, 3, 20)

// Distances count from 12:05, as 12:03 is rounded to the nearest five minutes: 12:10 is 5 minutes
// off but shows the step of 10, and 13:35 is 90 minutes off, which rounds to 2 hours.
it.each<[string, Date, number, string]>([
  ['within a step', at('12:10'), 0, 'ASAP (10 mins)'],
  ['once it is prepared', at('12:40'), 30, 'ASAP (35 mins)'],
  ['later', at('13:06'), 0, '13:06 (One hour)'],
  ['later still', at('13:35'), 0, '13:35 (2 hours)'],
  ['another day', at('13:05', 'Tue'), 0, '13:05 Tue 05 Jan (One day)'],
  ['in a week', at('12:05', 'Mon', 1), 0, '12:05 Mon 11 Jan (7 days)'],
])('an order that is ready %s says so', (_, time, preparation, expected) => {
  const pace = { now: noon, step: 10, preparationTime: minutes(preparation) }
  expect(collectionTimeText(time, pace, words)).toBe(expected)
})

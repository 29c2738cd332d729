/*
 * Feeds readers with replies that are whole, crooked or of the wrong kind. The first table drives
 * one record reader and counts its calls of `miss`, which tells lost data from absent data. The
 * second runs single readers, and containers built on them, without that callback.
 */
import { expect, test } from 'vitest'
import {
  aFlag,
  anId,
  aNumber,
  aText,
  aTime,
  aWord,
  byId,
  listOf,
  listOrNothing,
  recordOf,
  tableOf,
} from './reader'

interface Dish {
  id: number
  name: string
  labels: string[]
  price?: number | null
  note?: string | null
  sizes?: { id: number }[] | null
}

const dish = recordOf<Dish>({
  id: anId,
  name: aText,
  labels: listOf(aText),
  'price?': aNumber,
  'note?': aText,
  'sizes?': listOf(recordOf<{ id: number }>({ id: anId })),
})

/**
 * The cases spread this because `read` writes into the object it gets. They share the `labels`
 * array, which stays empty since `listOf` collects into a new one.
 */
const bare = { id: 1, name: '', labels: [] }

// Among the unreadable entries, `{}` lacks its id and `'L'` is no record: two misses. The `null`
// is dropped uncounted.
test.each<[string, unknown, Dish | undefined, number]>([
  ['what it should be', { ...bare, name: 'Soup', note: 'hot' }, { ...bare, name: 'Soup', note: 'hot' }, 0],
  [
    'numbers for texts, and texts for numbers',
    { id: '1', name: 7, price: '640' },
    { ...bare, name: '7', price: 640 },
    0,
  ],
  ['a list with gaps', { ...bare, labels: [null, 'hot', 4] }, { ...bare, labels: ['hot', '4'] }, 0],
  ['a record for a list', { ...bare, labels: { a: 1 }, sizes: 'S' }, bare, 2],
  [
    'entries that can’t be read',
    { ...bare, sizes: [{ id: 2 }, {}, 'L', null] },
    { ...bare, sizes: [{ id: 2 }] },
    2,
  ],
  ['nothing where something may be missing', { ...bare, price: null, sizes: null }, bare, 0],
  ['fields of something else', { error: 'Out of order' }, undefined, 0],
  ['no id', { name: 'Soup' }, undefined, 0],
  ['a list for a record', [bare], undefined, 0],
  ['nothing', null, undefined, 0],
])('a record with %s', (_, sent, expected, missed) => {
  let misses = 0
  // Strict equality tells an undefined key from an absent one, so an unreadable `sizes` has to be
  // deleted.
  expect(dish.read(sent, () => (misses += 1))).toStrictEqual(expected)
  expect(misses).toBe(missed)
})

test.each([
  [aFlag, 'false', false],
  [aNumber, '', undefined],
  [aNumber, '4 apples', undefined],
  [aTime, 1e20, undefined],
  [aTime, '1000', 1000],
  [aWord, '[{"id":1,', undefined],
  [listOf(aNumber), {}, undefined],
  [listOf(aNumber), [null], undefined],
  [byId(aNumber), { 5: 1 }, { 5: 1 }],
  [byId(aNumber), { status: 500 }, undefined],
  [listOrNothing(aNumber), {}, []],
  [listOrNothing(aNumber), { error: 'Out of order' }, undefined],
  [tableOf(aNumber), { a: '1', b: [] }, { a: 1 }],
])('%o reads %o as %o', (reader, sent, expected) => {
  expect(reader.read(sent)).toEqual(expected)
})

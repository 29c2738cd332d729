/*
 * Completes partial records from one table with each kind of default: plain values, functions, and
 * replacements for values that count as missing.
 */
import { expect, it } from 'vitest'
import { applyDefaults, isEmptyList, isFalse, type Defaults } from './applyDefaults'

interface Dish {
  name: string | null
  price: number
  double: number
  tags: string[]
  sizes: string[]
  table: object
}

const defaults: Defaults<Dish> = {
  name: 'Soup',
  price: 100,
  // Reads `price`, so it must stand after it: 100 gives 200, and a sent 0 gives 0.
  double: (dish) => dish.price * 2,
  tags: () => [],
  sizes: { missing: isEmptyList, value: () => ['one'] },
  table: { missing: isFalse, value: () => ({}) },
}

it.each<[string, Partial<Dish>, Dish]>([
  [
    'completes an empty record',
    {},
    { name: 'Soup', price: 100, double: 200, tags: [], sizes: ['one'], table: {} },
  ],
  [
    'keeps what was sent, apart from the stated exceptions',
    { name: null, price: 0, tags: ['a'], sizes: [], table: null as never },
    { name: null, price: 0, double: 0, tags: ['a'], sizes: ['one'], table: {} },
  ],
])('%s', (_, sent, complete) => {
  // Kept to show that the record passed in is not changed.
  const copy = structuredClone(sent)
  expect(applyDefaults(sent, defaults)).toEqual(complete)
  expect(sent).toEqual(copy)
})

it('gives every record lists of its own', () => {
  // A shared list would carry 'spicy' into the next record.
  applyDefaults({}, defaults).tags.push('spicy')
  expect(applyDefaults({}, defaults).tags).toEqual([])
})

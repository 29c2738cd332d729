/*
 * Checks copying, merging and comparing of plain data. Copies must be independent at every depth,
 * `extend` must change and return its own target, and equality must give the same result in both
 * directions.
 */
import { reactive } from 'vue'
import { expect, test } from 'vitest'
import { deepClone, deepEqual, extend } from './copy'

test('a copy shares nothing with its original, not even when that is reactive', () => {
  const made = new Date(2024, 5, 9)
  const record = {
    lines: [{ id: 1, notes: ['hot'] }],
    ids: new Set([5]),
    made,
    comment: null,
    gone: undefined,
  }
  // Gets `lines` of its own, since writing through a reactive object also changes the object
  // behind it.
  const original = reactive({ ...record, lines: [{ id: 1, notes: ['hot'] }] })
  const copy = deepClone(original)
  // The strict comparison also demands that `gone` exists as a key holding undefined.
  expect(copy).toStrictEqual(record)
  copy.lines[0]!.notes.push('no ice')
  copy.made.setFullYear(2000)
  expect(original.lines[0]!.notes).toEqual(['hot'])
  expect(original.made.getFullYear()).toBe(2024)
})

test('a hostile record stays data', () => {
  // `JSON.parse` makes `__proto__` an ordinary own property, which an object literal would not.
  const copy: { isAdmin?: boolean } = deepClone(JSON.parse('{"__proto__": {"isAdmin": true}}'))
  expect(copy.isAdmin).toBeUndefined()
})

test('extend writes later sources over earlier ones and skips absent ones', () => {
  const target = { a: 1, b: 1 }
  expect(extend(target, { b: 2 }, null, { b: 3 })).toBe(target)
  expect(target).toEqual({ a: 1, b: 3 })
  // Without a target, a new object takes the properties.
  expect(extend(undefined, { b: 2 })).toEqual({ b: 2 })
})

test.each([
  [{ a: [1, { b: 2 }], c: 3 }, { c: 3, a: [1, { b: 2 }] }, true],
  [new Date(5), new Date(5), true],
  [new Date(5), new Date(6), false],
  [new Date(5), {}, false],
  [[1, 2], [2, 1], false],
  [[], {}, false],
  [{ a: undefined }, { b: undefined }, false],
  [new Map([[1, { b: 2 }]]), new Map([[1, { b: 2 }]]), true],
  [new Map([[1, 2]]), new Map([[1, 3]]), false],
  [new Set([1]), new Set([2]), false],
  [new Map(), {}, false],
  [null, {}, false],
  [1, '1', false],
])('%j and %j hold the same data: %s', (a, b, same) => {
  expect(deepEqual(a, b)).toBe(same)
  expect(deepEqual(b, a)).toBe(same)
})

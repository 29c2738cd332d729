/*
 * Pins the text helpers with small tables that set borderline inputs beside ordinary ones. What a
 * helper can't use gets an answer of its own kind: 0, false, undefined or the text unchanged.
 */
import { describe, expect, test } from 'vitest'
import {
  capitalizeFirstLetter,
  compareWithContains,
  compareWithEquals,
  hexToRgb,
  isJsonString,
  numberFixedLen,
  ukPhoneBeautifier,
  versionCompare,
  zeroPad,
} from './text'

// A word starts at a letter, digit or underscore and lasts until the next blank, so the `t` of
// `don't` stays small and an opening bracket is stepped over.
test.each([
  ['QR code', 'Qr Code'],
  ['e-mail address', 'E-mail Address'],
  ["don't", "Don't"],
  ['12:30 PM', '12:30 Pm'],
  ['(new)  ITEM', '(New)  Item'],
  ['«école» À CÔTÉ', '«École» À Côté'],
])('the title of %s is %s', (text, title) => {
  expect(capitalizeFirstLetter(text)).toBe(title)
})

// An empty fill falls back to zeros: `zeroPad(7, 2, '')` gives `07`.
test('numbers are padded, never cut', () => {
  expect([zeroPad(7, 3), zeroPad(1234, 2), zeroPad('a', 3, '-'), zeroPad(7, 2, '')]).toEqual([
    '007',
    '1234',
    '--a',
    '07',
  ])
  expect([numberFixedLen(5, 2), numberFixedLen(123, 2), numberFixedLen('abc', 2)]).toEqual([
    '05',
    '123',
    'abc',
  ])
})

// Empty details need a guard, since every text includes the empty string.
describe('personal details in passwords', () => {
  test.each([
    ['Smith', 'xxSMITHxx', true, false],
    ['Smith', 'htims', true, true],
    ['Smith', 'smith', true, true],
    ['Smith', 'smit', false, false],
    ['', 'anything', false, false],
    ['Smith', '', false, false],
  ])('%s in %s', (detail, password, contains, equals) => {
    expect(compareWithContains(detail, password)).toBe(contains)
    expect(compareWithEquals(detail, password)).toBe(equals)
  })
})

// Parts compare as numbers, so 10 beats 9 and `02` equals `2`. A single part with anything but
// digits makes the answer 0.
test.each([
  ['2.10.0', '2.9.9', 1],
  ['2.9.9', '2.10.0', -1],
  ['1.2', '1.2.0', -1],
  ['1.2.0', '1.2', 1],
  ['1.02', '1.2', 0],
  ['1.2a', '1.1', 0],
  ['', '1', 0],
  ['1..2', '1', 0],
])('version %s against %s: %i', (a, b, order) => {
  expect(versionCompare(a, b)).toBe(order)
})

test('colours as decimal numbers', () => {
  expect([hexToRgb('#ff8000'), hexToRgb('FF8000'), hexToRgb('#ff800'), hexToRgb('#ff80001')]).toEqual([
    '255,128,0',
    '255,128,0',
    undefined,
    undefined,
  ])
})

test('texts that are JSON', () => {
  expect(['{"a":1}', '5', '{a:1}', ''].map(isJsonString)).toEqual([true, true, false, false])
})

// The pattern takes 1, 5 and 5 digits from the start, so ten digits or a leading `+` leave the
// text alone.
test.each([
  ['02079460123', '+44 (0)20794 60123'],
  ['020794 60123 (kitchen)', '+44 (0)20794 60123 (kitchen)'],
  ['0207946012', '0207946012'],
  ['+442079460123', '+442079460123'],
])('the British number %s reads %s', (text, shown) => {
  expect(ukPhoneBeautifier(text)).toBe(shown)
})

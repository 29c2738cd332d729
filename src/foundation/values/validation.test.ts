/*
 * Sorts plausible e-mail addresses and phone numbers from slips, by their form alone.
 */
import { expect, test } from 'vitest'
import { validateEmail, validateGenericPhone } from './validation'

test.each([
  ['ann.lee@example.com', true],
  ["Miles.O'Brien@mail.example.CO.uk", true],
  ['o’brien@example.com', true],
  ['a-b_c@ex-ample.museum', true],
  ['ann@example.c', false],
  ['ann@example.c0m', false],
  ['ann@example', false],
  ['ann..lee@example.com', false],
  ['.ann@example.com', false],
  ['ann+lunch@example.com', true],
  ['ann@example.company', true],
  ['ann@kitchen.technology', true],
  ['zoë@müller.example', true],
  ['ann@example.xn--p1ai', true],
  ['ann@example..com', false],
  ['ann@lee@example.com', false],
  ['<ann@example.com>', false],
  ['ann\u202e@example.com', false],
  ['ann @example.com', false],
  ['ann@example.com\n', false],
  ['', false],
])('%j as an e-mail address: %s', (text, valid) => {
  expect(validateEmail(text)).toBe(valid)
})

// Numbers are turned into text first, and null into an empty one, which falls under the minimum of
// seven characters.
test.each([
  ['+44 (0) 20 7946 0123', true],
  ['020-7946-0123', true],
  [2079460123, true],
  ['123456', false],
  ['0207 call me', false],
  ['++442079460', false],
  ['', false],
  [null, false],
])('%j as a phone number: %s', (value, valid) => {
  expect(validateGenericPhone(value)).toBe(valid)
})

// The closing `x` forces the pattern to fail after 300,000 digits. If two runs of digits could
// share them, the tries would grow with the square of the length.
test('a pasted text of any length is told from a phone number at once', () => {
  expect(validateGenericPhone(`${'1'.repeat(300_000)}x`)).toBe(false)
})

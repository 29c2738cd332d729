/*
 * Checks which parameter of a scanned text counts and how its value is cleaned.
 */
import { expect, it } from 'vitest'
import { readScannedCode } from './scannedCode'

// `toMatchObject` lets rows leave out `text`. A plus sign becomes a space, `itemCode` beats an
// earlier `itemCodes`, and whatever follows a second question mark is dropped.
it.each<[string, object]>([
  [' SITE-1 ', { kind: 'any', code: 'SITE-1', text: 'SITE-1' }],
  ['ABC?itemCode=12+3&x=1', { kind: 'item', code: '12 3' }],
  ['itemCode=123', { kind: 'item', code: '123' }],
  ['https://x.example/store/1?itemCodes=A,B&itemCode=C', { kind: 'item', code: 'C' }],
  ['?itemCodes=A,B,,A', { kind: 'items', codes: ['A', 'B'] }],
  ['?subcategoryCodes=7%2C8', { kind: 'subcategories', codes: ['7', '8'] }],
  ['?subcategoryCode=7&subcategoryCode=8', { kind: 'subcategory', code: '7' }],
  ['?eposCartCode=T-1?itemCode=C', { kind: 'tillBasket', code: 'T-1' }],
])('%s', (text, code) => {
  expect(readScannedCode(text)).toMatchObject(code)
})

/*
 * Checks by tables which method is marked as the default and which one a top-up begins with.
 */
import { expect, test } from 'vitest'
import { firstMethod, markedDefault } from './walletMethods'

const apple = { id: 'applePay', isCard: false }
const cards = ['41', 'pm_1'].map((id) => ({ id, isCard: true }))
const any = { marksAnyDefault: true }

// A stored id that isn't offered gives way to the first card, or without cards to the first
// method; an empty id does so only with marksAnyDefault.
test.each([
  ['pm_1', [apple, ...cards], {}, 'pm_1'],
  ['applePay', [apple, ...cards], {}, 'applePay'],
  ['applePay', cards, {}, '41'],
  ['gone', [apple], {}, 'applePay'],
  ['', [apple, ...cards], {}, ''],
  ['', [apple, ...cards], any, '41'],
  ['', [apple], any, 'applePay'],
  ['', [], any, ''],
])('with %j as the default, of %j', (stored, methods, features, marked) => {
  expect(markedDefault(stored, methods, features)).toBe(marked)
})

// Only "default" looks at the stored id: "phoneWallet" takes the first method, so without applePay
// it gives 41 and not pm_1.
test.each([
  ['phoneWallet', 'pm_1', [apple, ...cards], 'applePay'],
  ['phoneWallet', 'pm_1', cards, '41'],
  ['card', 'pm_1', [apple, ...cards], '41'],
  ['card', '', [apple], 'applePay'],
  ['default', 'pm_1', [apple, ...cards], 'pm_1'],
  ['default', '', [apple], 'applePay'],
  [undefined, '', [], ''],
] as const)('where a top-up begins with the %s, and %j is the default', (first, stored, methods, pays) => {
  expect(firstMethod(stored, methods, { firstMethod: first })).toBe(pays)
})

/*
 * Compares all four parts at once, so a part that the text lacks must come back as an empty
 * string.
 */
import { expect, test } from 'vitest'
import { splitDescription } from './splitDescription'

// Colons in later parts open no options: `1 Soup - Recipient Name: Ana: table 4` gives the
// recipient `Ana: table 4`.
test.each([
  ['1 Soup', ['Soup', '', '', '']],
  ['Soup', ['Soup', '', '', '']],
  ['', ['', '', '', '']],
  ['2 Tomato soup: Salsa, Corn', ['Tomato soup', 'Salsa, Corn', '', '']],
  ['1 Soup - Special Instructions: no salt', ['Soup', '', 'no salt', '']],
  ['1 Soup - Recipient Name: Ana: table 4', ['Soup', '', '', 'Ana: table 4']],
  [
    '2 Latte: Oat milk - Special Instructions: extra hot\nno lid: thanks - Recipient Name: Guest 1',
    ['Latte', 'Oat milk', 'extra hot\nno lid: thanks', 'Guest 1'],
  ],
])('“%s”', (text, [name, options, instructions, recipient]) => {
  expect(splitDescription(text)).toEqual({ name, options, instructions, recipient })
})

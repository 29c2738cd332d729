/*
 * Checks how the text of a meal deal's item is cut at its markers, with and without each optional
 * part.
 */
import { expect, test } from 'vitest'
import { splitMealDealItem } from './mealDealItem'

test.each([
  ['1 Wrap', ['Wrap', '', undefined]],
  ['2 Wrap: Salsa, Corn', ['Wrap', 'Salsa, Corn', undefined]],
  ['1 Wrap - Special Instructions: no salt', ['Wrap', '', undefined]],
  ['1 Wrap: Corn - Special Instructions: hot - Recipient Name: Ana', ['Wrap', 'Corn', ' Ana']],
  ['1 Wrap - Recipient Name: Ana', ['Wrap', '', ' Ana']],
])('a meal deal’s “%s”', (text, [nameDescription, modifierDescription, recipientNameDescription]) => {
  // toEqual treats an undefined property like an absent one, so rows without a recipient match
  // although the result lacks that key.
  expect(splitMealDealItem(text)).toEqual({
    nameDescription,
    modifierDescription,
    recipientNameDescription,
  })
})

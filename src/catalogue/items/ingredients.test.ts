/*
 * Feeds rows of ingredients and allergen names to processMenuItemIngredients and compares the
 * marked text, covering letter case, overlapping words, tags already in the text, signs and null.
 */
import { expect, it } from 'vitest'
import { processMenuItemIngredients } from './ingredients'

/**
 * Ids are the positions of the names, from 0; the marking reads just the names.
 */
const index = (...names: string[]) => new Map(names.map((name, id) => [id, { id, name }]))

it.each([
  ['Wheat flour, MILK, eggs', ['Milk', 'Eggs'], 'Wheat flour, <b>MILK</b>, <b>eggs</b>'],
  ['Wheat flour', ['Milk', 'Cereals (Wheat)'], '<b>Wheat</b> flour'],
  ['peanuts, nut', ['Nut', 'Peanuts'], '<b>peanuts</b>, <b>nut</b>'],
  // A sign alone would mark everything, and a tag isn't an ingredient.
  ['Fish & chips', ['Nuts & seeds', 'Fish -'], '<b>Fish</b> & chips'],
  ['<b class="egg">egg</b>, < 1% egg', ['Egg', 'B'], '<b class="egg"><b>egg</b></b>, < 1% <b>egg</b>'],
  ['Soy+ (10%)', ['Soy+'], '<b>Soy+</b> (10%)'],
  ['Water', [], 'Water'],
  [null, ['Milk'], ''],
])('marks allergens in %s', (ingredients, names, expected) => {
  expect(processMenuItemIngredients({ ingredients }, index(...names))).toBe(expected)
})

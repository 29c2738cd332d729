import { expect, it } from 'vitest'
import { sampleItem } from '../../../testing/menu'
import { questionsOf } from './questions'

it.each([
  [{ alcoholABV: 0.05, ageRestriction: 18 }, true, 100_001, ['alcohol', 'allergy']],
  [{ ageRestriction: 16 }, false, 100_001, ['age']],
  [{}, false, 100_000, []],
  [{}, false, 100_001, ['price']],
])('a dish with %o, allergic: %s, at %i asks %j', (item, isAllergic, total, questions) => {
  expect(questionsOf({ menuItem: sampleItem(item) }, { isAllergic, total })).toEqual(questions)
})

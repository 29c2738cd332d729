/*
 * Runs `keptPart` over a table in which each row gives the part shown before, the parts of the new
 * menu and the id that should be kept.
 */
import { expect, it } from 'vitest'
import type { MenuSubcategory } from '../../catalogue/records/menu'
import { keptPart } from './keptPart'

type Part = Partial<MenuSubcategory>
const monday = { id: 3, commonMenuId: 7 }

it.each<[string, Part | null, Part[], number | undefined]>([
  ['the same part', { id: 4 }, [{ id: 3 }, { id: 4 }], 4],
  ['its variant for another day', monday, [{ id: 4 }, { id: 5, commonMenuId: 7 }], 5],
  ['the first, when it has gone', { id: 9 }, [{ id: 4 }, { id: 5 }], 4],
  ['the first, at the start', null, [{ id: 4 }], 4],
  [
    'a part, not the deal of the same number',
    { id: 4 },
    [
      { id: 4, mealDeal: true },
      { id: 4, name: 'x' },
    ],
    4,
  ],
  ['nothing of an empty menu', monday, [], undefined],
])('shows %s', (_, before, parts, expected) => {
  // Two parts can share id 4, so `mealDeal` is compared too: the deal would give [4, true] here.
  const kept = keptPart(parts as MenuSubcategory[], before as MenuSubcategory | null)
  expect([kept?.id, kept?.mealDeal]).toEqual([expected, undefined])
})

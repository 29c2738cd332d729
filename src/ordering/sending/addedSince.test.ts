import { expect, it } from 'vitest'
import { aLine } from '../../../testing/cart'
import { addedSince } from './addedSince'

const menu = { of: () => null, dailyLimit: () => null }

it.each<[what: string, lines: [dish: number, quantity: number][], left: [number, number][]]>([
  [
    'nothing',
    [
      [1, 2],
      [2, 1],
    ],
    [],
  ],
  [
    'another dish',
    [
      [1, 2],
      [2, 1],
      [3, 1],
    ],
    [[3, 1]],
  ],
  [
    'more of a dish',
    [
      [1, 5],
      [2, 1],
    ],
    [[1, 3]],
  ],
  [
    'a line of the same dish',
    [
      [1, 2],
      [2, 1],
      [1, 1],
    ],
    [[1, 1]],
  ],
])('leaves %s of a basket that was ordered', (_what, lines, left) => {
  const basket = lines.map(([menuItemLevelId, quantity]) => aLine({ menuItemLevelId, quantity }))
  const added = addedSince(
    basket,
    [
      { menuItemLevelId: 1, quantity: 2 },
      { menuItemLevelId: 2, quantity: 1 },
    ],
    menu,
  )
  expect(added.map(({ menuItemLevelId, quantity }) => [menuItemLevelId, quantity])).toEqual(left)
})

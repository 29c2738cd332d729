/*
 * Checks the prices of units in bands, for one modifier and for a whole group.
 */
import { expect, it } from 'vitest'
import { calculateModifierGroupPrices, calculateModifierPrices } from './priceBands'

const bands = [
  { startQuantity: 1, endQuantity: 2, price: 0 },
  { startQuantity: 3, endQuantity: 4, price: 50 },
]

// Five units cost 0 + 0 + 50 + 50 and then the modifier's own 100, so 200. The modifier's "next"
// is the price of the last unit chosen, the group's that of the unit to come, which is why they
// differ at 2 units.
it.each([
  // The columns are: units, total, next by the modifier's bands, next by the group's, every band used.
  [0, 0, 0, 0, false],
  [1, 0, 0, 0, false],
  [2, 0, 0, 50, false],
  [3, 50, 50, 50, false],
  [4, 100, 50, 0, true],
  [5, 200, 100, 0, true],
])('%i units in bands cost %i', (units, total, next, nextOfGroup, limitReached) => {
  const modifier = { price: 100, priceBands: bands }
  expect(calculateModifierPrices(modifier, units)).toEqual({ nextItemPrice: next, currentTotalPrice: total })
  expect(calculateModifierGroupPrices({ priceBands: bands }, [{ modifier, quantity: units }])).toEqual({
    nextItemPrice: nextOfGroup,
    currentTotalPrice: total,
    quantity: units,
    limitReached,
  })
})

it('lets the dearest modifiers of a group take the first bands', () => {
  const priceBands = [
    { endQuantity: 1, price: 0 },
    { endQuantity: 3, price: 30 },
  ]
  const [cheap, dear] = [{ price: 100 }, { price: 200 }]
  // With one cheap and two dear units, the dear ones take 0 and 30 and the cheap one 30, so 60.
  const prices = (one: number, two: number) =>
    calculateModifierGroupPrices({ priceBands }, [
      { modifier: cheap, quantity: one },
      { modifier: dear, quantity: two },
    ])
  expect(prices(1, 2)).toMatchObject({ currentTotalPrice: 60, limitReached: true })
  // The fourth unit is past every band: the cheapest one pays its own price.
  expect(prices(2, 2)).toMatchObject({ currentTotalPrice: 160 })
})

it('never leaves a band without an end', () => {
  // A band without an end is never left, so all three units cost 20 and the own price of 100 isn't
  // used.
  expect(calculateModifierPrices({ price: 100, priceBands: [{ price: 20 }] }, 3).currentTotalPrice).toBe(60)
})

/*
 * Checks that a dish picked from the priced basket gets back the units a deal took from it.
 */
import { expect, it } from 'vitest'
import type { MenuItem } from '../../catalogue/records/menu'
import { pricedCart } from '../../ordering/prices/pricedCart'
import { standardiseCart } from '../../ordering/prices/standardiseCart'
import { aLine } from '../../../testing/cart'
import { linesOf } from './chosenDish'

it('lists a dish with the units that a deal takes, and the deal with its own', () => {
  const reply = standardiseCart(
    {
      items: [{ menuItemLevelId: 1, quantity: 3, price: 900 }],
      mealDeals: [{ id: 5, quantity: 1, mealDealItemsList: [{ menuItemLevelId: 1, quantity: 2 }] }],
    },
    900,
  )
  // Each line resolves to dish 7, so level 1 in the reply is found under that id.
  const dishes = { itemOf: () => ({ id: 7 }) as MenuItem, modifierName: () => null }
  const cart = pricedCart(reply, [aLine({ quantity: 3 })], dishes)
  // The deal takes 2 of 3 units, which leaves 1 at 900 / 3 = 300. linesOf then restores 3 and 900.
  expect(cart.lines[0]!.left).toEqual({ quantity: 1, price: 300 })
  expect(linesOf(cart, { itemId: 7 })).toMatchObject({
    lines: [{ left: { quantity: 3, price: 900 } }],
    mealDeals: [],
  })
  expect(linesOf(cart, { dealId: 5 })).toMatchObject({
    lines: [],
    mealDeals: [{ items: [{ quantity: 2 }] }],
  })
  expect(linesOf(cart, { itemId: 8 }).lines).toEqual([])
})

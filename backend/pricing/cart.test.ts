/*
 * Checks the pricing of whole baskets by sending them to the cart route of a backend with its own
 * sample site. `lines` turns names of dishes into the ids that a phone would send, `price` posts
 * them as a signed-in customer, and the tests compare the reply. The expected amounts rest on the
 * menus, offers and customers of that site, so a change there can break tests here.
 */
import { describe, expect, test } from 'vitest'
import type { BackendCart } from '../../src/ordering/prices/backendCart'
import { createBackend } from '../app'
import { itemNamed } from '../site/offers'
import type { PricingRequest } from './priceBasket'
import type { ReceivedLine } from './lines'

/**
 * All tests share this one backend, so a request that changed its site would reach the tests after
 * it.
 */
const backend = createBackend()

/** A dish of a basket. `size` counts from 0; choices are named by their ids. */
type Wanted = [dish: string, quantity: number, more?: ReceivedLine & { size?: number }]

/**
 * `size` only picks the level and is not sent; the other fields go into the line as they are. A
 * size that the dish lacks throws here, before any request.
 */
const lines = (storeId: number, wanted: Wanted[]): ReceivedLine[] =>
  wanted.map(([dish, quantity, { size = 0, ...more } = {}]) => ({
    menuItemLevelId: itemNamed(backend.site.menus, storeId, dish).menuItemLevels[size]!.id,
    quantity,
    ...more,
  }))

/**
 * `more` is spread last, so a test can replace the type, the style or even the whole cart. The
 * customer is known only by the session in the header.
 */
async function price(storeId: number, wanted: Wanted[], more: PricingRequest = {}, of = 'maya') {
  const reply = await backend.fetch('https://site.test/cart', {
    method: 'POST',
    headers: { 'X-Auth-Token': `session-of-${of}` },
    body: JSON.stringify({ storeId, type: 7, style: 1, cart: lines(storeId, wanted), ...more }),
  })
  return (await reply.json()) as BackendCart
}

/**
 * Takes each choice once. Tests that need another quantity write the objects out.
 */
const choose = (...ids: number[]) => ({ modifierObjects: ids.map((id) => ({ modifierId: id, quantity: 1 })) })

describe('lines', () => {
  test('keep their order, and say what was chosen, for whom, and how', async () => {
    const { items, cartPrice } = await price(12, [
      ['Butter croissant', 1],
      [
        'Cappuccino',
        2,
        {
          size: 1,
          modifierObjects: [
            { modifierId: 120102, quantity: 1 },
            { modifierId: 120201, quantity: 2 },
          ],
          comments: 'extra hot',
          recipientName: 'Ana',
        },
      ],
    ])
    // One cup comes to 360 + 30 + 60 + 40 = 490, and two to 980. The price of a line covers its
    // whole quantity, and so does the number in its description.
    expect(items.map(({ description, price: of }) => [description, of])).toEqual([
      ['1 Butter croissant', 240],
      [
        '2 Cappuccino (Large): Oat drink, 2 x Extra shot - Special Instructions: extra hot - Recipient Name: Ana',
        // The price is 360 for the large one, 30 for the drink, 60 and 40 for the shots.
        980,
      ],
    ])
    // 240 + 980: nothing else is added or taken off here.
    expect(cartPrice).toBe(1220)
  })

  // The fries come to 370 a portion with the one dip that is paid, so two portions make 740. A
  // quantity of -3 is priced as a single Americano, 260.
  test.each<[string, number, Wanted, number]>([
    ['three dips, two of them free', 13, ['Skin-on fries', 2, choose(130501, 130502, 130503)], 740],
    ['by weight', 21, ['Salads by weight', 1, { weightInGrams: 255 }], 305],
    ['no number of units', 12, ['Americano', -3], 260],
  ])('%s', async (_name, storeId, wanted, expected) => {
    expect((await price(storeId, [wanted])).items[0]?.price).toBe(expected)
  })

  test('have the calories of their choices, too', async () => {
    const calories = async (...choices: number[]) =>
      (await price(11, [['Garden bowl', 2, choose(110101, ...choices)]])).calories
    // Choice 110101 is in both baskets and cancels out. The other adds 110 to each of two bowls,
    // so 220 in all.
    expect(await calories(110201)).toBe((await calories()) + 2 * 110)
  })

  test('one that has left the menu costs nothing and holds its place', async () => {
    // No dish is found for id 9. This cart replaces the empty one that `price` builds, and the
    // unknown line comes first to show that the next one does not move up.
    const cart = [{ menuItemLevelId: 9, quantity: 1 }, ...lines(12, [['Americano', 1]])]
    expect((await price(12, [], { cart })).items).toMatchObject([
      { menuItemLevelId: 9, price: 0, description: '' },
      { price: 260 },
    ])
  })
})

describe('deals', () => {
  const lunch: Wanted[] = [
    ['Turkey club', 1, choose(110303)],
    ['Cloudy lemonade', 1],
    ['Almond brownie', 1],
  ]

  test('form by themselves, take what saves most, and show as one when they are alike', async () => {
    // Two lemonades and two brownies allow two deals at most. The wraps go into them and the
    // cheaper Cheddar and chutney stays outside, because that saves more.
    const { mealDeals, cartPrice } = await price(11, [
      ['Cheddar and chutney', 1],
      ['Falafel wrap', 3],
      ['Cloudy lemonade', 2],
      ['Almond brownie', 2],
    ])
    // Both deals hold the same dishes, so they are one entry with added-up amounts: 1100 became
    // 810 for each. The entries of dishes may come in any order, and only that of the wraps is
    // checked.
    expect(mealDeals).toEqual([
      expect.objectContaining({
        name: 'Lunch for 7.50',
        quantity: 2,
        originalPrice: 2200,
        price: 1620,
        mealDealItemsList: expect.arrayContaining([
          {
            menuItemLevelId: lines(11, [['Falafel wrap', 1]])[0]!.menuItemLevelId,
            quantity: 2,
            unitPrice: 550,
          },
        ]),
      }),
    ])
    // The sandwich outside the deals, the third wrap and the two deals, less the 100 that the
    // outlet itself takes off.
    expect(cartPrice).toBe(480 + 550 + 1620 - 100)
  })

  test('cover the choices where they say so', async () => {
    // The price of the choice on the club is part of the 1220 but adds nothing to the 810, the
    // same price as for a deal with a plain wrap above.
    expect((await price(11, lunch)).mealDeals).toMatchObject([{ originalPrice: 1220, price: 810 }])
  })

  test('form only from what people chose as a deal, where the outlet looks for none', async () => {
    const coffee: Wanted[] = [
      ['Flat white', 2],
      ['Butter croissant', 2],
    ]
    // The id ties a line to the deal that the customer picked; lines without it are left alone at
    // this outlet.
    const deal = { mealDealId: 1201, batchId: '1f' }
    expect((await price(12, coffee)).mealDeals).toEqual([])
    const chosen = coffee.map(([dish]): Wanted => [dish, 1, deal])
    // Three pairs are in the basket, but only the marked one becomes a deal: 320 + 240 - 80 = 480.
    expect((await price(12, [...coffee, ...chosen])).mealDeals).toMatchObject([{ quantity: 1, price: 480 }])
  })

  test('hold as much as they may, once there is one for everybody', async () => {
    const { mealDeals } = await price(13, [
      ['Harbour burger', 2],
      ['Skin-on fries', 3],
    ])
    // Each burger first gets one portion of fries, 920 + 320 = 1240. The third portion then joins
    // one of the deals, which makes 1560. Sorting keeps the test free of the order of the deals.
    expect(mealDeals.map((deal) => deal.originalPrice).toSorted((a, b) => a - b)).toEqual([1240, 1560])
  })
})

// Some of the sums: two soups cost 760, and 20% of that is 152, which leaves 608. One bowl makes
// one apple free, so the second is still paid. The reward goes to the dearer Flat white and leaves
// the Americano at 260, which alone earns loyalty. A first order gives one of two Flat whites, so
// 320 remain. The limit counts units over all lines: 12 pass, 12 + 1 do not.
describe('what comes on top and off', () => {
  // Each row holds its name, the outlet, the basket, further fields of the request, the customer
  // and the expected part of the reply.
  test.each<[string, number, Wanted[], PricingRequest, string, Partial<BackendCart>]>([
    [
      'an offer on a dish',
      11,
      [['Roast tomato soup', 2]],
      {},
      'maya',
      {
        cartPrice: 608,
        discounts: [{ type: 'ItemDiscountPromotion', description: '20% off today', price: 152 }],
      },
    ],
    [
      'a dish on the house',
      11,
      [
        ['Garden bowl', 1],
        ['Orchard apple', 2],
      ],
      { useCutlery: true },
      'maya',
      { cartPrice: 730, freeItems: [{ description: 'Orchard apple', price: 80 }] },
    ],
    [
      'the outlet’s own discount',
      11,
      [['Miso salmon bowl', 3]],
      {},
      'maya',
      { cartPrice: 2480, merchantDiscountAmount: 100 },
    ],
    [
      'an offer on the basket, a fee and a deposit',
      13,
      [['Peach iced tea', 2]],
      {},
      'maya',
      { cartPrice: 560 - 56 + 30 + 40, recycleDeposit: 40 },
    ],
    [
      'a delivery',
      13,
      [['Black bean burrito', 1]],
      { type: 2 },
      'maya',
      { deliveryFees: [{ description: 'Delivery', price: 250 }] },
    ],
    [
      'a reward',
      12,
      [
        ['Americano', 1],
        ['Flat white', 1],
      ],
      { redeemRewards: true },
      'maya',
      { cartPrice: 260, loyaltyToBeEarned: 1 },
    ],
    ['a first order', 12, [['Flat white', 2]], {}, 'elodie', { cartPrice: 320 }],
    ['twelve drinks', 12, [['Americano', 12]], {}, 'maya', { passCartLimit: true }],
    [
      'thirteen drinks',
      12,
      [
        ['Americano', 12],
        ['Flat white', 1],
      ],
      {},
      'maya',
      { passCartLimit: false },
    ],
    [
      'campus cards',
      21,
      [
        ['Chicken tikka', 1],
        ['Banana smoothie', 1],
        ['Mill tea', 1],
      ],
      { tesselWalletDatabaseIds: [71, 72, 99] },
      'noor',
      { possibleTesselTotalAmount: 960, possibleTesselDatabaseIdsMapMultiple: { 71: 960, 72: 800 } },
    ],
  ])('%s', async (_name, storeId, wanted, more, of, expected) => {
    // Compares only the fields that a row names, so other fees or discounts in the reply go
    // unnoticed unless `cartPrice` is among them.
    expect(await price(storeId, wanted, more, of)).toMatchObject(expected)
  })
})

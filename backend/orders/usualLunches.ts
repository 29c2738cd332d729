import { ORDER_TYPE } from '../../src/catalogue/records/orderTypes'
import { providerLunches } from '../site/providerSites'
import type { TradeRecord } from '../site/Trades'

export type Facts = Partial<TradeRecord>
/** An earlier order. `facts`: what is special about it. `added`: what follows from its number and its lines. */
export type PastOrder = [
  daysAgo: number,
  dishes: string[],
  facts?: Facts,
  added?: (order: TradeRecord) => Facts,
]

/** An order at each site with a payment provider of its own. */
export const lunchesAbroad: PastOrder[] = [
  ...providerLunches.map(({ dish, storeId }): PastOrder => [350, [dish], { storeId }]),
  [350, ['Erwtensoep'], { storeId: 81 }],
  [350, ['Barley risotto'], { storeId: 91 }],
  [350, ['Cheese toastie'], { storeId: 111 }],
  // Iris and Rosa have saved a card there.
  [350, ['Barley risotto'], { storeId: 91, customerId: 160, rating: 5 }],
  [350, ['Cheese toastie'], { storeId: 111, customerId: 150, rating: 5 }],
]

const atCoffee = { storeId: 12 }
/** A dish that the menu no longer has. */
export const gone = { ...atCoffee, dish: 'Strawberry shortcake' }

/** Orders that Maya may want again: each is repeated in another way. */
export const usualLunches: PastOrder[] = [
  [11, ['Crab roll'], { storeId: 66, takeaway: false, tableName: 'Window 2' }],
  // The kitchen is too busy at first.
  [10, ['Leek dumplings'], { storeId: 63 }],
  [9, ['Smoked tomato soup'], { storeId: 62 }],
  // Credit alone pays there.
  [8, ['Filter coffee'], { storeId: 70 }],
  // The order goes to an address.
  [7, ['Harbour burger', 'Peach iced tea'], { storeId: 13 }],
  [6, ['Sencha green tea'], { ...atCoffee, type: ORDER_TYPE.scanAndGo }],
  [
    5,
    ['Cappuccino', 'Raspberry cupcake'],
    atCoffee,
    ({ id, tradeItems }) => ({
      mealDeals: [
        {
          id: 1201,
          name: 'Coffee and a pastry',
          price: (tradeItems[0]?.price ?? 0) + (tradeItems[1]?.price ?? 0) - 80,
          items: tradeItems.map(({ description }) => ({ name: description })),
        },
      ],
      mealDealTradeItemIdQuantities: { [id * 10]: 1, [id * 10 + 1]: 1 },
      amountDiscountedFromPromotions: 80,
      amountDiscountedFromMealDeals: 80,
    }),
  ],
  [4, ['Falafel wrap', 'Almond brownie']],
  [3, ['Flat white', gone.dish], atCoffee],
  [
    3,
    ['Harbour latte', 'Harbour latte'],
    atCoffee,
    ({ tradeItems: [mine, other] }) => ({ tradeItems: [mine!, { ...other!, comments: 'Extra hot' }] }),
  ],
]

/*
 * Checks the texts that dishFacts makes for a card. Each case lays its changes over a sample dish
 * and over the usual context, and toMatchObject compares only the facts that the case names.
 */
import { expect, it } from 'vitest'
import { sampleItem } from '../../../testing/menu'
import type { MenuItem, Received } from '../../catalogue/records/menu'
import { fill } from '../../foundation/texts/fill'
import { dishFacts, type CardContext, type DishFacts } from './dishFacts'

const usual: CardContext = {
  // Amounts are in hundredths, so 640 reads as £6.40.
  money: (amount) => `£${(amount / 100).toFixed(2)}`,
  texts: { t: (key, values) => fill(key === 'DEPOSIT__MONEY__' ? 'Deposit {{money}}' : key, values) },
  available: '',
  hidesNotice: false,
  hidesLoyalty: false,
  hidesPreparationTime: false,
  isFirstOrderFree: false,
  isInAllowance: false,
}
/**
 * The stock adds up to 4, and the lowest price is 640.
 */
const sizes = [
  { price: 640, inventoryLevel: 3 },
  { price: 790, inventoryLevel: 1 },
]
/**
 * A tenth off turns 640 and 790 into 576 and 711. A fixed 700 leaves 0 and 90, since the first
 * stops at zero.
 */
const offer = (discount: object) => ({ basketOffer: { id: 1, name: 'Grill week', ...discount } })

// By weight, half of 1200 is 600 a kilogram, or about 272 a pound. Fully discounted sizes both
// read £0.00, which shows once. A notice of 86,400 seconds divided by 3600 gives 24 hours.
it.each<[string, Received<MenuItem>, Partial<CardContext>, DishFacts]>([
  ['the lowest price, and the stock of all sizes', {}, {}, { price: '£6.40', left: '_NUMBER__LEFT' }],
  [
    'every size’s price once it is sold out',
    { hidden: true },
    {},
    { price: '£6.40 / £7.90', offerPrice: '' },
  ],
  [
    'what a discount makes of each size',
    {},
    offer({ percentageDiscount: 0.1 }),
    { price: '£6.40', offerPrice: '£5.76 / £7.11', reasons: ['Grill week'] },
  ],
  ['a fixed one, never below nothing', {}, offer({ fixedDiscount: 700 }), { offerPrice: '£0.00 / £0.90' }],
  [
    'what a pound costs with a discount, where a scale tells the price',
    { priceByWeight: true, menuItemLevels: [{ price: 1200 }] },
    offer({ percentageDiscount: 0.5 }),
    { offerPrice: '£2.72' },
  ],
  ['free dishes once', {}, offer({ percentageDiscount: 1 }), { offerPrice: '£0.00' }],
  [
    'no prices where they are hidden',
    {},
    { money: () => '', ...offer({ fixedDiscount: 1 }) },
    { price: '', offerPrice: '' },
  ],
  ['alcohol', { alcoholABV: 0.045, alcoholUnit: 2.25 }, {}, { alcohol: '4.5% ABV, 2.25 units' }],
  [
    'required notice in hours',
    { requiredNoticeInSeconds: 86_400 },
    {},
    { notice: 'REQUIRED_NOTICECOLON24 HOURS' },
  ],
  [
    'no notice to people who only look',
    { requiredNoticeInSeconds: 86_400 },
    { hidesNotice: true },
    { notice: '' },
  ],
  [
    'who pays',
    { tesselMealPlan: true },
    { isInAllowance: true, isFirstOrderFree: true },
    {
      reasons: [
        'ELIGIBLE_UNDER_MEAL_PLAN',
        'FREE_UNDER_FIRST_ORDER_PROMOTION',
        'ELIGIBLE_FOR_CREDIT_ALLOWANCE',
      ],
    },
  ],
])('tells %s', (_, dish, context, expected) => {
  // The case comes last, so its own sizes replace these.
  const item = sampleItem({ menuItemLevels: sizes, ...dish })
  // The single price is read from displayPrice, not worked out from the sizes, so it is set here.
  expect(dishFacts({ ...item, displayPrice: 640 }, { ...usual, ...context })).toMatchObject(expected)
})

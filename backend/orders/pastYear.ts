import { ORDER_TYPE } from '../../src/catalogue/records/orderTypes'
import { ORDER_STATE } from '../../src/orders/records/orderStates'
import { announce, changeMenu } from '../site/menus'
import { harbourEvents as kitchen } from '../site/menus/boardroomCatering'
import type { Site } from '../site/site'
import { harbourEvents } from '../site/stores/harbourEvents'
import { FIRST, type TradeRecord } from '../site/Trades'
import { gone, lunchesAbroad, usualLunches, type Facts, type PastOrder } from './usualLunches'

const MINUTE = 60_000
const HOUR = 60 * MINUTE

const { cancelled, done, altered, notAcceptedInTime, outOfStock, paymentFailed } = ORDER_STATE
const visa = { cardBrand: 'visa', last4: '4242' }
const counter = { meetingRoomsName: 'Level 2 counter' }
const coffee = { storeId: 12, type: ORDER_TYPE.scanAndGo, meetingRoomsName: 'Coffee bar' }

/** Orders from the oldest on. All are done, at Green Kitchen, and paid by card, unless they say otherwise. */
const past: PastOrder[] = [
  ...lunchesAbroad,
  [341, ['Linsensuppe', 'Laugenbrezel'], { storeId: 31 }],
  [322, ['Garden bowl'], { type: ORDER_TYPE.collection }],
  [308, ['2 Margherita'], { storeId: 13, type: ORDER_TYPE.eatIn, tableName: 'Terrace 4', rating: 5 }],
  [290, ['2 Harbour burger'], { storeId: 13, type: ORDER_TYPE.delivery, deliveryState: 10 }],
  [271, ['Flat white', 'Butter croissant'], { ...coffee, rating: 3 }],
  [255, ['6 Falafel wrap'], { type: ORDER_TYPE.officeCollection }],
  [240, ['4 Cheddar and chutney'], { type: ORDER_TYPE.scheduledHospitality }],
  [228, ['Americano'], { ...coffee, type: ORDER_TYPE.scanAndGoToo }],
  [211, ['Roast tomato soup'], { type: ORDER_TYPE.prepareOnArrival, rating: -1 }],
  [
    197,
    ['2 Falafel wrap', 'Cloudy lemonade', 'Orchard apple'],
    {},
    ({ id }) => ({
      mealDeals: [
        {
          id: 1101,
          name: 'Lunch for 7.50',
          price: 750,
          items: [{ name: '1 Falafel wrap' }, { name: '1 Cloudy lemonade' }, { name: '1 Orchard apple' }],
        },
      ],
      mealDealTradeItemIdQuantities: { [id * 10]: 1, [id * 10 + 1]: 1, [id * 10 + 2]: 1 },
      amountDiscountedFromPromotions: 150,
      amountDiscountedFromMealDeals: 150,
    }),
  ],
  [180, ['Harbour burger'], { storeId: 13, amountChargedToRecycleDeposit: 20 }],
  [166, ['Miso salmon bowl'], { amountRefunded: 200, rating: 2 }],
  [
    150,
    ['Sourdough loaf'],
    {
      storeId: 56,
      jwoShoppingTripId: '80417',
      jwoShoppingEndTime: Date.now() - 150 * 24 * HOUR,
    },
  ],
  [133, ['Garden bowl'], { sandbox: true }],
  [120, ['Strawberry pot'], { state: outOfStock }],
  [104, ['Turkey club'], { state: cancelled }],
  [91, ['Garden bowl', 'Oat cookie'], { state: notAcceptedInTime }],
  [77, ['Falafel wrap'], { state: altered }],
  [77, ['2 Falafel wrap', 'Cloudy lemonade'], { rating: 4 }, ({ id }) => ({ replaces: id - 1 })],
  [76, ['Miso salmon bowl'], { state: paymentFailed }],
  [
    60,
    ['Garden bowl', '2 Turkey club'],
    { tippingAmount: 100, amountDiscountedFromPromotions: 250, rating: 5 },
  ],
  [47, ['Smoky aubergine bowl'], { credit: 150, amountChargedToQuorvo: 150 }],
  [33, ['3 Miso salmon bowl', '2 Apple and ginger juice'], counter],
  [24, ['Flat white', '2 Cinnamon doughnut'], coffee],
  [12, ['Garden bowl'], { ...counter, rating: 5 }],
  ...usualLunches,
]

/** Orders that are under way, or still to come. */
const present: [hours: number, dishes: string[], facts: Facts][] = [
  [0.2, ['Oat cookie'], { state: 0 }],
  [0.3, ['Black bean burrito'], { storeId: 13, type: ORDER_TYPE.delivery, state: 1 }],
  [0.3, ['Garden bowl'], { state: 3 }],
  [0.4, ['Falafel wrap'], { state: 4 }],
  [0.4, ['Turkey club'], { state: 9 }],
  [1, ['Orchard apple'], { type: ORDER_TYPE.prepareOnArrival, state: ORDER_STATE.waitingForCustomer }],
  [1, ['Cheddar and chutney'], { state: 2 }],
  [3, ['Fruit platter'], { storeId: harbourEvents.id, type: ORDER_TYPE.hospitality }],
  [5, ['Sandwich platter', 'Fruit platter'], { storeId: harbourEvents.id, type: ORDER_TYPE.hospitality }],
]

export const hasPastYear = ({ stores }: Site): boolean => stores.some(({ id }) => id === harbourEvents.id)

/** Gives Maya an order of every type and in every state, and an outlet whose events she can still change. */
export function addPastYear(site: Site, now = Date.now()): void {
  if (hasPastYear(site)) return
  site.stores.push({ ...harbourEvents })
  const menu = { ...structuredClone(kitchen), changed: now }
  site.menus.set(harbourEvents.id, menu)
  announce(site.cloud, harbourEvents.id, menu)
  for (const [at, [daysAgo, dishes, facts = {}, added]] of past.entries()) {
    const id = FIRST - past.length + at
    const noon = new Date(now - daysAgo * 24 * HOUR).setHours(12, at, 0, 0)
    const { buildingId, currency } = site.stores.find((store) => store.id === (facts.storeId ?? 11))!
    const order = site.trades.place(noon, dishes, {
      ...visa,
      id,
      buildingId,
      currency,
      state: done,
      actualCompletionTime: noon + 15 * MINUTE,
      ...facts,
    })
    const more = added?.(order) ?? {}
    site.trades.change(id, { ...more, ...billOf({ ...order, ...more }) })
  }
  changeMenu(site, gone.storeId, (categories) => {
    for (const part of categories.flatMap(({ menuSubcategories }) => menuSubcategories))
      part.menuItems = part.menuItems.filter(({ name }) => name !== gone.dish)
  })
  for (const [hours, dishes, facts] of present) {
    const requestedCompletionTime = now + hours * HOUR
    site.trades.place(now, dishes, { requestedCompletionTime, realTime: hours < 1, ...facts })
  }
}

/** Part of an order that the customer's card has paid. */
function billOf(order: TradeRecord): Facts {
  const dishes = (order.totalMerchandiseValue ?? 0) - (order.amountDiscountedFromPromotions ?? 0)
  const amountCharged = dishes + (order.amountChargedToRecycleDeposit ?? 0)
  const given = (order.credit ?? 0) - (order.tippingAmount ?? 0)
  return { amountCharged, amountChargedToCustomer: amountCharged - given }
}

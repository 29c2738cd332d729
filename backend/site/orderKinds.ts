/*
 * Lists sample orders by kind, each with an outlet, its dishes and, where needed, two functions:
 * one for what the customer asks, one for what is added to the finished order. Being functions,
 * they work out times and read the order's items when called, not when the module loads. Dishes
 * are given by name and must match the menu of their outlet.
 */
import { ORDER_STYLE, ORDER_TYPE } from '../../src/catalogue/records/orderTypes'
import { firstJob } from '../orders/couriers'
import type { OrderRequest } from '../orders/request'
import type { TradeRecord } from './Trades'

interface OrderKind {
  text: string
  storeId: number
  /**
   * The weight is for dishes sold by weight: the salad order has quantity 1 and 420 g.
   */
  dishes: [dish: string, quantity: number, weightInGrams?: number][]
  /**
   * Takes the current time in milliseconds, so that requested times lie ahead of it. Kinds without
   * special wishes leave it out.
   */
  asked?: (now: number) => OrderRequest
  /** Fields that the kitchen or the site adds to the order. */
  added?: (order: TradeRecord) => Partial<TradeRecord>
}

const HOUR = 60 * 60_000
/**
 * Where the courier's job starts, for the order at outlet 13.
 */
const grill = { latitude: 51.4499, longitude: -2.5979 }
/**
 * Matches the saved address called Studio in people.ts, coordinates included. The courier and the
 * robot hand out this same object, so it must not be changed by whoever receives it.
 */
const toStudio = {
  type: ORDER_TYPE.delivery,
  style: ORDER_STYLE.delivery,
  destinationDeliveryAddressOne: '27 Lantern Street',
  destinationPostcode: 'BS1 4QA',
  destinationLatitude: 51.4512,
  destinationLongitude: -2.5949,
}

/** One order of each kind that a customer may follow, by its name in the address. */
export const orderKinds: Record<string, OrderKind> = {
  now: { text: 'As soon as possible', storeId: 11, dishes: [['Garden bowl', 1]] },
  tomorrow: {
    text: 'For tomorrow',
    storeId: 11,
    dishes: [['Miso salmon bowl', 1]],
    // Adds 86,400,000 milliseconds, one day.
    asked: (now) => ({ requestedCompletionTime: now + 24 * HOUR }),
  },
  courier: {
    text: 'By bicycle',
    storeId: 13,
    dishes: [['Harbour burger', 2]],
    asked: () => toStudio,
    // A courier comes, since the robot rests.
    added: () => ({ deliveryJob: firstJob(grill, Date.now()) }),
  },
  robot: {
    text: 'By robot',
    storeId: 13,
    dishes: [['Smoked mushroom burger', 2]],
    // The request equals the courier's; the difference is that no delivery job is added.
    asked: () => toStudio,
  },
  arrival: {
    text: 'Begun when the customer is there',
    storeId: 11,
    dishes: [['Turkey club', 1]],
    asked: () => ({ type: ORDER_TYPE.prepareOnArrival }),
  },
  code: { text: 'Handed over for its code', storeId: 14, dishes: [['Katsu curry', 1]] },
  coffee: { text: 'Where people can scan, too', storeId: 12, dishes: [['Flat white', 1]] },
  scanned: {
    text: 'Scanned and paid in the outlet, whose till is slow',
    storeId: 12,
    dishes: [['Flat white', 1]],
    asked: () => ({ type: ORDER_TYPE.scanAndGo }),
    // Overrides the state of the order, whatever it was before.
    added: () => ({ state: 1 }),
  },
  lockers: {
    text: 'In two lockers',
    storeId: 11,
    dishes: [
      ['Garden bowl', 2],
      ['Cloudy lemonade', 2],
    ],
    // Gives one door to each item of the order, counted from 1, so the two dishes lie behind Door
    // 1 and Door 2. The doors repeat the code of the whole order.
    added: ({ tradeItems }) => ({
      lockerInfo: {
        pickingCode: '4417',
        lockerDataArray: tradeItems.map(({ id }, at) => ({
          penguinLockerId: at + 1,
          lockerName: `Door ${at + 1}`,
          pickingCode: '4417',
          tradeItemId: id,
        })),
      },
    }),
  },
  table: {
    text: 'Brought to a table',
    storeId: 13,
    dishes: [['Margherita', 2]],
    asked: () => ({ style: ORDER_STYLE.eatIn }),
    added: () => ({ tableName: 'Terrace 4' }),
  },
  event: {
    text: 'For an event',
    storeId: 11,
    dishes: [['Falafel wrap', 8]],
    // Fifty hours lie two days and two hours ahead. The eight guests match the eight wraps.
    asked: (now) => ({
      type: ORDER_TYPE.hospitality,
      requestedCompletionTime: now + 50 * HOUR,
      eventDetails: { name: 'Harbour lunch', hostName: 'Maya Okafor', guestCount: 8 },
    }),
  },
  deal: {
    text: 'Three wraps, one of them in a deal',
    storeId: 11,
    dishes: [
      ['Falafel wrap', 3],
      ['Cloudy lemonade', 1],
      ['Almond brownie', 1],
    ],
  },
  weighed: { text: 'A weighed salad', storeId: 21, dishes: [['Salads by weight', 1, 420]] },
  twoPoints: {
    text: 'From two counters',
    storeId: 11,
    dishes: [
      ['Roast tomato soup', 1],
      ['Apple and ginger juice', 1],
    ],
    // The first item has index 0, which counts as false, and goes to the counter; any later one
    // goes to the juice bar. Items are copied, so the order passed in stays as it was.
    added: ({ tradeItems }) => ({
      tradeItems: tradeItems.map((item, at) => ({
        ...item,
        collectionPointName: at ? 'Juice bar' : 'Level 2 counter',
      })),
    }),
  },
  shared: {
    text: 'Paid by allowance and credit',
    storeId: 11,
    dishes: [['Smoky aubergine bowl', 1]],
    // The key 1 is the allowanceId of the company allowance in people.ts. The 200 fits its limit
    // of 800, and the 150 fits the credit of 1250 on the same account.
    asked: () => ({ creditAllowanceMap: { 1: 200 }, customerCredit: 150 }),
  },
}

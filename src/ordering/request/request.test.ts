import { expect, test } from 'vitest'
import { aBadge, anAllowance, aPricedCart, aPurse } from '../../../testing/bill'
import { aLine } from '../../../testing/cart'
import { aTrade } from '../../../testing/orders'
import type { Store } from '../../catalogue/records/store'
import { normaliseStore } from '../../catalogue/stores/normaliseStore'
import { noCart, type Cart } from '../cart/noCart'
import { noWishes } from '../cart/wishes'
import { earlierPayment } from '../tenders/earlierPayment'
import { splitBill, type Means } from '../tenders/splitBill'
import { newDraft, type OrderDraft } from './orderDraft'
import { orderRecord } from './orderRecord'
import { isPaidLater, isUnpaid } from './paidLater'

const noon = new Date(2027, 0, 4, 12, 35).getTime()
const room = { id: 5, name: 'Room 2.1' }
const locker = { redspotLocationCode: 'A', redspotLockerId: 1, redspotTimeSlotId: 2 }
const address = {
  flatNumber: '4',
  addressLineOne: '1 Quay',
  addressLineTwo: '',
  postcode: 'BS1',
  deliveryInstructions: '',
  destinationLatitude: 0,
  destinationLongitude: 0,
}
const nowhere = newDraft(normaliseStore({}, 0), 7).place

interface Order {
  draft?: Partial<OrderDraft>
  store?: Partial<Store>
  cart?: Partial<Cart>
  means?: Partial<Means>
}

/** An order of 15.00. */
function recordOf({ cart = {}, draft = {}, means = {}, store: fields = {} }: Order) {
  const store = { ...normaliseStore({ id: 11 }, 0), ...fields }
  const chosen = newDraft(store, 7, { time: noon, ...draft })
  const priced = aPricedCart([[1, 1, 1500]], {
    cartPrice: 1500,
    possibleTesselDatabaseIdsMapMultiple: { 71: 1500, 72: 1500 },
    possibleTesselTotalAmount: 1500,
  })
  const bill = {
    cart: priced,
    store,
    tradeType: 7,
    time: new Date(noon),
    earlier: earlierPayment(),
    donation: 0,
    tip: 0,
  }
  const all = { allowances: [], campusCards: [], badgePay: [], credit: 0, giftCard: null, ...means }
  return orderRecord({
    draft: chosen,
    store,
    cart: { ...noCart(), lines: [aLine()], ...cart },
    split: splitBill(bill, all, chosen.tenders),
    badges: all.badgePay,
    customer: { id: 101, employeeIdentifier: 'C::7' },
    isKioskTablet: false,
    link: { tableIdFinal: '', tableIdType: '' },
  })
}

const { tenders: untouched } = newDraft(normaliseStore({}, 0), 7)
const eatIn = { style: 0 }
const tables = { hasTableService: true }

test.each<[what: string, order: Order, sent: object]>([
  [
    'at a table needs no other place',
    {
      store: tables,
      draft: { ...eatIn, place: { ...nowhere, point: room, locker, table: { id: 3, name: 'T3' } } },
    },
    { tableId: 3, meetingRoomId: null, redspotLockerReservation: null },
  ],
  [
    'that is taken away from there is collected',
    { store: tables, draft: { place: { ...nowhere, point: room, table: { id: 3, name: 'T3' } } } },
    { tableId: null, meetingRoomId: 5 },
  ],
  [
    'in a locker has no collection point',
    { draft: { place: { ...nowhere, point: room, locker } } },
    { meetingRoomId: null, redspotLockerReservation: locker },
  ],
  [
    'to an address names it, without a position that nobody knows',
    { store: { distributionPostcode: 'BS1' }, draft: { place: { ...nowhere, address } } },
    { destinationDeliveryAddressOne: '1 Quay', apartmentNumber: '4', destinationLatitude: undefined },
  ],
  [
    'that is fetched from a robot’s store has no address',
    { store: { distributionPostcode: 'BS1', kiwiBot: true }, draft: { place: { ...nowhere, address } } },
    { destinationPostcode: undefined },
  ],
  [
    'prepared on arrival says so',
    { store: { hasPrepareOnArrival: true } },
    { type: 9, requestedCompletionTime: noon, requestedCompletionHour: 12, requestedCompletionMinute: 35 },
  ],
  [
    'for an event tells what is filled in, and a blank as nothing',
    {
      store: { hasOrderDeliveryTime: true },
      cart: {
        wishes: {
          ...noWishes(),
          event: { name: ' Board ', hostName: '', costCode: ' ', guestCount: 0, cleanUpService: true },
        },
      },
    },
    {
      eventDetails: { name: 'Board', costCode: '', cleanUpService: true, orderDeliveryTime: noon },
      comments: '',
    },
  ],
  [
    'that replaces another one names it, and what that has cost',
    {
      cart: {
        editOrderDetails: {
          originalOrder: aTrade({
            id: 9,
            amountChargedToCustomer: 1000,
            amountChargedToAllowance: 500,
            amountRefunded: 200,
          }),
        },
      },
    },
    { previousTradeId: 9, amountAlreadyPaid: 1300 },
  ],
  [
    'that an allowance and a badge pay',
    {
      means: {
        allowances: [anAllowance({ amountLimit: 600 })],
        badgePay: [
          aBadge({ amount: 400 }),
          aBadge({ storePaymentTenderId: 2, amount: 500, entryMode: 2 }),
          aBadge({ storePaymentTenderId: 3, amount: 500 }),
        ],
      },
      draft: { tenders: { ...untouched, allowances: { 1: true } } },
    },
    {
      creditAllowanceId: 1,
      creditAllowanceLimit: 600,
      creditAllowanceMap: { 1: 600 },
      useBadgePay: true,
      badgePayDetails: [
        { amount: 400, badgePayId: 'C::7', storePaymentTenderId: 1 },
        { amount: 500, badgePayId: '101', storePaymentTenderId: 2 },
      ],
    },
  ],
  [
    'that campus cards pay, by money and by units',
    {
      means: {
        campusCards: [
          aPurse(70, { balance: 1000 }),
          aPurse(71, { balance: 1000 }),
          aPurse(72, { balance: 9, isTypeUnits: true, unitValue: 250 }),
        ],
      },
      draft: {
        tenders: {
          ...untouched,
          idleCampusCards: [70],
          units: { count: 2, isChosen: true },
        },
      },
    },
    { useTesselWallet: true, tesselWalletTenderIds: [71, 72], tesselWalletsMap: { 71: 100_000, 72: 2 } },
  ],
])('an order %s', (_what, order, sent) => {
  const record: object = recordOf(order)
  const named = Object.keys(sent).map((field) => [field, Reflect.get(record, field)])
  expect(Object.fromEntries(named)).toEqual(sent)
})

test('an event is paid later as long as it can be called off, and unpaid until it is over', () => {
  const rules = { hospitalityPostPaymentEnabled: true, hospitalityAllowedCancellationTimeInHours: 48 }
  const store = { id: 11, meetingRooms: [], ...rules }
  const inHours = (hours: number, orderType = 4) =>
    isPaidLater(store, orderType, noon + hours * 3_600_000, noon)
  expect([inHours(48), inHours(49), inHours(49, 7)]).toEqual([false, true, false])
  const placed = { type: 4, submitTime: noon, requestedCompletionTime: noon + 50 * 3_600_000 }
  expect([3, 6, 7].map((state) => isUnpaid({ ...aTrade({ ...placed, state }), store }))).toEqual([
    true,
    false,
    false,
  ])
})

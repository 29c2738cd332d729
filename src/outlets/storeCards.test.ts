/*
 * Builds cards from small store records and checks what a list would show. A helper fills in daily
 * hours, an open state and a wait, so a case names just the fields and options it is about. Split
 * stores come first, then the badges, today's hours and the values used for missing fields.
 */
import { describe, expect, it, test } from 'vitest'
import { aStore, at, daily, english, holiday } from '../../testing/times'
import type { ReceivedStore } from '../catalogue/stores/normaliseStore'
import { getOpeningHoursStructure } from '../catalogue/times/weekTable'
import { ORDER_TYPE } from '../catalogue/records/orderTypes'
import { buildCards, type CardOptions } from './storeCards'

const { hospitality, orderAhead, scanAndGo, scheduledHospitality } = ORDER_TYPE
const wait = { time: '5-10', translation: '_NUMBER__MINS' as const }

function cardsOf(fields: ReceivedStore, options: Partial<CardOptions> = {}) {
  const store = aStore({ name: 'Atrium', openingPeriods: daily('8:00-17:00'), ...fields })
  // The time is taken out first because the week has to be computed for the same moment that the
  // card uses.
  const { now = at('12:00') } = options
  return buildCards(store, {
    orderType: orderAhead,
    now,
    week: getOpeningHoursStructure(store, now, english),
    opening: { isOpen: true, reOpenTime: '' },
    slot: wait,
    // Texts come back as their keys, so the expectations below hold keys instead of words.
    translate: (key) => key,
    ...options,
  })
}

describe('a store with collection points of its own', () => {
  const split = {
    splitCollectionPoint: true,
    hasOfficeCollection: true,
    hasViewOnly: true,
    meetingRooms: [
      { id: 7, name: 'Board room', roomType: 'hospitality_collect' },
      { id: 8, name: 'Lobby' },
      { id: 9, name: 'Terrace', roomType: 'hospitality_collect' },
    ],
  }

  // Catering leaves out the store's own counter, id -1, once a room of type hospitality_collect
  // exists: rooms 7 and 9 stay, 8 drops out. With Lobby alone the filter finds none and the
  // counter comes back. Scan and go gives one plain card, whose missing id prints as undefined.
  test.each<[string, number, ReceivedStore, string[]]>([
    ['catering goes to its rooms', hospitality, {}, ['Atrium: Board room 7', 'Atrium: Terrace 9']],
    [
      'ordering ahead lists every place',
      orderAhead,
      { collectionPointName: 'Hatch' },
      ['Atrium: Hatch -1', 'Atrium: Board room 7', 'Atrium: Lobby 8', 'Atrium: Terrace 9'],
    ],
    [
      'catering without such rooms goes to the counter',
      hospitality,
      { meetingRooms: [{ id: 8, name: 'Lobby' }] },
      ['Atrium: COMMUNITY_COLLECTION_POINT -1'],
    ],
    ['people who scan are in the store', scanAndGo, {}, ['Atrium undefined']],
  ])('%s', (_name, orderType, fields, expected) => {
    const cards = cardsOf({ ...split, ...fields }, { orderType })
    expect(cards.map(({ name, meetingRoomId }) => `${name} ${meetingRoomId}`)).toEqual(expected)
  })

  it('has neither badge nor wait, and stays among the stores that take orders', () => {
    for (const card of cardsOf(split))
      expect(card).toMatchObject({ label: '', slot: null, hasViewOnly: false })
  })
})

// Several rows set a second mark to show which rule wins. An aifiId without aifiEnabled doesn't
// count, scan and go hides VIEW_ONLY, and a kiwiBot without office collection falls through to
// SCAN.
test.each<[ReceivedStore, number, string]>([
  [{ aifiId: 4, aifiEnabled: true, selecta: true }, scanAndGo, 'AIFI'],
  [{ aifiId: 4, selecta: true, amazonJwo: true }, orderAhead, 'VENDING'],
  [{ amazonJwo: true, deligoTag: true }, orderAhead, 'JWO'],
  [{ deligoTag: true, hasViewOnly: true }, orderAhead, 'DELIGO'],
  [{ hasViewOnly: true, hasScanAndGo: true }, scanAndGo, ''],
  [{ hasViewOnly: true, hasOfficeCollection: true, kiwiBot: true }, orderAhead, 'VIEW_ONLY'],
  [{ hasOfficeCollection: true, distributionPostcode: 'BS1' }, orderAhead, 'PICKUP_AND_DELIVERY'],
  [{ kiwiBot: true, hasScanAndGo: true }, orderAhead, 'SCAN'],
  [{ hasScanAndGo: true }, hospitality, ''],
  [{ hasOfficeCollection: true, hasScanAndGo: true }, orderAhead, ''],
])('the badge of %j under order type %i is "%s"', (fields, orderType, label) => {
  expect(cardsOf(fields, { orderType })[0]).toMatchObject({ label, slot: wait })
})

it('shows the hours of today, of a holiday where it is one, and each only once', () => {
  const fields = {
    openingPeriods: daily('8:00-11:00', '8:00-11:00'),
    holidays: [holiday('2027-01-05 10:00-14:00')],
  }
  const hours = (now: Date) => cardsOf(fields, { now })[0]?.openingHours
  expect(hours(at('12:00', 'Mon'))).toEqual(['MON', '8:00 am - 11:00 am'])
  // The holiday falls on this Tuesday and replaces the week's hours; the Tuesday after it in the
  // test has another date and keeps them.
  expect(hours(at('12:00', 'Tue'))).toEqual(['TUE', '10:00 am - 2:00 pm'])
  expect(hours(at('12:00', 'Tue', 1))).toEqual(['TUE', '8:00 am - 11:00 am'])
  // Not even the day's name is left, because the week has no entry for today.
  expect(cardsOf({ openingPeriods: [] })[0]?.openingHours).toEqual([])
})

it('fills in what a store leaves out', () => {
  const pictures = { hospitalityImageFilename: 'buffet.png', secondaryImageFilename: 'counter.png' }
  // A preauthorised amount of 0 counts as missing and becomes 100, while 20 stays.
  expect(cardsOf({ ...pictures, rating: 4, aifiPreauthAmount: 0, jwoPreauthAmount: 20 })).toMatchObject([
    { rating: '4.0', backgroundImageFilename: 'counter.png', aifiPreauthAmount: 100, jwoPreauthAmount: 20 },
  ])
  expect(cardsOf({ ...pictures, rating: 0 }, { orderType: scheduledHospitality })).toMatchObject([
    { rating: '', backgroundImageFilename: 'buffet.png', country: null },
  ])
})

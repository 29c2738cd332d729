/*
 * Runs partial stores, as the backend might send them, through normaliseStore and compares only
 * the fields that each row names. Rows on buildings, store ids and tags also pin down entries of
 * storeDefaults, since normaliseStore fills in those defaults before it works out its own fields.
 */
import { expect, it } from 'vitest'
import type { Store } from '../records/store'
import { normaliseStore, type ReceivedStore } from './normaliseStore'

/**
 * What a building on the short form list gets. Both groups hang on the same list: the four
 * questions go, and the two names become mandatory.
 */
const shortForm = {
  hasGuestCount: false,
  hasStartTime: false,
  hasEndTime: false,
  hasCleanUpService: false,
  isHostNameMandatory: true,
  isEventNameMandatory: true,
}
/**
 * Months count from 0, so this is midnight on 1 January in universal time. The expected date is
 * then the same in whatever time zone the test runs.
 */
const newYear = Date.UTC(2025, 0, 1)

// Each row holds a title, the store received and the fields expected. Default tips get ids -1, -2
// and -3 for 18, 20 and 25. Where tags are null they stay null, so the flags that follow from tags
// have to cope with that.
it.each<[string, ReceivedStore, Partial<Store>]>([
  [
    'keeps hospitality that another platform books out of the app',
    { hasHospitality: true, appspaceEnabled: true },
    { hasHospitality: false },
  ],
  ['shortens the event form of some buildings', { buildingId: 5183 }, shortForm],
  [
    'unless the store says otherwise',
    { buildingId: 5183, hasEndTime: true },
    { ...shortForm, hasEndTime: true },
  ],
  [
    'shows finance fields in some stores',
    { id: 20752 },
    { hasGlCode: true, hasCompanyCode: true, hasCleanUpTime: true },
  ],
  [
    'offers tips where none are set',
    { tippingOptions: [] },
    { tippingOptions: [18, 20, 25].map((value, i) => ({ id: -1 - i, type: 'percentage', value })) },
  ],
  [
    'keeps its own tips',
    { tippingOptions: [{ id: 4, type: 'fixed', value: 100 }] },
    { tippingOptions: [{ id: 4, type: 'fixed', value: 100 }] },
  ],
  [
    'reads waiting times from text',
    { prepTimeJson: '{"09:05":[60,120]}' },
    { prepTimeJson: { '09:05': [60, 120] } },
  ],
  ['has no waiting times for null', { prepTimeJson: null }, { prepTimeJson: {} }],
  ['nor for the text of it', { prepTimeJson: 'null' }, { prepTimeJson: {} }],
  [
    'names holidays by their date in universal time',
    {
      holidays: [
        {
          holidayOpeningPeriod: [{ date: newYear, openHour: 0, openMinute: 0, closeHour: 0, closeMinute: 0 }],
        },
        {},
      ],
    },
    {
      holidays: [
        {
          holidayOpeningPeriod: [
            { date: '2025-01-01', openHour: 0, openMinute: 0, closeHour: 0, closeMinute: 0 },
          ],
        },
        { holidayOpeningPeriod: [] },
      ],
    },
  ],
  [
    'steps by five minutes when no step is set',
    { timeIntervalMinutes: 0 },
    { timeIntervalMinutesKiwi: 5, maxOrdersPerTimeIntervalKiwi: -1 },
  ],
  [
    'takes flags from tags',
    { tagIds: [13, 65, 79], country: 'DE' },
    {
      fourthTag: true,
      hospitalitySpecialRequests: true,
      isWendellGermanyCorvane: true,
      isGermanyStore: true,
      brenmoorTag: false,
    },
  ],
  [
    'survives a store without tags and holidays',
    { tagIds: null, holidays: null },
    { tagIds: null, holidays: null, fourthTag: false },
  ],
  ['chooses an address where things are delivered', { kiwiBot: true }, { deliveryAddressChoice: 1 }],
  [
    'enters walk-out shops by their own way',
    { id: 21023 },
    { amazonJwo: true, selectionRequiredCheckout: true },
  ],
  ['forms meal deals by itself, apart from one client', { hazelbyTag: true }, { autoBundleMealDeal: false }],
])('%s', (_, received, expected) => {
  // Partner 9 is the one for whom isWendellGermanyCorvane can come true; the row with tags and
  // country DE needs it. toMatchObject passes over fields that a row leaves out, but lists have to
  // agree in length.
  expect(normaliseStore(received, 9)).toMatchObject(expected)
})

/*
 * Checks by table which titles stand in the five places of the bar. A row gives a building, its
 * stores and the titles from left to right, and may add facts about the site. The stores go
 * through the real storeKindsOf, so a row covers both functions together.
 */
import { expect, test } from 'vitest'
import type { Building } from '../../buildings/building'
import { layoutBottomTabs, type TabSite } from './bottomTabs'
import { storeKindsOf } from './storeKindsOf'

type StoresOf = Parameters<typeof storeKindsOf>[0]

const ordering = { hasViewOnly: false, hasHospitality: true, hasOfficeCollection: true }
const viewing = { hasViewOnly: true, hasHospitality: false, hasOfficeCollection: true }

// In 'everything', the entries are offered in the order ORDER, SCAN, CATERING, PAY. The first
// takes the middle and the second the place to its right; the third and fourth fill the left side
// from the inside out, which gives PAY, CATERING, ORDER, SCAN.
test.each<[string, Partial<Building>, StoresOf, string[], Partial<TabSite>?]>([
  ['order ahead alone', { hasOrderAhead: true }, [ordering], ['RECEIPTS', '', 'ORDER', '', 'MORE']],
  ['nothing at all', {}, [], ['NEWS', '', 'LOYALTY', '', 'MORE']],
  [
    'everything',
    { hasOrderAhead: true, hasScanAndGo: true, hasHospitality: true, showCustomerQrCode: true },
    [ordering],
    ['PAY', 'CATERING', 'ORDER', 'SCAN', 'MORE'],
  ],
  ['menus to look at', { hasViewOnly: true }, [viewing], ['NEWS', '', 'MENUS', '', 'MORE']],
  [
    'two entries',
    { hasOrderAhead: true, eposAvailable: true },
    [viewing, ordering],
    ['SCAN', '', 'MENUS', '', 'MORE'],
  ],
  [
    'three entries',
    { hasOrderAhead: true, hasScanAndGo: true, hasExternalCatering: true },
    [ordering],
    ['Bakehouse', 'RECEIPTS', 'ORDER', 'SCAN', 'MORE'],
  ],
  [
    'a reservation',
    { hasOrderAhead: true, eposAvailable: true },
    [ordering],
    ['12:30', '', 'ORDER', '', 'MORE'],
    { reserves: true, reservedFor: '12:30' },
  ],
  [
    'tables to reserve',
    { id: 411, hasOrderAhead: true, hasScanAndGo: true },
    [ordering],
    ['TABLE_BOOKING', '', 'ORDER', '', 'MORE'],
    { reserves: true },
  ],
  [
    'a campus card that pays',
    { hasOrderAhead: true, hasScanAndGo: true },
    [ordering],
    ['PAY', 'RECEIPTS', 'ORDER', 'SCAN', 'MORE'],
    { paysByCampusCode: true },
  ],
])('%s', (_name, building, stores, titles, more = {}) => {
  const usual = { reserves: false, reservedFor: '', paysByCampusCode: false }
  const kinds = storeKindsOf(stores)
  // The row's own facts are spread last, so that they win over the usual ones.
  const tabs = layoutBottomTabs({ building, kinds, externalCateringName: 'Bakehouse', ...usual, ...more })
  expect(tabs.map((tab) => tab?.title ?? '')).toEqual(titles)
})

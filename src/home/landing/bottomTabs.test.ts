import { expect, test } from 'vitest'
import { layoutBottomTabs } from './bottomTabs'

const ordering = { hasViewOnly: false, hasHospitality: true, hasOfficeCollection: true }
const viewing = { hasViewOnly: true, hasHospitality: false, hasOfficeCollection: true }

test.each([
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
])('%s', (_name, building, stores, titles) => {
  const tabs = layoutBottomTabs(building, stores, 'Bakehouse')
  expect(tabs.map((tab) => tab?.title ?? '')).toEqual(titles)
})

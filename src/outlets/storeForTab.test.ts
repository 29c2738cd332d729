/*
 * Checks which outlet a tab opens by itself for ordering ahead, scan and go and catering, with
 * null where people have to choose from the list. Cases are put together from small sets of
 * fields.
 */
import { expect, test } from 'vitest'
import { ORDER_TYPE } from '../catalogue/records/orderTypes'
import { storeForTab } from './storeForTab'

type Outlet = Parameters<typeof storeForTab>[0][number]

const { hospitality, orderAhead, scanAndGo } = ORDER_TYPE
const office = { hasOfficeCollection: true }
const scans = { hasScanAndGo: true }
const caters = { hasHospitality: true }
const choice = { selectionRequiredCheckout: true }
const split = { splitCollectionPoint: true }

/** Outlets are numbered from 1; the ninth is used up for today. */
test.each<[string, number, Partial<Outlet>[], number | null]>([
  ['the only one', orderAhead, [office, caters], 1],
  ['two to choose from', orderAhead, [office, office], null],
  ['one that needs a choice', orderAhead, [office, choice], null],
  ['one that is split', orderAhead, [{ ...office, ...split }], null],
  ['one that only scans', orderAhead, [office, scans], null],
  ['one that is used up', orderAhead, [office, { ...office, ...choice, id: 9 }], 1],
  ['the only one that scans', scanAndGo, [{ ...office, ...choice }, scans], 2],
  ['one that scans and needs a choice', scanAndGo, [{ ...scans, ...choice }], null],
  ['two that scan', scanAndGo, [scans, { ...scans, id: 9 }], null],
  ['the only one that caters', hospitality, [{ ...office, ...split }, caters], 2],
  ['catering where any needs a choice', hospitality, [choice, caters], null],
  ['split catering', hospitality, [caters, { ...caters, ...split }], null],
])('%s', (_case, orderType, outlets, opened) => {
  // The id comes before the spread, so a case can overwrite it with 9.
  const stores = outlets.map((outlet, index) => ({ id: index + 1, ...outlet }) as Outlet)
  // When ordering ahead, outlet 9 is dropped before its need for a choice is looked at, which
  // leaves 1 to open. Scan and go doesn't ask about use, so there it still counts as a second
  // outlet.
  const site = { isUsedUp: (id: number) => id === 9 }
  expect(storeForTab(stores, orderType, site)?.id ?? null).toBe(opened)
})

test('a site may open the first outlet that scans', () => {
  const stores = [{ ...scans, ...choice }, scans, scans].map(
    (one, index) => ({ id: index, ...one }) as Outlet,
  )
  const site = { chooseFirstScanAndGoStore: true, isUsedUp: () => false }
  // Ids start at 0 here: outlet 0 needs a choice and is passed over, so the first plain one is 1.
  expect(storeForTab(stores, scanAndGo, site)?.id).toBe(1)
})

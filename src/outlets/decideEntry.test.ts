/*
 * Checks where a tap on a store leads, one row per case. Each row changes a few fields of an open
 * store with a counter, or of an order-ahead tap in the list, so what it overrides is what
 * decides. Rows that combine conditions pin down the order of the checks in decideEntry.
 */
import { expect, test } from 'vitest'
import { ORDER_TYPE } from '../catalogue/records/orderTypes'
import { decideEntry, type Entry } from './decideEntry'

const { hospitality, orderAhead, scanAndGo } = ORDER_TYPE

type Place = Parameters<typeof decideEntry>[0]
type Context = Parameters<typeof decideEntry>[1]

/**
 * Has office collection and no sign of a shop without tills, so without overrides it ends in
 * 'menu'.
 */
const counter: Place = {
  isStoreOpen: true,
  hasOfficeCollection: true,
  hasScanAndGo: true,
  aifiId: null,
  aifiEnabled: false,
  selecta: false,
  amazonJwo: false,
  deligoTag: false,
}
const closed = { isStoreOpen: false }
const scanOnly = { hasOfficeCollection: false }
const fridge = { selecta: true }
const offline = { offline: true }
const guest = { orderingIsAllowed: false }

// A closed store without connection asks first in the list, but gives 'offline' from the landing
// screen, where the connection is checked before the opening. A store that only scans counts as
// such for order ahead alone, which is why catering gets 'menu' there.
test.each<[string, Partial<Place>, Partial<Context>, Entry]>([
  ['an open store', {}, {}, 'menu'],
  ['a closed store', closed, {}, 'askClosed'],
  ['a closed store, knowingly', closed, { knowsItIsClosed: true }, 'menu'],
  ['a closed store, for catering', closed, { orderType: hospitality }, 'menu'],
  ['a store without connection', {}, offline, 'offline'],
  ['a closed store without connection', closed, offline, 'askClosed'],
  ['a store for a guest', {}, guest, 'menu'],
  ['a store that only scans', scanOnly, offline, 'scan'],
  ['a store that only scans, for catering', scanOnly, { orderType: hospitality }, 'menu'],
  ['scan and go', {}, { orderType: scanAndGo, ...offline }, 'scan'],
  ['a fridge', fridge, offline, 'fridge'],
  ['a fridge for a guest', fridge, guest, 'signUp'],
  ['a shop without tills', { aifiId: 3, aifiEnabled: true }, { orderType: scanAndGo }, 'unstaffed'],
  ['a shop whose entry is switched off', { aifiId: 3 }, guest, 'menu'],
  ['a closed shop without tills', { deligoTag: true, ...closed }, guest, 'askClosed'],

  ['from the landing screen: a store', {}, { from: 'landing' }, 'menu'],
  ['from the landing screen: no connection', closed, { from: 'landing', ...offline }, 'offline'],
  ['from the landing screen: a closed fridge', { ...fridge, ...closed }, { from: 'landing' }, 'list'],
  ['from the landing screen: a store that only scans', scanOnly, { from: 'landing' }, 'list'],
  ['from the landing screen: scan and go', {}, { from: 'landing', orderType: scanAndGo, ...offline }, 'scan'],
])('%s', (_name, place, context, entry) => {
  // The row's values are spread after these, so they win.
  const usual: Context = { orderType: orderAhead, from: 'list', offline: false, orderingIsAllowed: true }
  expect(decideEntry({ ...counter, ...place }, { ...usual, ...context })).toBe(entry)
})

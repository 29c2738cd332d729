/*
 * Checks which stores pass a set of filters, and which choices are offered for a list of stores.
 * The first table turns on one filter at a time over a neutral set. The second test uses two
 * overlapping stores and shuffled labels to see what is merged, sorted and left out.
 */
import { expect, it, test } from 'vitest'
import { aStore } from '../../testing/times'
import type { ReceivedStore } from '../catalogue/stores/normaliseStore'
import { filterChoices } from './filterChoices'
import { passesFilters, type StoreFilters } from './storeFilters'

/**
 * With these values nothing is filtered: empty texts and lists are skipped, and an empty
 * orderMethod matches no known id.
 */
const off: StoreFilters = {
  text: '',
  minimumRating: 0,
  orderMethod: '',
  locations: [],
  dietary: [],
}
const translate = (key: string) => key
const lobby = [{ id: 1, name: 'Lobby' }]

test.each<[Partial<StoreFilters>, ReceivedStore, boolean]>([
  [{ minimumRating: 4 }, { rating: 4 }, true],
  [{ minimumRating: 4 }, { rating: 3.9 }, false],
  [{ minimumRating: 4 }, { rating: 0 }, true],
  [{ minimumRating: 4 }, {}, true],
  [{ orderMethod: '1' }, { hasOfficeCollection: true }, true],
  [{ orderMethod: '1' }, { hasOfficeCollection: true, hasViewOnly: true }, false],
  [{ orderMethod: '2' }, { kiwiBot: true }, true],
  [{ orderMethod: '2' }, { hasOfficeCollection: true }, false],
  [{ orderMethod: '3' }, { hasScanAndGo: true }, true],
  [{ orderMethod: '3' }, { hasScanAndGo: true, hasOfficeCollection: true }, false],
  [{ orderMethod: '4' }, { hasViewOnly: true }, true],
  [{ locations: ['Lobby', 'Roof'] }, { meetingRooms: lobby }, true],
  [{ locations: ['Roof'] }, { meetingRooms: lobby }, false],
  [{ locations: ['COMMUNITY_COLLECTION_POINT'] }, { meetingRooms: lobby }, true],
  [{ locations: ['COMMUNITY_COLLECTION_POINT'] }, { collectionPointName: 'Hatch' }, false],
  [{ dietary: ['2', '9'] }, {}, true],
  [{ dietary: ['9'] }, {}, false],
  [{ dietary: ['9'] }, { showDietaryLabelsFilter: false }, true],
  [{ text: 'grill' }, { name: 'Harbour Grill' }, true],
  [{ text: 'sushi' }, { name: 'Harbour Grill' }, false],
])('%j lets %j pass: %s', (filters, store, passes) => {
  // The stub lowers just the name, so the texts in the table must be in small letters.
  const matches = (text: string, name: string) => name.toLowerCase().includes(text)
  // The menu carries labels 1 and 2 as numbers while filters hold strings: '2' matches after
  // conversion, '9' passes only where the store turns the dietary filter off.
  const facts = { dietaryIds: [1, 2], matches, translate }
  expect(passesFilters(aStore(store), { ...off, ...filters }, facts)).toBe(passes)
})

it('offers what the stores of the site have', () => {
  const stores = [
    aStore({ hasOfficeCollection: true, collectionPointName: 'hatch', meetingRooms: lobby }),
    aStore({ hasViewOnly: true, kiwiBot: true, meetingRooms: [{ id: 2, name: 'Atrium' }, ...lobby] }),
  ]
  const names = { dietaryLabels: [1, 2, 3], cuisineLabels: [5, 6, 7] }
  const known = {
    labels: [
      { cuisineIds: [7, 5], dietaryIds: [3] },
      { cuisineIds: [5], dietaryIds: [1] },
    ],
    dietaryLabels: names.dietaryLabels.map((id) => ({ id, name: `diet ${4 - id}` })),
    cuisineLabels: names.cuisineLabels.map((id) => ({ id, name: `cuisine ${id}`, imageFilePath: '' })),
    translate,
  }
  const choices = filterChoices(stores, known)
  // The second store has a kiwiBot but is view only, which rules out DELIVERY.
  expect(choices.orderMethods.map(({ name }) => name)).toEqual(['PICKUP', 'VIEW_ONLY'])
  expect(choices.locations.map(({ name }) => name)).toEqual([
    'Atrium',
    'COMMUNITY_COLLECTION_POINT',
    'hatch',
    'Lobby',
  ])
  expect(choices.cuisines.map(({ id }) => id)).toEqual([5, 7])
  // Names run against the ids, 3 being 'diet 1' and 1 being 'diet 3', so the smaller name comes
  // first; label 2 is on no menu and is missing.
  expect(choices.dietary).toEqual([
    { id: '3', name: 'diet 1' },
    { id: '1', name: 'diet 3' },
  ])
  // Without labels no cuisine can be ruled out, so all three are offered.
  expect(filterChoices(stores, { ...known, labels: null }).cuisines).toHaveLength(3)
})

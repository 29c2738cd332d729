import { expect, it } from 'vitest'
import { aStore } from '../../../testing/times'
import type { ReceivedStore } from '../../catalogue/stores/normaliseStore'
import { basketPointId } from './basketPoint'

const lobby = { id: 1, name: 'Lobby', buildingId: 5 }
const roof = { id: 2, name: 'Roof', buildingId: 6 }
const locker = { id: 3, name: 'Lockers', roomType: 'penguin_locker_station', buildingId: 5 }
const hall = { id: 4, name: 'Hall', roomType: 'hospitality_collect' }
const rooms = [lobby, roof, locker, hall]

it.each<[string, ReceivedStore, { chosenId?: string; orderType?: number; chance?: number }, string]>([
  ['the chosen one', {}, { chosenId: '2' }, '2'],
  ['the chosen counter of the store', {}, { chosenId: '-1' }, '-1'],
  ['none, while nothing is chosen', {}, {}, '-2'],
  ['none, when the chosen one is for events', {}, { chosenId: '4' }, '-2'],
  ['the only one for events', { noDefaultCollectionPoint: true }, { orderType: 4 }, '4'],
  ['the only lockers', { onlyLockers: true }, { chosenId: '1' }, '3'],
  [
    'none, when the chosen one is in another building',
    { buildingSpecificCollectionPoints: true },
    { chosenId: '2' },
    '-2',
  ],
  ['no counter where points are in several buildings', { multipleBuildings: true }, { chosenId: '-1' }, '-2'],
  ['the counter where nobody chooses', { hideCollectionPointSelection: true }, { chosenId: '2' }, '-1'],
  [
    'the counter of a store without points',
    { tieredCollectionPoints: true, meetingRooms: [] },
    { chosenId: '2' },
    '-1',
  ],
  ['the point of the chosen card', { splitCollectionPoint: true }, { chosenId: '4' }, '4'],
  ['the first of a store that spreads its orders', { randomiseCollectionPoints: true }, { chance: 0 }, '-1'],
  ['the last of a store that spreads its orders', { randomiseCollectionPoints: true }, { chance: 0.99 }, '3'],
])('a basket counts on %s', (_, fields, choice, expected) => {
  const asked = { orderType: 7, buildingId: 5, chosenId: '-2', chance: 0.5, ...choice }
  expect(basketPointId(aStore({ meetingRooms: rooms, ...fields }), asked)).toBe(expected)
})
